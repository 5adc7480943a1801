#pragma once

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The bingo card.
class ChessboardManager : public Singleton<ChessboardManager> {
 public:
  void CheckInitChessData();
};

}  // namespace tansy
