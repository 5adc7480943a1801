#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

struct TableRow;

/// What can be filled on a bingo card: a cell, a column, a row, one of the diagonals, or all of it. The
/// first diagonal begins at the upper right, the second at the upper left.
enum class ChessBoradRewardType : int32_t { none, single, cross, vertical, diagonal1, diagonal2, all };
ENUM_NAMES(ChessBoradRewardType, none, single, cross, vertical, diagonal1, diagonal2, all)

/// What a round of bingo costs and pays. Nothing reads the table at the start.
class ChessboardRewardConfig {
 public:
  /// Gems.
  std::string RoundCost;
  /// How long a card lasts, in seconds.
  int32_t activityTime = 0;
  OrderedMap<ChessBoradRewardType, int32_t> SquareNumDic;
  OrderedMap<ChessBoradRewardType, std::vector<MergeRewardItem>> ChessRewarDDic;

  static void Init();

  using Rounds = OrderedMap<int32_t, ChessboardRewardConfig>;
  static inline RunState<Rounds> bpChessboardRewardDict, geChessboardRewardDict, exChessboardRewardDict;

 private:
  static void LoadBPData(const TableRow& row, int32_t round);
  static void LoadGEData(const TableRow& row, int32_t round);
  static void LoadEXData(const TableRow& row, int32_t round);
  void Load(const TableRow& row);
};

}  // namespace tansy
