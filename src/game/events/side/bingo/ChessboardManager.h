#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "game/shell/rewards/MergeRewardItem.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// A cell of the bingo card, and the item that fills it.
struct ChessBoardData {
  MergeRewardItem needItem;
  bool IsRewarad = false;
};

/// The bingo card.
class ChessboardManager : public Singleton<ChessboardManager> {
 public:
  /// No card is there yet.
  bool isInit = false;
  std::vector<ChessBoardData> CurrentMapInfo;

  void CheckInitChessData() {}
  bool IsOpen() const { return isInit; }
  /// Whether a cell that is still open waits for the item.
  bool Needs(const std::string& templateName) const {
    return IsOpen() && std::ranges::any_of(CurrentMapInfo, [&](const ChessBoardData& cell) {
             return !cell.IsRewarad && cell.needItem.ShowRewardPrefabName() == templateName;
           });
  }
};

}  // namespace tansy
