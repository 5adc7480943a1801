#pragma once

#include <string>

#include "engine/effects/SkeletalAnim.h"

namespace tansy {

/// A figure within a look of a map object that plays once, when the look comes: a door that
/// swings open, a flag that goes up.
class MapSkinObject : public Component {
 public:
  enum class SkeletonState : int32_t { normal, pause, loop };

  /// Once more from the start. Only what plays once can.
  void Replay();
  void SpeedUp(float speed);

  void OnActivate() override;

 private:
  Ref<SkeletalAnim> figure_;
  std::string animation_;
  SkeletonState mState = SkeletonState::normal;
};

}  // namespace tansy
