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

/// A goal of a day, such as 30 merges.
struct DailyTaskGoal {
  std::string goalID;
  dailyTaskType objectiveType = dailyTaskType::none;
  std::string targetCategory;
  int32_t needCount = 0;
  /// If false, the target is `needCount`. If true, it is `taskScore`, raised by 5 % for each level from 1 to
  /// the first level of the player's tier.
  bool needTaskScore = false;
  int32_t taskScore = 0;
  MergeRewardItem taskReward;
  int32_t weekPoints = 0;
  /// The text key of the description, which has a placeholder for the target.
  std::string desc_Key;
  /// The goal's group. Group 0 is visible from the start, group 1 once all goals of group 0 are claimed, and
  /// so on.
  int32_t isHide = 0;

  /// Returns the target for the tier whose first level is `lv`.
  int32_t GetCount(int32_t lv) const;
};

/// The goals and the final reward of one day for a tier. A tier consists of the players from a certain level
/// on.
struct DailyTaskDailyConfigItem {
  using Goal = std::shared_ptr<const DailyTaskGoal>;

  OrderedMap<std::string, Goal> goals;
  OrderedMap<int32_t, std::vector<Goal>> goalsByIsHide;
  MergeRewardItem finalReward;
};

/// The goals of one day, and the time window in which they are active. The window repeats every `cycle` days.
/// The keys of `dailyDic` are the first levels of the tiers.
struct DailyTaskDailyConfig {
  DateTime startTime, endTime;
  int32_t cycle = 0;
  OrderedMap<int32_t, DailyTaskDailyConfigItem> dailyDic;

  /// Parses a text of the remote configuration. If that fails, returns a configuration without a time window,
  /// which is never active.
  static DailyTaskDailyConfig Parse(const std::string& text);
};

/// The configuration of the daily goals, read from the remote configuration.
struct DailyTaskConfig {
  /// The weekly chests, by the number of points that each chest needs.
  using Chests = OrderedMap<int32_t, MergeRewardItem>;

  bool isOpen = false;
  int32_t startLv = 0;
  DateTime weekStartTime, weekEndTime;
  int32_t weekCycle = 0;
  int32_t configCount = 0;
  OrderedMap<int32_t, Chests> weekConfigDic;
  OrderedMap<std::string, DailyTaskDailyConfig> dailyConfigDic;

  /// Parses the weekly part of the configuration; `dailyConfigDic` stays empty. Returns nullopt if the goals
  /// are switched off or the text can't be parsed.
  static std::optional<DailyTaskConfig> Parse(const std::string& text);
};

}  // namespace tansy
