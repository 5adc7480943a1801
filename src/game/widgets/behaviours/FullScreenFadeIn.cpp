/*
 * Drives an image's alpha from a curve while keeping its red, green and blue. The cover destroys
 * itself on creation if the game has already recorded an earlier scene, and otherwise when its
 * time is up.
 */
#include "game/widgets/behaviours/FullScreenFadeIn.h"

#include "engine/core/Clock.h"
#include "engine/ui/Image.h"
#include "game/shell/manager/GameManager.h"

namespace tansy {

COMPONENT(FullScreenFadeIn)
MEMBERS_OF(FullScreenFadeIn, _curve, changeTime)

void FullScreenFadeIn::OnCreate() {
  if (GameManager::Instance()->LastSceneType != SceneType::None) {
    Object().Destroy();
    return;
  }
  _image = Get<Image>();
  _initColor = _image->GetColor();
}

void FullScreenFadeIn::OnFrame() {
  passedTime += Clock::Dt();
  _image->SetColor({_initColor.r, _initColor.g, _initColor.b, _curve.Evaluate(passedTime)});
  // Time ends the fade, not alpha: if the curve is still above 0 at `changeTime`, the cover
  // vanishes abruptly.
  if (passedTime >= changeTime) Object().Destroy();
}

}  // namespace tansy
