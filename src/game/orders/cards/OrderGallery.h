#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A scene component for checking how the cards of orders look. Fills its strips with a card for each state.
class OrderGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
