#include "game/map/skins/MapSkinObject.h"

#include <algorithm>

namespace tansy {

COMPONENT(MapSkinObject)

void MapSkinObject::OnActivate() {
  if (figure_) return;
  // Read the animation here and not in `OnCreate`, where the `SkeletalAnim` may not have started it yet.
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
