/*
 * Keeps the week's points and saves them after each increase.
 */
#include "game/orders/goals/NewDailyTaskSystem.h"

#include <algorithm>
#include <limits>

#include "sdk/foundation/core/SavedRecord.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;

namespace {

const std::string SaveKey = "SaveKey_DailyTaskData2";

}  // namespace

void NewDailyTaskSystem::InitSystem() { SavedRecord::Load(SaveKey, *this); }

void NewDailyTaskSystem::AddWeekPoints(int32_t points) {
  if (points <= 0) return;
  // Stops at the `int32_t` maximum instead of overflowing: with 2147483640 points, adding 10 adds
  // only 7.
  weekPoint += std::min(points, std::numeric_limits<int32_t>::max() - weekPoint);
  SaveMergeCount();
}

void NewDailyTaskSystem::SaveMergeCount() { SavedRecord::Save(SaveKey, *this); }

}  // namespace tansy
