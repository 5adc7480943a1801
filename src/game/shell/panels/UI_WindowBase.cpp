/*
 * Runs `OnShow` after activating the object and `OnHide` before deactivating it; closing destroys
 * the object here only if `UI_Manager` returns false.
 */
#include "game/shell/panels/UI_WindowBase.h"

#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy::OspreyCore {

COMPONENT(UI_WindowBase)

void UI_WindowBase::Show() {
  Object().SetActive(true);
  OnShow();
}

void UI_WindowBase::Hide() {
  OnHide();
  Object().SetActive(false);
}

void UI_WindowBase::Close(bool) {
  OnClose();
  if (!UI_Manager::Instance()->RemoveWindowByObj(Object(), true)) Object().Destroy();
}

}  // namespace tansy::OspreyCore
