#pragma once

#include <memory>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;
class UIPanelData_LoginTip;

/// A notice with a title, a text and one button. It lies on top of the panel that asked.
class UIPanel_LoginTip : public UIPanelBase {
 public:
  Ref<Button> btn_close, btn_ok;
  Ref<Text> tmp_title, tmp_body, tmp_btn;

  void OnCreate() override { uiType = UIType::Tip; }
  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_LoginTip)

 private:
  void Confirm();

  std::shared_ptr<UIPanelData_LoginTip> panelData_LoginTip;
};

}  // namespace tansy
