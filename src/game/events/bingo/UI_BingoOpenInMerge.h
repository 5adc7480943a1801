#pragma once

#include "base/DateTime.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The button beside the board that shows the time left for the bingo card. Unused by this game.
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
