#pragma once

#include <functional>
#include <memory>

#include "engine/text/Wording.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;
class UIPanelData_LoginTip;

/// A question with a title, a text and one button, on top of the panel that asks:
///
///     UIPanel_LoginTip::Ask(title, question, answer, [] { ... });
class UIPanel_LoginTip : public UIPanelBase {
 public:
  Ref<Button> btn_close, btn_ok;
  Ref<Text> tmp_title, tmp_body, tmp_btn;

  /// Shows the question. Calls `yes` if the player taps the button, and nothing if they close the panel.
  static void Ask(Wording title, Wording body, Wording button, std::function<void()> yes);

  void OnCreate() override { uiType = UIType::Tip; }
  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_LoginTip)

 private:
  void Confirm();

  std::shared_ptr<UIPanelData_LoginTip> panelData_LoginTip;
};

}  // namespace tansy
