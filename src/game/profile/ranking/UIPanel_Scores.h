#pragma once

#include <vector>

#include "game/profile/ranking/UI_ScoreItem.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The phone's leaderboards: the player's best on each. Others play on other phones.
class UIPanel_Scores : public UIPanelBase {
 public:
  Ref<Button> btn_Close;
  Ref<Node> List;

  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_Scores)

 private:
  std::vector<Ref<UI_ScoreItem>> rows_;
};

}  // namespace tansy
