#pragma once

#include "engine/effects/Particles.h"
#include "engine/tween/Sequence.h"

namespace tansy {

/// A light that slowly moves across a button, again and again. Stars burst near the end of its way.
class BtnOutlineFX : public Component {
 public:
  /// The light. It moves across its parent, which masks it.
  Ref<Rect> outlineMat;
  Ref<Particles> starParticle;
  /// Whether the effect starts automatically when the component becomes active.
  bool autoPlayFX = true;

  void StartFX();
  void StopFX();

  void OnActivate() override;
  void OnDeactivate() override { StopFX(); }

  HAS_MEMBERS(BtnOutlineFX)

 private:
  /// Returns the x at which the light is just outside its parent: at the left edge if `side` is -1, at the
  /// right edge if it is 1.
  float Edge(float side) const;

  Tween sequence;
};

}  // namespace tansy
