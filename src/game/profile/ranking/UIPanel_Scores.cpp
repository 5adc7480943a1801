/*
 * Lists the entries of `Games().Scores()`, one leaderboard per row, and reads them again whenever
 * `OnShowUI` runs.
 */
#include "game/profile/ranking/UIPanel_Scores.h"

#include "device/NativeSdk.h"
#include "game/widgets/cells/MakeCell.h"

namespace tansy {

COMPONENT(UIPanel_Scores)
DERIVED_MEMBERS_OF(UIPanel_Scores, UIPanelBase, btn_Close, List)

void UIPanel_Scores::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
}

Routine UIPanel_Scores::OnShowUI() {
  // Fill the rows before the base class's `OnShowUI` runs, not after waiting for it.
  ShowCells(rows_, List, NativeSdk::Get()->Games().Scores(),
            [](UI_ScoreItem& row, const auto& board) { row.Show(board.first, board.second); });
  co_await UIPanelBase::OnShowUI();
}

}  // namespace tansy
