/*
 * Draws the list in `RankDataManager` twice per opening: first with the entries that are already
 * loaded, then again when `FetchData` calls back. `RefreshRankUI` does both, reusing the rows of
 * earlier calls.
 */
#include "game/profile/ranking/UIPanel_Ranking.h"

#include "game/profile/ranking/RankItem.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

COMPONENT(UIPanel_Ranking)
DERIVED_MEMBERS_OF(UIPanel_Ranking, UIPanelBase, btn_Close, rank_content)

void UIPanel_Ranking::OnInitUI() {
  // Call the base class of `UIPanelBase` directly, because `UIPanelBase::OnInitUI` would make a tap outside
  // the panel close it.
  UIBase::OnInitUI();
  HideBy(btn_Close);
}

Routine UIPanel_Ranking::OnShowUI() {
  co_await UIPanelBase::OnShowUI();
  RefreshRankUI();
  // The panel may be gone when the answer arrives, so the callback checks its reference first.
  RankDataManager::Instance().FetchData([panel = Ref<UIPanel_Ranking>(this)] {
    if (panel) panel->RefreshRankUI();
  });
}

void UIPanel_Ranking::RefreshRankUI() {
  const std::vector<RankData>& players = RankDataManager::Instance().rankList;
  while (rankItems.size() < players.size()) {
    const Ref<SceneObject> row = AssetSystem::Instance().Instantiate("rankItem", rank_content);
    if (!row) break;
    rankItems.push_back(row->Get<RankItem>());
  }
  for (size_t i = 0; i < rankItems.size(); ++i) {
    // If the list shrinks from 10 players to 7, the last 3 rows are hidden and kept for later.
    rankItems[i]->Object().SetActive(i < players.size());
    if (i < players.size()) rankItems[i]->SetData(players[i]);
  }
}

}  // namespace tansy
