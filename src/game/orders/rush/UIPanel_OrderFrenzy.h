#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The panel that announces the order rush of the day: what orders pay during the rush, and how long it
/// lasts. Closes when the rush ends.
class UIPanel_OrderFrenzy : public UIPanelBase {
 public:
  Ref<Text> t_Title;
  Ref<Button> btn_Close;
  Ref<Text> t_Desc;
  Ref<Text> t_LeftTime;
  Ref<Button> btn_Okey;
  Ref<Text> t_Okey;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;

  void RefreshLeftTime();
  void ClosePanel();

  HAS_MEMBERS(UIPanel_OrderFrenzy)
};

}  // namespace tansy
