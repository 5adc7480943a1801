#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Stands in the scene where one looks at the shop: opens it with what a player rarely meets, such as
/// a discount, a price in coins, and no videos left.
class ShopGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
