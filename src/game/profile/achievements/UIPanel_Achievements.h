#pragma once

#include <vector>

#include "game/profile/achievements/UI_AchievementItem.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The panel with all achievements, the earned ones last. A bar shows how many are earned.
class UIPanel_Achievements : public UIPanelBase {
 public:
  Ref<Button> btn_Close;
  Ref<Slider> slider_Earned;
  Ref<Text> t_Earned;
  Ref<Node> List;

  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_Achievements)

 private:
  std::vector<Ref<UI_AchievementItem>> rows_;
};

}  // namespace tansy
