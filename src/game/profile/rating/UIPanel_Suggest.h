#pragma once

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;
class TextInput;

/// Lets somebody who gave few stars tell the makers what could be better.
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

  /// Sends what was written, if there is anything.
  void RateBtnClick();

  HAS_MEMBERS(UIPanel_Suggest)
};

}  // namespace tansy
