#pragma once

#include <vector>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class RankItem;

/// The players by their ranks. What was known shows at once, and the cloud's
/// list when it comes. Only the cross and the back key close it.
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
