/*
 * `OnClick` disables the button and schedules `CanClick`, which checks `Btn` first because the
 * button may be gone by then.
 */
#include "game/shell/tools/ButtonOnlyOnceClick.h"

#include "engine/ui/controls/Button.h"

namespace tansy {

COMPONENT(ButtonOnlyOnceClick)
MEMBERS_OF(ButtonOnlyOnceClick, Btn)

void ButtonOnlyOnceClick::OnCreate() { Btn->Clicked.Add(this, &ButtonOnlyOnceClick::OnClick); }

void ButtonOnlyOnceClick::OnClick() {
  Btn->SetEnabled(false);
  CallLater(2, [this] { CanClick(); });
}

void ButtonOnlyOnceClick::CanClick() {
  if (Btn) Btn->SetEnabled(true);
}

}  // namespace tansy
