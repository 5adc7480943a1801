/*
 * Registers one instance with `UIManager`, through which `instance` finds it, and starts hidden.
 * `Show` and `Hide` update the flag, the object's active state and the fade together.
 */
#include "game/widgets/behaviours/ConnectingServerCanvas.h"

#include "engine/input/Input.h"
#include "game/widgets/legacy/UIManager.h"
#include "game/widgets/overlays/CanvasGroupFade.h"

namespace tansy {

COMPONENT(ConnectingServerCanvas)

Ref<ConnectingServerCanvas> ConnectingServerCanvas::instance() {
  return UIManager::Find<ConnectingServerCanvas>();
}

void ConnectingServerCanvas::OnCreate() {
  // A rejected duplicate leaves here with `_fade` still null, so `Show` and `Hide` must not be
  // called on it.
  if (!UIManager::Instance()->AddCacheSceneObject(Ref<ConnectingServerCanvas>(*this))) return;
  _fade = Get<CanvasGroupFade>();
  Hide();
}

void ConnectingServerCanvas::Show() {
  _isShowing = true;
  Object().SetActive(true);
  _fade->FadeInAnim();
}

void ConnectingServerCanvas::Hide() {
  _isShowing = false;
  Object().SetActive(false);
  _fade->FadeOutAnim();
}

void ConnectingServerCanvas::OnFrame() {
  if (Input::KeyWentDown("S"))
    Show();
  else if (Input::KeyWentDown("H"))
    Hide();
}

}  // namespace tansy
