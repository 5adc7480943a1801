#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// For developers: opens the shop in the gallery scene, in states that players rarely see, such as a
/// discount, a price in coins, and no videos left.
class ShopGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
