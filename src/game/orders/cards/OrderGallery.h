#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Stands in the scene where one looks at the cards of orders, and fills its strips with one in
/// each of its states.
class OrderGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
