#pragma once

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;

/// The notice that covers the game while the player's account is fully blocked. It only closes when the
/// account is unblocked. Its button opens the customer support form.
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
