/*
 * Fills the achievements panel each time it is shown: it takes a fresh list, picks and orders the
 * rows, and sets the bar before the base class shows the panel.
 */
#include "game/profile/achievements/UIPanel_Achievements.h"

#include <algorithm>
#include <iterator>

#include "game/profile/achievements/AchievementList.h"
#include "game/widgets/bars/ShowProgress.h"
#include "game/widgets/cells/MakeCell.h"

namespace tansy {

COMPONENT(UIPanel_Achievements)
DERIVED_MEMBERS_OF(UIPanel_Achievements, UIPanelBase, btn_Close, slider_Earned, t_Earned, List)

void UIPanel_Achievements::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
}

Routine UIPanel_Achievements::OnShowUI() {
  const std::vector<AchievementEntry> all = AchievementList::All();
  // Show earned achievements at the end. If several others count the same thing, only show the one that the
  // player can earn next.
  std::vector<AchievementEntry> shown;
  // The test reads `shown` while the copy is filling it, so the first unearned entry with a given
  // text wins. It compares `text` and not `line`, because `line` contains the count and would
  // differ between 101 and 1001 coins.
  std::ranges::copy_if(all, std::back_inserter(shown), [&shown](const AchievementEntry& entry) {
    return !entry.isEarned && std::ranges::find(shown, entry.text, &AchievementEntry::text) == shown.end();
  });
  std::ranges::copy_if(all, std::back_inserter(shown), &AchievementEntry::isEarned);
  ShowCells(rows_, List, shown,
            [](UI_AchievementItem& row, const AchievementEntry& entry) { row.Show(entry); });
  // Counts over `all`, so that achievements left out of the rows still belong to the total.
  ShowProgress(slider_Earned, t_Earned,
               static_cast<int32_t>(std::ranges::count_if(all, &AchievementEntry::isEarned)),
               static_cast<int32_t>(all.size()));
  co_await UIPanelBase::OnShowUI();
}

}  // namespace tansy
