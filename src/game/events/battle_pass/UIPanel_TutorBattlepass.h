#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The explanation of the pass, with pictures of its rewards. It fades in and out as a whole.
class UIPanel_TutorBattlepass : public UIPanelBase {
 public:
  Ref<Text> t_Title, t_Desc;
  Ref<Button> btn_Close;
  Ref<Text> t_Continue;
  /// The names of the pictured rewards.
  std::vector<Ref<Text>> t_ItemName;
  std::vector<Ref<SceneObject>> tweenObjects;
  Ref<CanvasGroup> canvasGroup;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void RefreshUI();
  /// Fades the panel in or out. After fading out, it is hidden.
  void ShowPanel(bool show);
  /// Shows `tweenObjects` one after another. Unused by this game.
  Routine SetObjectActive();

  HAS_MEMBERS(UIPanel_TutorBattlepass)

 private:
  bool isShown_ = false;
};

}  // namespace tansy
