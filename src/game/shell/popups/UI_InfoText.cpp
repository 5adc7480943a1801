/*
 * Copies the text of the request into the label before the base class shows the panel.
 */
#include "game/shell/popups/UI_InfoText.h"

#include "engine/ui/Text.h"

namespace tansy {

COMPONENT(UI_InfoText)
DERIVED_MEMBERS_OF(UI_InfoText, UIPanelBase, text_Des)

Routine UI_InfoText::OnShowUI() {
  if (const auto request = RequestAs<UI_InfoTextData>()) text_Des->SetText(request->text);
  co_await UIPanelBase::OnShowUI();
}

}  // namespace tansy
