#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// Tells that the rush of the day has begun, what it brings and how long it lasts. Closes
/// with its end.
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
