/*
 * Surrounds a popup's show and hide effects with sounds, events and changes to the user info and
 * the black bars. The start handlers set a flag that the matching done handlers clear. `StopAnim`
 * restores the resting state and completes the phase that is under way, so an effect that is cut
 * short still reports its end. After hiding, the panel is either kept for reuse or destroyed.
 */
#include "game/story/screen/PopupPanel.h"

#include <utility>

#include "base/Utf.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/screen/BlackBar.h"
#include "game/story/screen/UserInfo.h"
#include "game/story/sound/SoundManager.h"
#include "game/widgets/effects/CurveTemplate.h"
#include "game/widgets/effects/UIElementEffect.h"
#include "game/widgets/legacy/UIManager.h"
#include "game/widgets/overlays/CanvasGroupFade.h"
#include "sdk/foundation/core/EventManager.h"
#include "toolkit/actions/CustomActionExtension.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Tamsinkit::Actions::CustomActionExtension;

COMPONENT(PopupPanel)
MEMBERS_OF(PopupPanel, mainContent, animActionTag, userInfoParams)

void PopupPanel::OnCreate() {
  Object().SetTag("IEscape");
  // Event listeners receive this name, so it must not carry the suffix of a copied object.
  Object().SetName(ReplaceAll(Name(), "(Clone)", ""));
  if (!mainContent) mainContent = GetNode();
  // Record the resting position and scale before an effect changes them, because `StopAnim`
  // returns to them.
  UpdateOriginalPos();
  UpdateOriginalScale();
  _canvasGroupFade = mainContent->GetOrAdd<CanvasGroupFade>();
}

void PopupPanel::OnDispose() {
  if (!GameManager::GameIsActive) return;
  SetUserInfo(false);
  StopAnim();
  _popupPanelAnimInfo.reset();
}

void PopupPanel::SetUserInfo(bool show) {
  const Ref<UserInfo> bar = UserInfo::Current();
  if (!bar) return;
  if (show)
    bar->Show(userInfoParams);
  else
    bar->Hide(userInfoParams);
}

void PopupPanel::SetAnimInfo(PopupPanelAnimInfo info) {
  // Stop before replacing the info: completing a hide still reads the old one to decide whether
  // the panel is kept.
  StopAnim();
  _popupPanelAnimInfo = std::move(info);
}

void PopupPanel::PlayShowEffectSound() {
  if (const Ref<SoundManager> sounds = SoundManager::Instance()) sounds->WindowOpen();
}
void PopupPanel::PlayHideEffectSound() {
  if (const Ref<SoundManager> sounds = SoundManager::Instance()) sounds->WindowClose();
}

// --- Around the effects -----------------------------------------------------------------

void PopupPanel::OnShowEffectStart() {
  _showing = true;
  Object().SetActive(true);
  PlayShowEffectSound();
  if (const Ref<BlackBar> bars = BlackBar::Current(); bars && bars->IsShow()) bars->Hide();
  SetUserInfo(true);
  EventManager::ExecuteEvent(ShowStartEvent, Name());
}

void PopupPanel::OnShowEffectDone() {
  _showing = false;
  OnShowDone.Raise();
  EventManager::ExecuteEvent(ShowFinishedEvent, Name());
}

void PopupPanel::OnHideEffectStart() {
  _hiding = true;
  PlayHideEffectSound();
  // Brings the bars back only if a blocking cut scene is still playing, which `Show` checks
  // itself.
  if (const Ref<BlackBar> bars = BlackBar::Current(); bars && !bars->IsShow()) bars->Show();
}

void PopupPanel::OnHideEffectDone() {
  // Clear the flag before calling `StopAnim` below, which would otherwise call this method again
  // without end.
  _hiding = false;
  SetUserInfo(false);
  Object().SetActive(false);
  OnHideDone.Raise();

  const Ref<UIManager> manager = UIManager::Instance();
  if (_popupPanelAnimInfo && manager && manager->GetCacheSceneObject(_popupPanelAnimInfo->popupPanelType)) {
    StopAnim();
    _popupPanelAnimInfo.reset();
  } else {
    Object().Destroy();
  }
}

void PopupPanel::StopAnim() {
  // The curve may have another target by now, so stop it only while it still drives this panel.
  if (_popupJellyCurve && _popupJellyCurve->target == mainContent) _popupJellyCurve->SetIsExecute(false);
  _popupJellyCurve = nullptr;
  if (_canvasGroupFade) {
    _canvasGroupFade->StopActionAnim();
    _canvasGroupFade->ResetAlpha();
  }
  if (mainContent) {
    CustomActionExtension::StopAction(mainContent, animActionTag);
    mainContent->SetLocalPosition(_originalPos);
    mainContent->SetLocalScale(_originalScale);
  }
  for (const Ref<UIElementEffect>& effect : std::exchange(_popupEffects, {}))
    if (effect) effect->StopEffect();
  // These come last because they notify listeners, and the second may destroy the panel.
  if (_showing) OnShowEffectDone();
  if (_hiding) OnHideEffectDone();
}

}  // namespace tansy
