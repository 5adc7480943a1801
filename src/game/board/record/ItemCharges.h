#pragma once

#include <algorithm>

#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeItemData.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

/// The rules for the charges of an item. Each stored charge contains several outputs, which are taken one by
/// one after it was opened. A generator can have two independent sets of charges, `TapCharges` and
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
  /// Opens a stored charge and takes its first output.
  void Open(MergeItemData& item) const {
    item.*stored -= 1;
    item.*remaining = std::max((*item.Definition).*outputs - 1, 0);
  }
  /// Takes one output. Returns true only if it came from an open charge; if a charge had to be opened first
  /// or none was left, returns false.
  bool Take(MergeItemData& item) const {
    if (item.*remaining < 1) {
      if (item.*stored > 0) Open(item);
      return false;
    }
    item.*remaining -= 1;
    return true;
  }
  bool IsFull(const MergeItemData& item) const { return item.*stored >= (*item.Definition).*capacity; }
  /// Adds all charges that are due by now. Returns false if there is none.
  bool CatchUp(MergeItemData& item) const;
  /// Takes one output, and starts the timer that restores charges if it isn't running. Returns true only if
  /// the output came from an open charge.
  bool Use(MergeItemData& item) const;
  void Shorten(MergeItemData& item, double seconds) const;
};

/// The charges that taps use.
inline constexpr ItemCharges TapCharges = {
    &MergeItemData::chargeRemainUseTimes,   &MergeItemData::totalChargedCount,
    &MergeItemData::ChargeFinishDate,       &MergeItemDefinition::CanSpawnCountByOneCharge,
    &MergeItemDefinition::TotalChargeCount, &MergeItemDefinition::ChargeLoopCDSecond};
/// The charges that the item uses automatically, without taps.
inline constexpr ItemCharges OwnCharges = {
    &MergeItemData::chargeRemainUseTimes_Auto,   &MergeItemData::totalChargedCount_Auto,
    &MergeItemData::ChargeFinishDate_Auto,       &MergeItemDefinition::CanSpawnCountByOneCharge_Auto,
    &MergeItemDefinition::TotalChargeCount_Auto, &MergeItemDefinition::ChargeLoopCDSecond_Auto};

/// Whether `end` lies too far in the future: more than `seconds` and more than a day from `now`. This happens
/// if the device's clock was set back after the end was computed.
bool IsImpossible(const DateTime& end, int32_t seconds,
                  const DateTime& now = Osprey::Timer::TimerSystem::UtcNow());

}  // namespace tansy
