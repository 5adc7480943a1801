/*
 * Starts the enter animations itself, but leaves the exit to `HidePanel`, and does nothing there
 * if no function is set.
 */
#include "toolkit/ui_animation/UI_Window.h"

#include "toolkit/ui_animation/UI_Base.h"

namespace tansy::OspreyCore {

COMPONENT(UI_Window)
MEMBERS_OF(UI_Window)

void UI_Window::RunEnterAction() {
  for (const Ref<UI_Base>& element : Object().AllInChildren<UI_Base>()) element->RunEnterAction(false);
}

void UI_Window::RunOutAction() {
  if (*HidePanel) (*HidePanel)(Object());
}

}  // namespace tansy::OspreyCore
