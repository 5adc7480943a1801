#pragma once

#include <algorithm>

#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeItemData.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

/// How an item comes to its charges and loses them. Generators have them twice, see below.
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
  /// Takes the first output of a stored charge.
  void Open(MergeItemData& item) const {
    item.*stored -= 1;
    item.*remaining = std::max((*item.Definition).*outputs - 1, 0);
  }
  /// Takes one output. False when that opened a charge, or there was none.
  bool Take(MergeItemData& item) const {
    if (item.*remaining < 1) {
      if (item.*stored > 0) Open(item);
      return false;
    }
    item.*remaining -= 1;
    return true;
  }
  bool IsFull(const MergeItemData& item) const { return item.*stored >= (*item.Definition).*capacity; }
  /// Adds every charge whose time has come. False when none has.
  bool CatchUp(MergeItemData& item) const;
  /// Takes one output of a generator that charges again. False when that opened a charge.
  bool Use(MergeItemData& item) const;
  void Shorten(MergeItemData& item, double seconds) const;
};

/// Those that taps use.
inline constexpr ItemCharges TapCharges = {
    &MergeItemData::chargeRemainUseTimes,   &MergeItemData::totalChargedCount,
    &MergeItemData::ChargeFinishDate,       &MergeItemDefinition::CanSpawnCountByOneCharge,
    &MergeItemDefinition::TotalChargeCount, &MergeItemDefinition::ChargeLoopCDSecond};
/// Those that it uses by itself.
inline constexpr ItemCharges OwnCharges = {
    &MergeItemData::chargeRemainUseTimes_Auto,   &MergeItemData::totalChargedCount_Auto,
    &MergeItemData::ChargeFinishDate_Auto,       &MergeItemDefinition::CanSpawnCountByOneCharge_Auto,
    &MergeItemDefinition::TotalChargeCount_Auto, &MergeItemDefinition::ChargeLoopCDSecond_Auto};

/// Whether the clock was put back since that end was set for something that takes so long.
bool IsImpossible(const DateTime& end, int32_t seconds,
                  const DateTime& now = Osprey::Timer::TimerSystem::UtcNow());

}  // namespace tansy
