#pragma once

#include <cstdint>
#include <map>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/tables/TableReader.h"

namespace tansy {

/// One stage of the battle pass: the score that reaches it, and what it gives to everybody and to
/// those with a paid tier. Its rewards can be other ones in some months.
class BattlePassDefinition {
 public:
  static constexpr const char* configName = "MergeBattlepass";
  /// The player level from which the pass is offered.
  static constexpr int32_t openLv = 6;
  /// The line above the first stage: a gift for everybody, and a picture of what paid tiers are.
  static inline const MergeRewardItem FreeReward{.name = "energy", .num = 5};
  static constexpr const char* VipSendItemName = "Icon_BPVipItem";

  using RewardsByMonth = std::map<int32_t, MergeRewardItem>;

  /// Reads the table. Once, when the tables are loaded.
  static void Init();
  void LoadBaseData(const TableRow& row);

  /// Those of the month that it is now, by the server's clock.
  const MergeRewardItem& freeReward() const { return OfThisMonth(freeReward_def, freeReward_month); }
  const MergeRewardItem& vipReward() const { return OfThisMonth(vipReward_def, vipReward_month); }

  int32_t stage = 0;
  /// What the stage takes, and the score at which it is reached.
  int32_t indexExp = 0;
  int32_t allExp = 0;
  MergeRewardItem freeReward_def, vipReward_def;
  /// From 1 for January; only months that have rewards of their own.
  RewardsByMonth freeReward_month, vipReward_month;

  /// By their stages, in the order of the table.
  static inline RunState<OrderedMap<int32_t, BattlePassDefinition>> DefinitionsDict;
  /// Those of the last stage.
  static inline RunState<int32_t> maxStage, maxExperience;

  /// New rewards, also for the month that it is now.
  void freeReward(const MergeRewardItem& reward) { Replace(freeReward_def, freeReward_month, reward); }
  void vipReward(const MergeRewardItem& reward) { Replace(vipReward_def, vipReward_month, reward); }

 private:
  static const MergeRewardItem& OfThisMonth(const MergeRewardItem& usual, const RewardsByMonth& byMonth);
  static void Replace(MergeRewardItem& usual, RewardsByMonth& byMonth, const MergeRewardItem& reward);
};

}  // namespace tansy
