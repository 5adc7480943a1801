/*
 * Runs a repeating series of gifts: it works out the current time window, keeps the saved position
 * or starts again at the first gift, and moves on as gifts are taken. `ActivityData` holds the
 * progress, and `_cycleGiftPackInfo` is a copy for display, so a change to the progress must be
 * followed by `RefreshInfo`.
 */
#include "sdk/online/activities/cyclegift2/Activity_CycleGift2.h"

#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/activities/ActivityUtils.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

void Activity_CycleGift2::InitActivity(const std::string& config) {
  ActivityConfig = ActivityConfig_CycleGift2(config);
  if (ActivityConfig.LoadState != ActivityModuleState::Success) return SetInitState(ActivityConfig.LoadState);
  ActivityData.LoadFromLocal();
  // `info` refers to the member itself, so the dates calculated below are in place when
  // `ResetActivity` reads `endDate`.
  CycleGift2PackInfo& info = _cycleGiftPackInfo = {};
  if (!ActivityUtils::TryCalculateActivityDate(
          TimerSystem::ServerUtcNow(), ActivityConfig.NoticeDate, ActivityConfig.StartDate,
          ActivityConfig.EndDate, ActivityConfig.Cycle, info.noticeDate, info.startDate, info.endDate))
    return SetInitState(ActivityModuleState::Closed);
  ResetActivity();
  SetInitState(ActivityModuleState::Success);
  RefreshInfo();
  // Must come after `SetInitState`: `HasCycleGift` checks the state, and without `Success` no
  // timer is set.
  RefreshTimer();
}

void Activity_CycleGift2::ResetActivity() {
  const DateTime end = _cycleGiftPackInfo.endDate;
  // Without saved progress, `EndDate` is `DateTime::Min`, so a first start counts as over and
  // begins at index 0.
  const bool isOver = TimerSystem::ServerUtcNow() > ActivityData.EndDate;
  // The configuration may have become shorter: a saved index of 4 is beyond a list of 3 gifts.
  const bool isBeyond = ActivityData.currentIndex >= std::ssize(ActivityConfig.GiftPacks);
  if (!isOver && !isBeyond && end == ActivityData.EndDate) return;
  if (isOver || isBeyond) ActivityData.currentIndex = 0;
  // Also update the end of a window that is still open, because the developers may have changed it.
  ActivityData.EndDate = end;
  ActivityData.SaveToLocal();
}

void Activity_CycleGift2::RefreshInfo() {
  _cycleGiftPackInfo.currentIndex = ActivityData.currentIndex;
  _cycleGiftPackInfo.endDate = ActivityData.EndDate;
  _cycleGiftPackInfo.title = ActivityConfig.title;
  _cycleGiftPackInfo.desc = ActivityConfig.desc;
  _cycleGiftPackInfo.cycleGiftPacks = ActivityConfig.GiftPacks;
}

void Activity_CycleGift2::RefreshTimer() {
  if (HasCycleGift()) BeginAnewAt(ActivityData.EndDate);
}

bool Activity_CycleGift2::HasCycleGift() const {
  return InitState() == ActivityModuleState::Success && ActivityData.EndDate > TimerSystem::ServerUtcNow();
}

bool Activity_CycleGift2::CanBuy(int32_t index) const {
  return InitState() == ActivityModuleState::Success && index == ActivityData.currentIndex &&
         index < std::ssize(ActivityConfig.GiftPacks);
}

bool Activity_CycleGift2::ClaimReward(int32_t index) {
  if (!CanBuy(index)) return false;
  // With 3 gifts, taking index 2 gives (2 + 1) % 3 = 0, the first gift again.
  ActivityData.currentIndex = (index + 1) % static_cast<int32_t>(ActivityConfig.GiftPacks.size());
  ActivityData.SaveToLocal();
  RefreshInfo();
  return true;
}

}  // namespace tansy
