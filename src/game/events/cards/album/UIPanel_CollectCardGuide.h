#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class PageView;

/// The explanation of the card collection, on five pages with pictures.
class UIPanel_CollectCardGuide : public UIPanelBase {
 public:
  Ref<Button> btn_Close;
  Ref<PageView> pageView;
  Ref<ScrollView> scrollRect;
  std::vector<Ref<Rect>> pages;
  /// Objects that appear one after another when the panel opens.
  std::vector<Ref<Node>> animObjects;
  /// A button for each page.
  std::vector<Ref<Button>> btn_ChangePages;
  /// A dot for each page, shown only for the current page.
  std::vector<Ref<SceneObject>> lightDots;
  Ref<Text> t_Tip1_Title, t_Tip1_Desc1, t_Tip1_Desc2, t_Tip1_Desc3;
  Ref<Text> t_Tip2_Title, t_Tip2_Desc1, t_Tip2_Desc2, t_Tip2_Desc3;
  Ref<Text> t_Tip3_Title, t_Tip3_Desc1, t_Tip3_Desc2, t_Tip3_Desc3, t_Tip3_Desc4, t_Tip3_Desc5, t_Tip3_Desc6;
  Ref<Text> t_Tip4_Title, t_Tip4_Desc1, t_Tip4_Desc2, t_Tip4_Desc3;
  Ref<Text> t_Tip5_Title, t_Tip5_Desc1, t_Tip5_Desc2, t_Tip5_Desc3, t_Tip5_Desc4, t_Tip5_Desc5, t_Tip5_Desc6;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void InitPanel();
  void InitPageView();
  void RefreshPanel();
  void TweenPage(int32_t index);
  Routine GuideAnim();

  HAS_MEMBERS(UIPanel_CollectCardGuide)
};

}  // namespace tansy
