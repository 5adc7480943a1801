/*
 * Reads the stages of the battle pass from their table into `DefinitionsDict`, by stage number,
 * and notes the final stage with its total score.
 */
#include "game/events/pass_and_cards/battle_pass/BattlePassDefinition.h"

#include "game/board/rewards/RewardCells.h"

namespace tansy {

void BattlePassDefinition::Init() {
  static const std::string name = "MergeBattlepass";
  static const TableColumns<BattlePassDefinition> columns = {
      {"Stage", &BattlePassDefinition::stage},
      {"IntervalExp", &BattlePassDefinition::indexExp},
      {"CountExp", &BattlePassDefinition::allExp},
      {"Reward_Free", &BattlePassDefinition::freeReward_def, Cells::Reward},
      {"Reward_Unlock", &BattlePassDefinition::vipReward_def, Cells::Reward},
  };

  // Emptied first, so a second `Init` leaves no stages or maximums from the first.
  DefinitionsDict->Clear();
  *maxStage = *maxExperience = 0;
  for (const TableRow& row : RowsOf(name)) {
    BattlePassDefinition stage;
    ReadRow(stage, name, row, columns);
    if (stage.stage < 1) continue;
    // For month 3 this reads "Reward_Free3" or "Reward_Unlock3". A cell without a reward name adds
    // nothing, so the maps hold only the months with a reward of their own.
    const auto readMonth = [&](const std::string& column, int32_t month, auto& rewards) {
      WithCell(name, row, column + std::to_string(month), [&](const TableCell& cell) {
        MergeRewardItem reward;
        Cells::Reward(cell, reward);
        if (!reward.name.empty()) rewards[month] = std::move(reward);
      });
    };
    for (int32_t month = 1; month <= 12; ++month) {
      readMonth("Reward_Free", month, stage.freeReward_month);
      readMonth("Reward_Unlock", month, stage.vipReward_month);
    }
    // The last row with a total score sets both maximums, so the table must list its stages in
    // ascending order.
    if (stage.allExp > 0) {
      *maxStage = stage.stage;
      *maxExperience = stage.allExp;
    }
    DefinitionsDict->Set(stage.stage, std::move(stage));
  }
}

}  // namespace tansy
