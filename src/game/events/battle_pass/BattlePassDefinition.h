#pragma once

#include <cstdint>
#include <map>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/tables/TableReader.h"

namespace tansy {

/// A stage of the battle pass: the score that reaches it, a reward for every player, and a reward for players
/// with a paid tier. Some months can have rewards of their own.
class BattlePassDefinition {
 public:
  static constexpr const char* configName = "MergeBattlepass";
  /// The player level from which the pass is offered.
  static constexpr int32_t openLv = 6;
  /// The gift in the row above the first stage. Every player can claim it, with or without a paid tier.
  static inline const MergeRewardItem FreeReward{.name = "energy", .num = 5};
  /// Name of an icon in the row above the first stage. It is shown in place of a reward for paid tiers,
  /// because this row has none.
  static constexpr const char* VipSendItemName = "Icon_BPVipItem";

  using RewardsByMonth = std::map<int32_t, MergeRewardItem>;

  /// Reads the table. Called once, when the tables are loaded.
  static void Init();
  void LoadBaseData(const TableRow& row);

  /// Returns the stage's free reward, which needs no paid tier. If the current month has a free reward of its
  /// own, returns that one. The month is that of the server's clock.
  const MergeRewardItem& freeReward() const { return OfThisMonth(freeReward_def, freeReward_month); }
  /// Returns the stage's reward for players with a paid tier. If the current month has such a reward of its
  /// own, returns that one. The month is that of the server's clock.
  const MergeRewardItem& vipReward() const { return OfThisMonth(vipReward_def, vipReward_month); }

  int32_t stage = 0;
  /// The number of points between the previous stage and this one.
  int32_t indexExp = 0;
  /// The total score that the player needs to reach this stage.
  int32_t allExp = 0;
  MergeRewardItem freeReward_def, vipReward_def;
  /// The rewards of single months; key 1 is January. All other months use `freeReward_def` and
  /// `vipReward_def`.
  RewardsByMonth freeReward_month, vipReward_month;

  /// The stages by their number, in the order of the table.
  static inline RunState<OrderedMap<int32_t, BattlePassDefinition>> DefinitionsDict;
  /// The number and the total score of the last stage.
  static inline RunState<int32_t> maxStage, maxExperience;

  /// Sets the stage's free reward: `freeReward_def`, and also the current month's entry in `freeReward_month`
  /// if there is one.
  void freeReward(const MergeRewardItem& reward) { Replace(freeReward_def, freeReward_month, reward); }
  /// Sets the stage's reward for paid tiers: `vipReward_def`, and also the current month's entry in
  /// `vipReward_month` if there is one.
  void vipReward(const MergeRewardItem& reward) { Replace(vipReward_def, vipReward_month, reward); }

 private:
  static const MergeRewardItem& OfThisMonth(const MergeRewardItem& usual, const RewardsByMonth& byMonth);
  static void Replace(MergeRewardItem& usual, RewardsByMonth& byMonth, const MergeRewardItem& reward);
};

}  // namespace tansy
