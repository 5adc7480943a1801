#pragma once

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;
class TextInput;

/// The panel on which the player can write to the developers what could be better in the game. Opens after a
/// low rating.
class UIPanel_Suggest : public UIPanelBase {
 public:
  Ref<Text> t_Title;
  Ref<Button> btn_Close;
  Ref<Text> t_Desc;
  Ref<TextInput> t_Suggest;
  Ref<Button> btn_Rate;
  Ref<Text> t_Rate;

  void OnInitUI() override;
  Routine OnShowUI() override;

  /// Sends the player's text to the developers unless it is empty, then closes the panel.
  void RateBtnClick();

  HAS_MEMBERS(UIPanel_Suggest)
};

}  // namespace tansy
