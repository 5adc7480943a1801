#pragma once

#include <string>

#include "base/RunState.h"
#include "sdk/online/activities/crosspromotion/ActivityConfig_CrossPromotion.h"
#include "sdk/online/activities/crosspromotion/ActivityData_CrossPromotion.h"

namespace tansy {

namespace Osprey::InAppMessage {
struct InAppMessagePackData;
}

/// Rewards the player for installing another game of the publisher. An in-app message starts a promotion,
/// which lasts for the configured time.
class Activity_CrossPromotion : public ActivityBase {
 public:
  static Activity_CrossPromotion& Instance() { return *instance_; }

  ActivityConfig_CrossPromotion ActivityConfig;
  ActivityData_CrossPromotion ActivityData;

  void InitActivity(const std::string& config) override;
  bool HasPromotion() const;
  bool IsPromotionAppID(const std::string& packageId) const { return Find(packageId); }
  /// Starts the promotion that an in-app message describes. Replaces the current promotion.
  void SaveNewPromotion(const Osprey::InAppMessage::InAppMessagePackData& pack);

  /// Returns whether the promoted game is installed on the device.
  bool CheckInstalled() const;
  /// Claims the reward if the promoted game is installed. Returns true only once for each promotion; the
  /// caller then grants the reward.
  bool TryClaimRewards();

  // Functions that return the URLs of a game's pictures; empty if the game is not in the list.
  std::string GetCrossPromoteBgUrl(const std::string& packageId) const;
  std::string GetCrossPromoteIconUrl(const std::string& packageId) const;
  std::string GetCrossPromoteBannerUrl(const std::string& packageId) const;
  std::string GetCrossPromoteTextureUrl(const std::string& packageId) const {
    return GetCrossPromoteBgUrl(packageId);
  }
  /// Returns the title of the promoted game; empty if the game is not in the list.
  std::string GetPackageName() const;
  /// Opens the `promotion_url` of the promoted game, or of the game with the id `packageId`.
  void OpenCrossPromoteUrl() const { OpenCrossPromoteUrl(ActivityData.PackageID); }
  void OpenCrossPromoteUrl(const std::string& packageId) const;
  /// Opens the game's page in the app store. `trackLabel` is sent to the analytics, and says where the player
  /// tapped.
  void GetMoreGameApp(const std::string& packageId, const std::string& trackLabel = "unknow") const;

 private:
  using Info = ActivityConfig_CrossPromotion::CrossPromotionInfo;
  const Info* Find(const std::string& packageId) const;
  std::string AddressOf(const std::string& packageId, std::string Info::*picture) const;
  void RefreshTimer();

  static inline RunState<Activity_CrossPromotion> instance_;
};

}  // namespace tansy
