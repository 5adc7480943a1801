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

/// A daily goal, such as "merge 30 times".
struct DailyTaskGoal {
  std::string goalID;
  dailyTaskType objectiveType = dailyTaskType::none;
  std::string targetCategory;
  int32_t needCount = 0;
  /// Whether players of higher levels have a higher target. `GetCount` then calculates it from `taskScore`.
  /// If false, the target is `needCount` for everybody.
  bool needTaskScore = false;
  int32_t taskScore = 0;
  MergeRewardItem taskReward;
  int32_t weekPoints = 0;
  /// Localization key of the goal's description. The text has a placeholder for the target.
  std::string desc_Key;
  /// Index of the goal's group. The goals of group 0 are visible from the start. Each further group becomes
  /// visible when the player has claimed all goals of the group before.
  int32_t isHide = 0;

  /// Returns how much the player has to do to reach the goal. `lv` is the first level of the player's tier
  /// (see `DailyTaskDailyConfigItem`). Each level from 2 to `lv` adds 5 % to `taskScore`.
  int32_t GetCount(int32_t lv) const;
};

/// The goals of one day and the reward for reaching them, for one tier of players. A tier contains all
/// players from a certain level up to the first level of the next tier.
struct DailyTaskDailyConfigItem {
  using Goal = std::shared_ptr<const DailyTaskGoal>;

  OrderedMap<std::string, Goal> goals;
  OrderedMap<int32_t, std::vector<Goal>> goalsByIsHide;
  MergeRewardItem finalReward;
};

/// The goals of one day for all tiers of players, and the time window in which they are active. The window
/// repeats every `cycle` days. The keys of `dailyDic` are the first levels of the tiers.
struct DailyTaskDailyConfig {
  DateTime startTime, endTime;
  int32_t cycle = 0;
  OrderedMap<int32_t, DailyTaskDailyConfigItem> dailyDic;

  /// Parses the configuration of one day from the remote configuration. If the text is invalid, returns a
  /// configuration without a time window, so that its goals are never active.
  static DailyTaskDailyConfig Parse(const std::string& text);
};

/// The configuration of the daily goals, read from the remote configuration.
struct DailyTaskConfig {
  /// The weekly chests of one tier of players: the reward in each chest, by the number of points that open
  /// the chest.
  using Chests = OrderedMap<int32_t, MergeRewardItem>;

  bool isOpen = false;
  int32_t startLv = 0;
  DateTime weekStartTime, weekEndTime;
  int32_t weekCycle = 0;
  int32_t configCount = 0;
  OrderedMap<int32_t, Chests> weekConfigDic;
  OrderedMap<std::string, DailyTaskDailyConfig> dailyConfigDic;

  /// Parses the general settings and the weekly chests. Leaves `dailyConfigDic` empty, since the goals of
  /// each day are in separate texts. Returns nullopt if the goals are switched off or the text can't be
  /// parsed.
  static std::optional<DailyTaskConfig> Parse(const std::string& text);
};

}  // namespace tansy
