#pragma once

#include <vector>

#include "game/profile/ranking/UI_ScoreItem.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// A panel with the player's best score on each of the phone's leaderboards. Scores of other players aren't
/// available.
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
