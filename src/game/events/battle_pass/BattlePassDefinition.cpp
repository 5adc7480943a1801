/*
 * Loads the stages of the battle pass from their table and picks the reward that counts in the
 * current month. `Init` accepts a row by its stage number, and `LoadBaseData` then reads the
 * score, the usual rewards and those of single months. The getters and setters in the header go
 * through `OfThisMonth` and `Replace`, which look up the server's UTC month on each call.
 */
#include "game/events/battle_pass/BattlePassDefinition.h"

#include <string>

#include "base/Log.h"
#include "game/board/rewards/RewardCells.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

namespace {

int32_t ThisMonth() { return Osprey::Timer::TimerSystem::ServerUtcNow().ToUtc().Month(); }

}  // namespace

void BattlePassDefinition::Init() {
  DefinitionsDict->Clear();
  *maxStage = *maxExperience = 0;
  for (const TableRow& row : RowsOf(configName)) {
    BattlePassDefinition read;
    // The stage is read alone first. A row without a valid number, or with a repeated one, is thus
    // skipped before `LoadBaseData` can change `maxStage` and `maxExperience`.
    ReadRow(read, configName, row, {{"Stage", &BattlePassDefinition::stage}});
    if (read.stage < 1) continue;
    if (DefinitionsDict->Has(read.stage)) {
      Log::Warning(std::string(configName) + " has the stage " + std::to_string(read.stage) +
                   " twice. The first one counts.");
      continue;
    }
    read.LoadBaseData(row);
    // Copied, because `read` is moved from in the next call.
    const int32_t stage = read.stage;
    DefinitionsDict->Add(stage, std::move(read));
  }
  if (DefinitionsDict->Empty())
    Log::Warning(std::string(configName) + " has no stages. The battle pass stays closed.");
}

void BattlePassDefinition::LoadBaseData(const TableRow& row) {
  // Each row with a readable total overwrites both maxima, so the last such row sets them, not the
  // highest number. This relies on rows in rising order of stage.
  static const auto readTotal = [](BattlePassDefinition& read, const TableCell& cell) {
    if (!cell.Read(read.allExp)) return;
    *maxStage = read.stage;
    *maxExperience = read.allExp;
  };
  static const TableColumns<BattlePassDefinition> columns = {
      {"IntervalExp", &BattlePassDefinition::indexExp},
      {"CountExp", readTotal},
      {"Reward_Free", &BattlePassDefinition::freeReward_def, Cells::Reward},
      {"Reward_Unlock", &BattlePassDefinition::vipReward_def, Cells::Reward},
  };
  ReadRow(*this, configName, row, columns);

  const auto readMonth = [&row](const std::string& column, int32_t month, RewardsByMonth& rewards) {
    WithCell(configName, row, column + std::to_string(month), [&](const TableCell& cell) {
      MergeRewardItem reward;
      Cells::Reward(cell, reward);
      // Months without a reward get no entry, which is how `OfThisMonth` knows to fall back to the
      // usual reward.
      if (!reward.name.empty()) rewards[month] = std::move(reward);
    });
  };
  for (int32_t month = 1; month <= 12; ++month) {
    readMonth("Reward_Free", month, freeReward_month);
    readMonth("Reward_Unlock", month, vipReward_month);
  }
}

const MergeRewardItem& BattlePassDefinition::OfThisMonth(const MergeRewardItem& usual,
                                                         const RewardsByMonth& byMonth) {
  const auto own = byMonth.find(ThisMonth());
  return own == byMonth.end() ? usual : own->second;
}

void BattlePassDefinition::Replace(MergeRewardItem& usual, RewardsByMonth& byMonth,
                                   const MergeRewardItem& reward) {
  usual = reward;
  // Without this, an existing entry for the month would hide the new reward from the getter. No
  // entry is added if there is none, since `usual` already applies then.
  if (const auto own = byMonth.find(ThisMonth()); own != byMonth.end()) own->second = reward;
}

}  // namespace tansy
