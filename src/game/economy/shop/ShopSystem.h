#pragma once

#include <string>

#include "base/Delegate.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// What the shop offers now.
class ShopSystem : public Singleton<ShopSystem> {
 public:
  /// Whether something can be taken for free; the red points of the shop listen.
  Multicast<bool> refreshShopRedPoint;

  /// The shop offers nothing yet, so nothing is free either.
  void InitSystem() {}
  void CheckShopRedPointActive() { refreshShopRedPoint.Raise(false); }
  /// Whether the page with items for the board sells this one.
  bool IsItemInMainLineTaskItemShop(const std::string& /*prefabName*/) const { return false; }
};

}  // namespace tansy
