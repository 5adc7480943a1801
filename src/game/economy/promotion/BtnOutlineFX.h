#pragma once

#include "engine/effects/Particles.h"
#include "engine/tween/Sequence.h"

namespace tansy {

/// A light that runs over a button every few seconds, with a burst of stars behind it.
class BtnOutlineFX : public Component {
 public:
  /// The light. It crosses its parent, which masks it.
  Ref<Rect> outlineMat;
  Ref<Particles> starParticle;
  /// Shines as long as it is active.
  bool autoPlayFX = true;

  void StartFX();
  void StopFX();

  void OnActivate() override;
  void OnDeactivate() override { StopFX(); }

  HAS_MEMBERS(BtnOutlineFX)

 private:
  /// Beyond the edge of the parent, on its left or its right.
  float Edge(float side) const;

  Tween sequence;
};

}  // namespace tansy
