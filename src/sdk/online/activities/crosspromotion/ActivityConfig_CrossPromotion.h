#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "sdk/foundation/core/RewardPack.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// The publisher's other games that are promoted, and the rewards for installing one.
struct ActivityConfig_CrossPromotion : ActivityConfigBase {
  struct CrossPromotionInfo {
    std::string Android_ID, IOS_ID;
    std::string name;
    std::string promotion_url;
    /// Files below `Texture_url`: the popup's background, the icon for the map's button, and the banner that
    /// is shown when the player leaves the game.
    std::string bg, icon, banner;
  };

  ActivityConfig_CrossPromotion() = default;
  explicit ActivityConfig_CrossPromotion(const std::string& text);

  /// How long a promotion lasts, in seconds.
  int32_t Duration = 0;
  Osprey::RewardPacks::RewardPackContainer InstalledRewards;
  std::string Texture_url;
  std::vector<CrossPromotionInfo> CrossPromotionInfos;

  /// Finds a game by either of its ids. Returns nullptr if it is not listed.
  const CrossPromotionInfo* Find(std::string_view packageId) const;

 private:
  void Read(const Json& json);
};

}  // namespace tansy
