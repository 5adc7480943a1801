/*
 * Runs one promotion at a time, from the message that starts it to the claim of its reward.
 * `InitActivity` must succeed first: until then, lookups find no game, and new promotions are
 * ignored. The configuration says which games exist, while the saved data says which one is
 * promoted and until when. Everything that needs a game's details goes through `Find`.
 */
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"

#include <algorithm>

#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/messages/InAppMessagePackData.h"
#include "sdk/online/promotion/PromotedApp.h"

namespace tansy {

using Osprey::KestrelSdk;
using Osprey::Timer::TimerSystem;

void Activity_CrossPromotion::InitActivity(const std::string& config) {
  ActivityConfig = ActivityConfig_CrossPromotion(config);
  // A failed configuration ends the start before the saved promotion is loaded, and its state
  // becomes the state of the activity.
  if (ActivityConfig.LoadState != ActivityModuleState::Success) return SetInitState(ActivityConfig.LoadState);
  ActivityData.LoadFromLocal();
  // If the device's clock was ahead when the promotion began, the saved end is too late. So the promotion
  // never lasts longer than `Duration` from now.
  ActivityData.EndDate =
      std::min(ActivityData.EndDate, TimerSystem::ServerUtcNow().AddSeconds(ActivityConfig.Duration));
  // The state has to be set before the timer, because `RefreshTimer` asks `HasPromotion`, which is
  // false in any other state.
  SetInitState(ActivityModuleState::Success);
  RefreshTimer();
}

bool Activity_CrossPromotion::HasPromotion() const {
  return InitState() == ActivityModuleState::Success && ActivityData.EndDate > TimerSystem::ServerUtcNow();
}

void Activity_CrossPromotion::SaveNewPromotion(const Osprey::InAppMessage::InAppMessagePackData& pack) {
  if (InitState() != ActivityModuleState::Success) return;
  ActivityData.PackageID = pack.crossPromotion_packageID;
  // The time runs from the arrival of the message, by the server's clock. With a `Duration` of
  // 86'400, the promotion ends exactly one day from now.
  ActivityData.EndDate = TimerSystem::ServerUtcNow().AddSeconds(ActivityConfig.Duration);
  // If the flag of an earlier promotion stayed set, this one could not be claimed, and
  // `LoadFromLocal` would end it.
  ActivityData.Claimed = false;
  ActivityData.SaveToLocal();
  RefreshTimer();
}

void Activity_CrossPromotion::RefreshTimer() {
  if (HasPromotion()) BeginAnewAt(ActivityData.EndDate);
}

bool Activity_CrossPromotion::CheckInstalled() const {
  // The id has to be in the current list before the device is asked. A game that was removed from
  // the configuration therefore counts as not installed.
  return Find(ActivityData.PackageID) && KestrelSdk::Instance().CheckAppInstalled(ActivityData.PackageID);
}

bool Activity_CrossPromotion::TryClaimRewards() {
  if (ActivityData.Claimed || ActivityData.EndDate < TimerSystem::ServerUtcNow() || !CheckInstalled())
    return false;
  // The flag is set and saved before the caller grants anything, so a second call stops at the
  // first check. `EndDate` stays as it is, so `HasPromotion` can remain true until the data is
  // loaded again.
  ActivityData.Claimed = true;
  ActivityData.SaveToLocal();
  return true;
}

const Activity_CrossPromotion::Info* Activity_CrossPromotion::Find(const std::string& packageId) const {
  return InitState() == ActivityModuleState::Success ? ActivityConfig.Find(packageId) : nullptr;
}

// `picture` selects the member of `Info` to use, so one function serves all the pictures. With the
// `Texture_url` "a/b" and the file "c.png", the result is "a/b/c.png". No parentheses are needed,
// as `->*` binds more tightly than `+`.
std::string Activity_CrossPromotion::AddressOf(const std::string& packageId,
                                               std::string Info::*picture) const {
  const Info* info = Find(packageId);
  return info && !ActivityConfig.Texture_url.empty() ? ActivityConfig.Texture_url + "/" + info->*picture : "";
}
std::string Activity_CrossPromotion::GetCrossPromoteBgUrl(const std::string& packageId) const {
  return AddressOf(packageId, &Info::bg);
}
std::string Activity_CrossPromotion::GetCrossPromoteIconUrl(const std::string& packageId) const {
  return AddressOf(packageId, &Info::icon);
}
std::string Activity_CrossPromotion::GetCrossPromoteBannerUrl(const std::string& packageId) const {
  return AddressOf(packageId, &Info::banner);
}

std::string Activity_CrossPromotion::GetPackageName() const {
  const Info* info = Find(ActivityData.PackageID);
  return info ? info->name : "";
}

void Activity_CrossPromotion::OpenCrossPromoteUrl(const std::string& packageId) const {
  // `packageId` may be the id for Android or for iOS. The tracking and the SDK get the Android id
  // in both cases.
  const Info* info = Find(packageId);
  if (!info) return;
  TrackPromotedApp("crosspromotion", info->Android_ID);
  KestrelSdk::Instance().OpenPromoteUrl(info->Android_ID, info->promotion_url);
}

void Activity_CrossPromotion::GetMoreGameApp(const std::string& packageId,
                                             const std::string& trackLabel) const {
  const Info* info = Find(packageId);
  if (!info) return;
  TrackPromotedApp(trackLabel, info->Android_ID);
  KestrelSdk::Instance().GetApp(info->Android_ID);
}

}  // namespace tansy
