#pragma once

#include <cstdint>

#include "base/Members.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The goals of the day and the points of the week.
class NewDailyTaskSystem : public Singleton<NewDailyTaskSystem> {
 public:
  int32_t weekPoint = 0;
  MEMBERS(NewDailyTaskSystem, weekPoint)

  void InitSystem();
  void AddWeekPoints(int32_t points);
  void SaveMergeCount();
};

}  // namespace tansy
