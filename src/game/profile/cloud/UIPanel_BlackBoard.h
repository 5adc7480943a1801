#pragma once

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;

/// Covers the game while the account is blocked. Nothing but the end of the block takes it away;
/// its one button leads to the support.
class UIPanel_BlackBoard : public UIPanelBase {
 public:
  Ref<Button> btn_Support;
  Ref<Text> t_Support, t_Title, t_Desc;

  void OnCreate() override { isIgnoreMask = true; }
  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_BlackBoard)

 private:
  void OnSupportClicked();
};

}  // namespace tansy
