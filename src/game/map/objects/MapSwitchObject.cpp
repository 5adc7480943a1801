#include "game/map/objects/MapSwitchObject.h"

#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"

namespace tansy {

COMPONENT(MapSwitchObject)
DERIVED_MEMBERS_OF(MapSwitchObject, MapEnviromentObject, autoOffTimeLength, offAnimName, onAnimName,
                   offToOnAnimName, onToOffAnimName, isDefaultOff)

void MapSwitchObject::SetSkin(int32_t index) {
  MapEnviromentObject::SetSkin(index);
  // Reset the switch even if the look stays the same. `MapEnviromentObject::SetSkin` only calls `OnNewLook`
  // for a different look.
  OnNewLook();
}

void MapSwitchObject::OnNewLook() {
  if (figure_) figure_->Completed.Remove(this, &MapSwitchObject::OnAnimComplete);
  const bool isMended = CurrentSkinIndex() >= 0 && CurrSkin() && CurrSkin()->ActiveSelf();
  figure_ = isMended ? CurrSkin()->GetInChildren<SkeletalAnim>(Search::All) : Ref<SkeletalAnim>();
  timeLeft_ = 0;
  if (figure_) figure_->Completed.Add(this, &MapSwitchObject::OnAnimComplete);
  PlaySwitchAnim(isDefaultOff ? offAnimName : onAnimName);
}

void MapSwitchObject::PlaySwitchAnim(const std::string& name) {
  if (!figure_) return;
  const bool isOn = name == onAnimName;
  if (isOn) timeLeft_ = autoOffTimeLength;
  figure_->Play(0, name, isOn);
  figure_->Advance(0);
}

void MapSwitchObject::OnClick() {
  const std::string shown = figure_ ? figure_->CurrentAnimation() : "";
  if (figure_ && (shown == offAnimName || shown == "strike"))
    PlaySwitchAnim(offToOnAnimName);
  else if (figure_ && shown == onAnimName)
    PlaySwitchAnim(onToOffAnimName);
  MapEnviromentObject::OnClick();
}

void MapSwitchObject::OnAnimComplete(const AnimationEntry& track) {
  if (track.name == offToOnAnimName) PlaySwitchAnim(onAnimName);
  if (track.name == onToOffAnimName) PlaySwitchAnim(offAnimName);
}

void MapSwitchObject::Step() {
  MapEnviromentObject::Step();
  if (timeLeft_ <= 0) return;
  timeLeft_ -= Clock::Dt();
  // If a tap has already switched the object off, the animation plays a second time, like an encore.
  if (timeLeft_ <= 0) PlaySwitchAnim(onToOffAnimName);
}

}  // namespace tansy
