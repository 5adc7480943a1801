#pragma once

#include <string>

#include "game/board/player/PlayerData.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/shell/manager/GameManager.h"
#include "sdk/foundation/core/EventManager.h"
#include "support/GameTest.h"

namespace tansy {

/// Uses the same daily goals on every day, in three groups: two goals, then one, then one. A group appears
/// when all goals of the previous group are claimed. The weekly chests need 20 and 50 points.
class GoalsTest : public GameTest {
 protected:
  using State = NewDailyTaskSystem::DailyTaskState;

  GoalsTest() { Configure(); }

  void Configure() {
    SetRemote("daily_goals_week", R"({"IsOpen": "TRUE", "StartLv": 1, "start": "1/1/2024 12:00:00 AM",
        "end": "2024-01-08", "cycle": 7, "config_count": 1,
        "week": {"1": [{"Score": "20", "Reward": "gems,3"}, {"Score": 50, "Reward": "ToolBox_1,1"}, {"Score": 9}]}})");
    SetRemote("daily_goals_1", R"({"start": "2024-01-01T00:00:00Z", "end": "2024-01-02T00:00:00Z", "cycle": 1,
        "daily": {"1": {"final_reward": {"name": "gems", "num": "7"}, "Goals": [
          {"GoalID": "merge", "Objective_Type": "Merge", "Count": "2", "Reward": "coins,20", "Points": 15, "Desc": "Goals/Merge/Tidy"},
          {"GoalID": "spend", "Objective_Type": "SpendCoin", "Count": "TaskScore", "TaskScore": 50, "Reward": "gems,1", "Points": 15, "ishide": 0},
          {"GoalID": "get", "Objective_Type": "GetCoins", "Count": 100, "Reward": "gems,2", "Points": 5, "ishide": 1},
          {"GoalID": "gem", "Objective_Type": "SpendGem", "Count": 5, "Reward": "gems,2", "Points": 20, "ishide": 2}]}}})");
    Goals().InitSystem();
  }
  void SetRemote(const std::string& key, const std::string& value) {
    Phone().SetRemoteValue(key, value);
    Frame();
  }
  static NewDailyTaskSystem& Goals() { return NewDailyTaskSystem::Instance(); }
  static void Merge(int times) {
    for (int i = 0; i < times; ++i)
      Osprey::EventManager::EventManager::ExecuteEvent("MergeEvent_Merge", "A_a1");
  }
  /// Tries to claim a goal. Returns 1 if it was claimed, and 0 if not.
  int Claim(const std::string& goal) {
    int claimed = 0;
    Goals().TryClaimDailyReward(goal, Vec3(0), [&] { ++claimed; });
    return claimed;
  }
};

}  // namespace tansy
