#include "game/map/objects/MapSwitchObject.h"

#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"

namespace tansy {

COMPONENT(MapSwitchObject)
DERIVED_MEMBERS_OF(MapSwitchObject, MapEnviromentObject, autoOffTimeLength, offAnimName, onAnimName,
                   offToOnAnimName, onToOffAnimName, isDefaultOff)

void MapSwitchObject::SetSkin(int32_t index) {
  MapEnviromentObject::SetSkin(index);
  Bind(index);
}

void MapSwitchObject::RecoverSkin() {
  const int32_t before = CurrentSkinIndex();
  MapEnviromentObject::RecoverSkin();
  // A look that was there already goes on as it is.
  if (CurrentSkinIndex() != before) Bind(CurrentSkinIndex());
}

void MapSwitchObject::Bind(int32_t index) {
  figure_ = nullptr;
  if (index < 0 || !CurrSkin() || !CurrSkin()->ActiveSelf()) return;
  const auto [known, isNew] = figures_.try_emplace(index);
  if (isNew || !known->second) {
    known->second = CurrSkin()->GetInChildren<SkeletalAnim>(Search::All);
    if (known->second) known->second->Completed.Add(this, &MapSwitchObject::OnAnimComplete);
  }
  figure_ = known->second;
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
  if (timeLeft_ <= 0) PlaySwitchAnim(onToOffAnimName);
}

}  // namespace tansy
