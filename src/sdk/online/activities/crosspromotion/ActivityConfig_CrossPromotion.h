#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "sdk/foundation/core/RewardPack.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// Which other games of the house are promoted, and what installing one brings.
struct ActivityConfig_CrossPromotion : ActivityConfigBase {
  struct CrossPromotionInfo {
    std::string Android_ID, IOS_ID;
    std::string name;
    std::string promotion_url;
    /// Files below `Texture_url`: behind the popup, on the map's button, on the way out of the game.
    std::string bg, icon, banner;
  };

  ActivityConfig_CrossPromotion() = default;
  explicit ActivityConfig_CrossPromotion(const std::string& text);

  /// How long a promotion lasts, in seconds.
  int32_t Duration = 0;
  Osprey::RewardPacks::RewardPackContainer InstalledRewards;
  std::string Texture_url;
  std::vector<CrossPromotionInfo> CrossPromotionInfos;

  /// By either of its ids; none when it is not listed.
  const CrossPromotionInfo* Find(std::string_view packageId) const;

 private:
  void Read(const Json& json);
};

}  // namespace tansy
