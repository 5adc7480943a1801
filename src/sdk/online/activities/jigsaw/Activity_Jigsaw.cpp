/*
 * Loads the puzzle's configuration and saved progress, fits both to the current time window and
 * offers the result as a `JigsawInfo`. The order in `InitActivity` matters: `ResetActivity` needs
 * the calculated end date, and `RefreshJigsawInfo` copies the progress that the reset has left.
 * The info is a copy, so a change to `ActivityData` doesn't show there until the next refresh.
 */
#include "sdk/online/activities/jigsaw/Activity_Jigsaw.h"

#include <algorithm>

#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/activities/ActivityUtils.h"

namespace tansy::Osprey::Activity::Jigsaw {

using Timer::TimerSystem;

ActivityConfig_Jigsaw::ActivityConfig_Jigsaw(const std::string& text) {
  Load("The configuration of the jigsaw", text, [this](const Json& json) { Read(json); });
}

void ActivityConfig_Jigsaw::Read(const Json& json) {
  if (json.Members().empty()) throw JsonError("It says nothing.");
  // Both dates are required: without them, this returns before `LoadState` becomes `Success`.
  if (!TryReadDate(json["start"], StartDate) || !TryReadDate(json["end"], EndDate)) return;
  NoticeDate = StartDate;
  // `notice` is optional, so a failure here doesn't stop the loading.
  TryReadDate(json["notice"], NoticeDate);
  Picture = json["picture"].ToText();
  Cycle = Number(json["cycle"]);
  TotalJigsaw = std::max(Number(json["total_jigsaw"]), 0);
  if (const Json* const rewards = json.Find("rewards"))
    for (const auto& [index, list] : rewards->Members())
      Rewards.Add(Json(index).ToInt(), ActivityConfigBase::Rewards(list, "Jigsaw"));
  LoadState = ActivityModuleState::Success;
}

void Activity_Jigsaw::InitActivity(const std::string& config) {
  ActivityConfig = ActivityConfig_Jigsaw(config);
  if (ActivityConfig.LoadState != ActivityModuleState::Success) return SetInitState(ActivityConfig.LoadState);
  ActivityData.LoadFromLocal();
  JigsawInfo& info = _jigsawInfo = {};
  const DateTime now = TimerSystem::ServerUtcNow();
  if (!ActivityUtils::TryCalculateActivityDate(now, ActivityConfig.NoticeDate, ActivityConfig.StartDate,
                                               ActivityConfig.EndDate, ActivityConfig.Cycle, info.noticeDate,
                                               info.startDate, info.endDate))
    return SetInitState(ActivityModuleState::Closed);
  ResetActivity();
  RefreshJigsawInfo();
  SetInitState(ActivityModuleState::Success);
  BeginAnewAt(ActivityData.EndDate);
}

void Activity_Jigsaw::ResetActivity() {
  const bool isOver = TimerSystem::ServerUtcNow() > ActivityData.EndDate;
  if (!isOver && _jigsawInfo.endDate == ActivityData.EndDate) return;
  // The progress is cleared if its window has ended. If the end date was merely moved while the
  // window is open, the pieces and claims stay, and the new date is saved.
  if (isOver) ActivityData = {};
  ActivityData.EndDate = _jigsawInfo.endDate;
  ActivityData.SaveToLocal();
}

// Leaves the three dates alone, because `InitActivity` has already calculated them.
void Activity_Jigsaw::RefreshJigsawInfo() {
  _jigsawInfo.picture = ActivityConfig.Picture;
  _jigsawInfo.totalJigsawCount = ActivityConfig.TotalJigsaw;
  _jigsawInfo.rewards = ActivityConfig.Rewards;
  _jigsawInfo.jigsawCount = ActivityData.JigsawCount;
  _jigsawInfo.unlockJigsaw = ActivityData.UnlockPos;
  _jigsawInfo.claimedRewards = ActivityData.ClaimedReward;
}

}  // namespace tansy::Osprey::Activity::Jigsaw
