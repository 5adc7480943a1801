#include "game/map/skins/MapSkinObject.h"

#include <algorithm>

namespace tansy {

COMPONENT(MapSkinObject)

void MapSkinObject::OnActivate() {
  if (figure_) return;
  // The skeletal animation is already playing here, regardless of the order of the components in the
  // template.
  figure_ = Object().GetInChildren<SkeletalAnim>();
  if (!figure_) return;
  animation_ = figure_->CurrentAnimation();
  if (figure_->Loop())
    mState = SkeletonState::loop;
  else if (figure_->TimeScale() <= 0)
    mState = SkeletonState::pause;
}

void MapSkinObject::Replay() {
  if (!figure_ || mState != SkeletonState::normal) return;
  figure_->ClearTracks();
  figure_->SetTimeScale(std::min(figure_->TimeScale(), 1.0f));
  figure_->Play(0, animation_, false);
  figure_->Advance(0);
}

void MapSkinObject::SpeedUp(float speed) {
  if (figure_ && mState == SkeletonState::normal) figure_->SetTimeScale(speed);
}

}  // namespace tansy
