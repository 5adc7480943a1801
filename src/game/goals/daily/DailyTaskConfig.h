#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

enum class dailyTaskType { none, spendCoin, spendGem, merge, getCoins };

/// One goal of a day, such as 30 merges.
struct DailyTaskGoal {
  std::string goalID;
  dailyTaskType objectiveType = dailyTaskType::none;
  std::string targetCategory;
  int32_t needCount = 0;
  /// If true, the target is not `needCount` but `taskScore`, raised by 5 % for each level above 1 of the
  /// player's tier.
  bool needTaskScore = false;
  int32_t taskScore = 0;
  MergeRewardItem taskReward;
  int32_t weekPoints = 0;
  /// The text key of the description, which has a placeholder for the target.
  std::string desc_Key;
  /// The group with which the goal is revealed: 0 from the start, 1 once all goals of group 0 are claimed,
  /// and so on.
  int32_t isHide = 0;

  /// Returns the target for the tier that begins at level `lv`.
  int32_t GetCount(int32_t lv) const;
};

/// The goals and the final reward of one day for a tier: the players from some level on.
struct DailyTaskDailyConfigItem {
  using Goal = std::shared_ptr<const DailyTaskGoal>;

  OrderedMap<std::string, Goal> goals;
  OrderedMap<int32_t, std::vector<Goal>> goalsByIsHide;
  MergeRewardItem finalReward;
};

/// The goals of one day by the first level of each tier, and the time window of that day. The window repeats
/// every `cycle` days.
struct DailyTaskDailyConfig {
  DateTime startTime, endTime;
  int32_t cycle = 0;
  OrderedMap<int32_t, DailyTaskDailyConfigItem> dailyDic;

  /// Returns a configuration without a time window, which is never active, if the text can't be parsed.
  static DailyTaskDailyConfig Parse(const std::string& text);
};

/// The configuration of the daily goals, set in the remote configuration.
struct DailyTaskConfig {
  /// The weekly chests by the points that each needs.
  using Chests = OrderedMap<int32_t, MergeRewardItem>;

  bool isOpen = false;
  int32_t startLv = 0;
  DateTime weekStartTime, weekEndTime;
  int32_t weekCycle = 0;
  int32_t configCount = 0;
  OrderedMap<int32_t, Chests> weekConfigDic;
  OrderedMap<std::string, DailyTaskDailyConfig> dailyConfigDic;

  /// Parses the weekly part; `dailyConfigDic` stays empty. Returns no value if the goals are switched off or
  /// the text can't be parsed.
  static std::optional<DailyTaskConfig> Parse(const std::string& text);
};

}  // namespace tansy
