#include "game/shell/popups/UI_InfoText.h"

#include "engine/ui/Text.h"

namespace tansy {

COMPONENT(UI_InfoText)
DERIVED_MEMBERS_OF(UI_InfoText, UIPanelBase, text_Des)

Routine UI_InfoText::OnShowUI() {
  text_Des->SetText(RequestAs<UI_InfoTextData>()->text);
  co_await UIPanelBase::OnShowUI();
}

}  // namespace tansy
