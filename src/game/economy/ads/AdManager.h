#pragma once

#include <functional>

#include "base/EnumNames.h"
#include "base/Vectors.h"

namespace tansy {

/// The game's one front to rewarded videos. There is no budget yet: what the phone has ready is
/// shown.
class AdManager {
 public:
  /// Where a video is asked for. The service SDK knows the places by these names.
  enum class ADTag { Default, ChestRoom, Energy, RefreshDiscount, ShopDaily, ClearItemCD, CycleGift };

  /// The completion runs once the video has been watched to the end. A tip at the button says
  /// when there is none.
  static void PlayAd(Vec3 buttonWorldPos, ADTag tag, std::function<void()> completion);
};
ENUM_NAMES(AdManager::ADTag, Default, ChestRoom, Energy, RefreshDiscount, ShopDaily, ClearItemCD, CycleGift)

}  // namespace tansy
