#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "sdk/foundation/core/RewardPack.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// The configuration of the promotion: the publisher's other games, and the rewards for installing one of
/// them.
struct ActivityConfig_CrossPromotion : ActivityConfigBase {
  struct CrossPromotionInfo {
    std::string Android_ID, IOS_ID;
    std::string name;
    std::string promotion_url;
    /// Picture files, relative to `Texture_url`: the background of the popup, the icon of the button on the
    /// map, and the banner that is shown when the player leaves the game.
    std::string bg, icon, banner;
  };

  ActivityConfig_CrossPromotion() = default;
  explicit ActivityConfig_CrossPromotion(const std::string& text);

  /// How long a promotion lasts, in seconds.
  int32_t Duration = 0;
  Osprey::RewardPacks::RewardPackContainer InstalledRewards;
  std::string Texture_url;
  std::vector<CrossPromotionInfo> CrossPromotionInfos;

  /// Finds a game by its id for Android or iOS. Returns nullptr if the game is not in the list.
  const CrossPromotionInfo* Find(std::string_view packageId) const;

 private:
  void Read(const Json& json);
};

}  // namespace tansy
