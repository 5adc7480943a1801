#pragma once

#include <algorithm>

#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeItemData.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

/// The rules for the charges of a generator. A generator stores a number of charges, which time restores.
/// Each charge contains several items: the generator takes a stored charge, gives its items one by one, and
/// then takes the next charge. A generator can have two independent sets of charges, `TapCharges` and
/// `OwnCharges`; the member pointers below select the fields of one set.
struct ItemCharges {
  int32_t MergeItemData::*remaining;
  int32_t MergeItemData::*stored;
  DateTime MergeItemData::*deadline;
  int32_t MergeItemDefinition::*outputs;
  int32_t MergeItemDefinition::*capacity;
  int32_t MergeItemDefinition::*period;

  bool AreLeft(const MergeItemData& item) const { return item.*remaining > 0 || item.*stored > 0; }
  void StartTimer(MergeItemData& item) const {
    item.*deadline = Osprey::Timer::TimerSystem::UtcNow().AddSeconds((*item.Definition).*period);
  }
  /// Takes a stored charge and removes the first item from it. `remaining` is the number of items that are
  /// left.
  void OpenStoredCharge(MergeItemData& item) const {
    item.*stored -= 1;
    item.*remaining = std::max((*item.Definition).*outputs - 1, 0);
  }
  /// Removes one item from the charge in use and returns true. If that charge is empty, removes the item from
  /// the next stored charge, if there is one, and returns false. If the generator's charges come back with
  /// time, call `TakeItemAndStartTimer` instead.
  bool TakeItem(MergeItemData& item) const {
    if (item.*remaining < 1) {
      if (item.*stored > 0) OpenStoredCharge(item);
      return false;
    }
    item.*remaining -= 1;
    return true;
  }
  bool IsFull(const MergeItemData& item) const { return item.*stored >= (*item.Definition).*capacity; }
  /// Adds all charges that time has restored since the last call. Returns false if there are none.
  bool AddRestoredCharges(MergeItemData& item) const;
  /// Removes one item from the charges like `TakeItem`. Also starts the timer that restores charges if it
  /// isn't running.
  bool TakeItemAndStartTimer(MergeItemData& item) const;
  void ShortenCooldown(MergeItemData& item, double seconds) const;
};

/// The set of charges that taps use up.
inline constexpr ItemCharges TapCharges = {
    &MergeItemData::chargeRemainUseTimes,   &MergeItemData::totalChargedCount,
    &MergeItemData::ChargeFinishDate,       &MergeItemDefinition::CanSpawnCountByOneCharge,
    &MergeItemDefinition::TotalChargeCount, &MergeItemDefinition::ChargeLoopCDSecond};
/// The set of charges that the item uses up on its own, without taps.
inline constexpr ItemCharges OwnCharges = {
    &MergeItemData::chargeRemainUseTimes_Auto,   &MergeItemData::totalChargedCount_Auto,
    &MergeItemData::ChargeFinishDate_Auto,       &MergeItemDefinition::CanSpawnCountByOneCharge_Auto,
    &MergeItemDefinition::TotalChargeCount_Auto, &MergeItemDefinition::ChargeLoopCDSecond_Auto};

/// Whether the end of a timer must be wrong: it is more than a day away, and farther away than the timer's
/// full duration, `seconds`. This happens if the device's clock was set back after the timer was started.
bool IsImpossible(const DateTime& end, int32_t seconds,
                  const DateTime& now = Osprey::Timer::TimerSystem::UtcNow());

}  // namespace tansy
