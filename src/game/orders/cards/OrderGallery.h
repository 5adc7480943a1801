#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A scene component for checking how order cards look. Fills the scene's strips with cards of orders in
/// different states.
class OrderGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
