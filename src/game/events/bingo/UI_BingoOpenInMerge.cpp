/*
 * Shows the time left until the bingo card ends, and updates the text about once a second.
 */
#include "game/events/bingo/UI_BingoOpenInMerge.h"

#include "engine/core/Clock.h"
#include "game/events/bingo/ChessboardManager.h"
#include "game/shell/time/MyTimer.h"

namespace tansy {

COMPONENT(UI_BingoOpenInMerge)
DERIVED_MEMBERS_OF(UI_BingoOpenInMerge, UIPanelBase, t_time)

Routine UI_BingoOpenInMerge::OnShowUI() {
  updateChessAcitivityTime();
  co_await UIPanelBase::OnShowUI();
}

void UI_BingoOpenInMerge::OnFrame() {
  TimeCount += Clock::Dt();
  // `TimeCount` starts at 1.1, so the first frame already updates the text. Later updates wait for
  // more than a second to add up.
  if (TimeCount <= 1) return;
  TimeCount = 0;
  updateChessAcitivityTime();
}

void UI_BingoOpenInMerge::updateChessAcitivityTime() {
  timeOffset = ChessboardManager::Instance().ChessBoardEndTime;
  t_time->SetText(MyTimer::TextUntil(timeOffset));
}

}  // namespace tansy
