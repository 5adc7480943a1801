#pragma once

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The bingo card.
class ChessboardManager : public Singleton<ChessboardManager> {
 public:
  /// There is no card yet.
  void CheckInitChessData() {}
};

}  // namespace tansy
