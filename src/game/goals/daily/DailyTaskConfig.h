#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// What a goal counts.
enum class dailyTaskType { none, spendCoin, spendGem, merge, getCoins };

/// One goal of a day.
struct DailyTaskGoal {
  std::string goalID;
  dailyTaskType objectiveType = dailyTaskType::none;
  std::string targetCategory;
  int32_t needCount = 0;
  /// The target grows from `taskScore` with the day's level tier, in place of `needCount`.
  bool needTaskScore = false;
  int32_t taskScore = 0;
  MergeRewardItem taskReward;
  int32_t weekPoints = 0;
  /// The term of its text, with a place for the target.
  std::string desc_Key;
  /// The group that it is revealed with: 0 from the start, 1 once all of group 0 are claimed, and so on.
  int32_t isHide = 0;

  int32_t GetCount(int32_t lv) const;
};

/// The goals for players from some level on.
struct DailyTaskDailyConfigItem {
  using Goal = std::shared_ptr<const DailyTaskGoal>;

  OrderedMap<std::string, Goal> goals;
  OrderedMap<int32_t, std::vector<Goal>> goalsByIsHide;
  MergeRewardItem finalReward;
};

/// The goals of one day, and when that day is. It comes back every `cycle` days.
struct DailyTaskDailyConfig {
  DateTime startTime, endTime;
  int32_t cycle = 0;
  OrderedMap<int32_t, DailyTaskDailyConfigItem> dailyDic;

  /// A value that can't be read has no window.
  static DailyTaskDailyConfig Parse(const std::string& text);
};

/// Everything about the daily goals that the makers set from afar.
struct DailyTaskConfig {
  /// The chests of a week by the points that they need.
  using Chests = OrderedMap<int32_t, MergeRewardItem>;

  bool isOpen = false;
  int32_t startLv = 0;
  DateTime weekStartTime, weekEndTime;
  int32_t weekCycle = 0;
  int32_t configCount = 0;
  OrderedMap<int32_t, Chests> weekConfigDic;
  OrderedMap<std::string, DailyTaskDailyConfig> dailyConfigDic;

  /// The week alone. None when the goals are switched off, or the text can't be read.
  static std::optional<DailyTaskConfig> Parse(const std::string& text);
};

}  // namespace tansy
