#pragma once

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;

/// The notice that covers the game while the account is blocked. It closes only when the block ends. Its
/// button opens the support form.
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
