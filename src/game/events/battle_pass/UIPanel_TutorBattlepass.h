#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// Explains what the paid tiers of the pass bring. It fades in and out as a whole.
class UIPanel_TutorBattlepass : public UIPanelBase {
 public:
  Ref<Text> t_Title, t_Desc;
  Ref<Button> btn_Close;
  Ref<Text> t_Continue;
  /// The names of what is pictured.
  std::vector<Ref<Text>> t_ItemName;
  std::vector<Ref<SceneObject>> tweenObjects;
  Ref<CanvasGroup> canvasGroup;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void RefreshUI();
  /// The panel hides once it has faded out.
  void ShowPanel(bool show);
  /// Shows one of `tweenObjects` after another.
  Routine SetObjectActive();

  HAS_MEMBERS(UIPanel_TutorBattlepass)

 private:
  bool isShown_ = false;
};

}  // namespace tansy
