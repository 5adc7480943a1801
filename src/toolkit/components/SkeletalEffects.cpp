/*
 * Three small components that control the `SkeletalAnim` of their object: one tints it, and the
 * other two react when an animation completes, by destroying or hiding the object.
 */
#include "toolkit/components/SkeletalEffects.h"

namespace tansy {

COMPONENT(SkeletalColor)
MEMBERS_OF(SkeletalColor, color)
COMPONENT(SkeletalDestroyer)
MEMBERS_OF(SkeletalDestroyer, animationName)
COMPONENT(SkeletalHideObserver)
MEMBERS_OF(SkeletalHideObserver, animationName)

void SkeletalColor::Apply(Color wanted) {
  if (const Ref<SkeletalAnim> figure = Get<SkeletalAnim>()) figure->SetColor(wanted);
}

void SkeletalColor::OnFrame() {
  if (color != _color) Apply(_color = color);
}

void SkeletalDestroyer::OnBegin() {
  _anim = Get<SkeletalAnim>();
  // Without an animation or a name, nothing is played and the object stays.
  if (!_anim || animationName.empty()) return;
  _anim->ClearTracks();
  _anim->Queue(0, animationName, /*loop=*/false, /*delay=*/0);
  _anim->Completed.Add(this, &SkeletalDestroyer::OnEnd);
}

void SkeletalDestroyer::OnEnd(const AnimationEntry& /*entry*/) { Object().Destroy(); }

void SkeletalHideObserver::OnCreate() {
  _anim = Get<SkeletalAnim>();
  // Subscribed once here, so that repeated calls of `ShowAnimation` don't add further handlers.
  if (_anim) _anim->Completed.Add(this, &SkeletalHideObserver::OnEnd);
}

void SkeletalHideObserver::ShowAnimation(const std::string& name) {
  if (!_anim || name.empty()) return;
  // `OnEnd` compares against this name, so the end of a different animation doesn't hide the
  // object.
  animationName = name;
  _anim->ClearTracks();
  _anim->Queue(0, name, /*loop=*/false, /*delay=*/0);
  Object().SetActive(true);
}

void SkeletalHideObserver::OnEnd(const AnimationEntry& entry) {
  if (!animationName.empty() && entry.name == animationName) Object().SetActive(false);
}

}  // namespace tansy
