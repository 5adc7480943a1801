/*
 * Runs a series of gifts that are taken one after another until the time is over.
 * `SaveNewCycleGiftPack` starts a series and saves the text of its configuration with the
 * progress, and `InitActivity` rebuilds the series from that data. `_cycleGiftPackInfo` is a copy
 * for callers, so `RefreshInfo` has to follow each change of the progress or the configuration.
 */
#include "sdk/online/activities/cyclegift/Activity_CycleGift.h"

#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/messages/InAppMessagePackData.h"

namespace tansy {

using Osprey::Timer::TimerSystem;
using State = ActivityModuleState;

ActivityConfig_CycleGift::ActivityConfig_CycleGift(const std::string& text) {
  Load("The configuration of a message's gifts", text, [this](const Json& json) { Read(json); });
}

void ActivityConfig_CycleGift::Read(const Json& json) {
  duration = Number(json["duration"]);
  title = json["title"].ToText();
  if (const Json* const packages = json.Find("packages"))
    for (const Json& pack : packages->Elements()) {
      // A gift without an id is named after its position, which is the size of the list before it
      // is added. The third gift becomes "cycle_pack_2".
      const Json* const id = pack.Find("pack_id");
      GiftPacks.push_back({.type = pack["type"].ToText(),
                           .payID = Number(pack["pay_id"]),
                           .pack_id = id ? id->ToText() : "cycle_pack_" + std::to_string(GiftPacks.size()),
                           .cost = Number(pack["cost"]),
                           .rewards = Rewards(pack["rewards"], "cycle_pack")});
    }
  // The duration may be missing, but if it is given, it must be positive. With a duration of 0,
  // the state is not set to `Success`.
  if (duration > 0 || !json.Find("duration")) LoadState = State::Success;
}

void Activity_CycleGift::InitActivity(const std::string& /*config*/) {
  // `LoadFromLocal` doesn't set every member for older data, so values from an earlier start could
  // remain without this reset.
  ActivityData = {};
  ActivityData.LoadFromLocal();
  _cycleGiftPackInfo = {};
  // A series that is over is not read again. The activity still starts successfully, so that a
  // message can begin a new series.
  if (ActivityData.EndDate > TimerSystem::ServerUtcNow()) {
    if (ActivityData.remoteConfig.empty()) {
      CleanCycleGiftPack();
    } else {
      ActivityConfig = ActivityConfig_CycleGift(ActivityData.remoteConfig);
      if (ActivityConfig.LoadState != State::Success) return SetInitState(ActivityConfig.LoadState);
      RefreshInfo();
    }
  }
  SetInitState(State::Success);
  RefreshTimer();
}

void Activity_CycleGift::SaveNewCycleGiftPack(const Osprey::InAppMessage::InAppMessagePackData& pack) {
  if (InitState() != State::Success || pack.cycleGift_RemoteConfig.empty() ||
      pack.cycleGift_RemoteConfigKey.empty())
    return;
  ActivityConfig = ActivityConfig_CycleGift(pack.cycleGift_RemoteConfig);
  // The old configuration is already replaced here. On failure the activity leaves the state
  // `Success`, so `HasCycleGift` and `CanBuy` return false, but the saved progress is untouched.
  if (ActivityConfig.LoadState != State::Success) return SetInitState(ActivityConfig.LoadState);
  // The index is a position in the list of gifts, so it has no meaning for a new list.
  ActivityData.currentIndex = 0;
  ActivityData.EndDate = TimerSystem::ServerUtcNow().AddSeconds(ActivityConfig.duration);
  ActivityData.remoteConfig = pack.cycleGift_RemoteConfig;
  ActivityData.remoteConfigKey = pack.cycleGift_RemoteConfigKey;
  ActivityData.SaveToLocal();
  RefreshInfo();
  RefreshTimer();
}

// Resets the series and its saved data, but keeps the display name, which doesn't come from the
// configuration.
void Activity_CycleGift::CleanCycleGiftPack() {
  const std::string name = ActivityData.displayName;
  ActivityData = {};
  ActivityData.displayName = name;
  ActivityData.SaveToLocal();
}

void Activity_CycleGift::RefreshInfo() {
  _cycleGiftPackInfo = {ActivityData.EndDate, ActivityConfig.title, ActivityData.currentIndex,
                        ActivityConfig.GiftPacks, ActivityData.displayName};
}

void Activity_CycleGift::RefreshTimer() {
  if (HasCycleGift()) BeginAnewAt(ActivityData.EndDate);
}

bool Activity_CycleGift::HasCycleGift() const {
  return InitState() == State::Success && ActivityData.EndDate > TimerSystem::ServerUtcNow();
}

// Only the next gift in the order can be taken. After the last of three gifts, `currentIndex` is
// 3, and the second check rejects that index too.
bool Activity_CycleGift::CanBuy(int32_t index) const {
  return InitState() == State::Success && index == ActivityData.currentIndex &&
         index < std::ssize(ActivityConfig.GiftPacks);
}

bool Activity_CycleGift::ClaimReward(int32_t index) {
  if (!CanBuy(index)) return false;
  // The progress is saved before the caller grants the gift. Another call with the same index
  // returns false.
  ++ActivityData.currentIndex;
  ActivityData.SaveToLocal();
  RefreshInfo();
  return true;
}

}  // namespace tansy
