/*
 * Packs a question and its callback into a request, hands it to `UISystem`, and fills the panel's
 * texts from that request when it is shown. The button runs the callback and then hides the panel.
 */
#include "game/shell/popups/UIPanel_LoginTip.h"

#include "engine/ui/Text.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/UIPanelData_LoginTip.h"

namespace tansy {

COMPONENT(UIPanel_LoginTip)
DERIVED_MEMBERS_OF(UIPanel_LoginTip, UIPanelBase, btn_close, btn_ok, tmp_title, tmp_body, tmp_btn)

void UIPanel_LoginTip::Ask(Wording title, Wording body, Wording button, std::function<void()> yes) {
  UISystem::Instance().ShowUI(std::make_shared<UIPanelData_LoginTip>(std::move(title), std::move(body),
                                                                     std::move(button), std::move(yes)));
}

void UIPanel_LoginTip::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_close);
  btn_ok->Clicked.Add(this, &UIPanel_LoginTip::Confirm);
}

void UIPanel_LoginTip::Confirm() {
  // Taps that arrive while the panel is hiding are dropped, so that they don't run the callback
  // again.
  if (IsHiding) return;
  // Keep the request alive while its callback runs, since the callback may replace `panelData_LoginTip`.
  const std::shared_ptr<UIPanelData_LoginTip> request = panelData_LoginTip;
  if (request && request->OkCB) request->OkCB();
  UISystem::Instance().HideUI(this);
}

Routine UIPanel_LoginTip::OnShowUI() {
  // The texts are set before the base class shows the panel, so the player doesn't see those of an
  // earlier question.
  panelData_LoginTip = RequestAs<UIPanelData_LoginTip>();
  if (panelData_LoginTip) {
    tmp_title->SetText(panelData_LoginTip->titleStr);
    tmp_body->SetText(panelData_LoginTip->bodyStr);
    tmp_btn->SetText(panelData_LoginTip->btnStr);
  }
  co_await UIPanelBase::OnShowUI();
}

}  // namespace tansy
