#include "game/profile/achievements/UIPanel_Achievements.h"

#include <algorithm>
#include <functional>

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
  std::vector<AchievementEntry> all = AchievementList::All();
  std::ranges::stable_partition(all, std::not_fn(&AchievementEntry::isEarned));
  ShowCells(rows_, List, all,
            [](UI_AchievementItem& row, const AchievementEntry& entry) { row.Show(entry); });
  ShowProgress(slider_Earned, t_Earned,
               static_cast<int32_t>(std::ranges::count_if(all, &AchievementEntry::isEarned)),
               static_cast<int32_t>(all.size()));
  co_await UIPanelBase::OnShowUI();
}

}  // namespace tansy
