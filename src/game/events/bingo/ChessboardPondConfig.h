#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItemPool.h"

namespace tansy {

struct TableRow;

/// The items that a cell of the bingo card can need.
class ChessboardPondConfig {
 public:
  int32_t ID = 0;
  /// The set of cells that this cell belongs to: "general", "batterpass" or "exchange". `ChessboardManager`
  /// uses one of the three sets, depending on the events that run.
  std::string OpenType;
  int32_t Round = 0;
  /// The loot table from which the cell's items are drawn; null if the row names none.
  std::shared_ptr<const MergeRewardItemPool> itemPool;

  /// Reads the table "ChessboardGame", which doesn't ship. Unused while the event is switched off.
  static void Init();

  /// The cells by their round, in the order of the table.
  using Rounds = OrderedMap<int32_t, std::vector<ChessboardPondConfig>>;
  static inline RunState<Rounds> battlepassDict, generalDict, exchangeDict;

 private:
  void LoadBaseData(const TableRow& row);
};

}  // namespace tansy
