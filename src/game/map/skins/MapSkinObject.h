#pragma once

#include <string>

#include "engine/effects/SkeletalAnim.h"

namespace tansy {

/// A part of a map object's look that plays its skeletal animation once when the look appears, such as a door
/// that swings open. Unused by this game.
class MapSkinObject : public Component {
 public:
  enum class SkeletonState : int32_t { normal, pause, loop };

  /// Plays the animation again from its start, unless it is paused or repeats forever.
  void Replay();
  void SpeedUp(float speed);

  void OnActivate() override;

 private:
  Ref<SkeletalAnim> figure_;
  std::string animation_;
  SkeletonState mState = SkeletonState::normal;
};

}  // namespace tansy
