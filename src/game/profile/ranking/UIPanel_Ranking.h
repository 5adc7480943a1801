#pragma once

#include <vector>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class RankItem;

/// A panel with all players, sorted by rank. It first shows the last known list, and updates it when the
/// cloud responds. Only the close button and the back key close it. Unused by this game.
class UIPanel_Ranking : public UIPanelBase {
 public:
  Ref<Button> btn_Close;
  Ref<Node> rank_content;
  std::vector<Ref<RankItem>> rankItems;

  void OnInitUI() override;
  Routine OnShowUI() override;

  void RefreshRankUI();

  HAS_MEMBERS(UIPanel_Ranking)
};

}  // namespace tansy
