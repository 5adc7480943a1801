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

/// What one cell of a bingo card may ask for. Nothing reads the table at the start.
class ChessboardPondConfig {
 public:
  int32_t ID = 0;
  /// The variant that the row is for.
  std::string OpenType;
  int32_t Round = 0;
  /// None when the row names no loot table.
  std::shared_ptr<const MergeRewardItemPool> itemPool;

  static void Init();

  /// The cells of each round's card, in their order.
  using Rounds = OrderedMap<int32_t, std::vector<ChessboardPondConfig>>;
  static inline RunState<Rounds> battlepassDict, generalDict, exchangeDict;

 private:
  void LoadBaseData(const TableRow& row);
};

}  // namespace tansy
