#pragma once

#include <vector>

#include "game/board/rewards/MergeRewardItem.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// A cell of the bingo card.
struct ChessBoardData {
  MergeRewardItem needItem;
  bool IsRewarad = false;
};

/// The bingo card.
class ChessboardManager : public Singleton<ChessboardManager> {
 public:
  bool isInit = false;
  std::vector<ChessBoardData> CurrentMapInfo;

  /// There is no card yet.
  void CheckInitChessData() {}
  bool IsOpen() const { return false; }
};

}  // namespace tansy
