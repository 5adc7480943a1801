#pragma once

#include "engine/effects/SkeletalAnim.h"
#include "game/widgets/overlays/ContentUIBase.h"

namespace tansy {

/// Plays an animation over the whole screen until the player touches it and lifts the finger.
class Casino : public ContentUIBase<Casino> {
 public:
  /// Template of the animation. Its `SkeletalGraphic` defines which animation plays.
  static constexpr const char* AnimationTemplate = "CasinoAnimation";

  void Show() override;
  void Hide() override;
  void OnRelease(Ref<SceneObject> target);

  void OnBegin() override;

  HAS_MEMBERS(Casino)

 private:
  Ref<SkeletalGraphic> _skeletal;
};

}  // namespace tansy
