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

/// The parts of a bingo card that give a reward: a single cell, a column (`cross`), a row (`vertical`), the
/// diagonals, or the whole card. The first diagonal starts at the upper right, the second at the upper left.
enum class ChessBoradRewardType : int32_t { none, single, cross, vertical, diagonal1, diagonal2, all };
ENUM_NAMES(ChessBoradRewardType, none, single, cross, vertical, diagonal1, diagonal2, all)

/// The price and the rewards of a round of bingo.
class ChessboardRewardConfig {
 public:
  /// The price in gems.
  std::string RoundCost;
  /// The duration of a card in seconds.
  int32_t activityTime = 0;
  OrderedMap<ChessBoradRewardType, int32_t> SquareNumDic;
  OrderedMap<ChessBoradRewardType, std::vector<MergeRewardItem>> ChessRewarDDic;

  /// Reads the table "ChessboardGameConfig", which doesn't ship. Unused while the event is switched off.
  static void Init();

  /// The rounds by their number. There is one list for each `Type` in the table: "batterpass", "general" and
  /// "exchange", in this order.
  using Rounds = OrderedMap<int32_t, ChessboardRewardConfig>;
  static inline RunState<Rounds> bpChessboardRewardDict, geChessboardRewardDict, exChessboardRewardDict;

 private:
  static void LoadBPData(const TableRow& row, int32_t round);
  static void LoadGEData(const TableRow& row, int32_t round);
  static void LoadEXData(const TableRow& row, int32_t round);
  void Load(const TableRow& row);
};

}  // namespace tansy
