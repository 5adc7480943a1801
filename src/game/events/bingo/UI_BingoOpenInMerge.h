#pragma once

#include "base/DateTime.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The bingo card's entrance beside the board, with the time that is left.
class UI_BingoOpenInMerge : public UIPanelBase {
 public:
  Ref<Text> t_time;
  DateTime timeOffset;
  float TimeCount = 1.1f;

  Routine OnShowUI() override;
  void OnFrame() override;
  void updateChessAcitivityTime();

  HAS_MEMBERS(UI_BingoOpenInMerge)
};

}  // namespace tansy
