#pragma once

#include "engine/effects/Particles.h"

namespace tansy {

/// A beam of stretched particles that grows towards a point or follows an object. Unused by this game.
class LaserRay : public Component {
 public:
  /// Moves `go` below `parent` and turns it into a beam. `endPos` is relative to `startPos`.
  static Ref<SceneObject> CreateRender(Ref<Node> parent, Vec3 startPos, Vec3 endPos, float showTime,
                                       Ref<SceneObject> go, Ref<SceneObject> target = nullptr);

  /// Makes the beam grow from length 0 to `distance` within `showTime` seconds.
  void RunTo(Ref<Particles> render, float showTime, float distance);
  void setTarget(Ref<SceneObject> target) { this->target = target; }

  /// The time since the start divided by `showTime`. It is 1 when the full length is reached, and continues
  /// to rise after that.
  float Progress() const { return passTime / showTime; }
  void SetProgress(float progress) { passTime = showTime * progress; }

  void OnFrame() override;

  HAS_MEMBERS(LaserRay)

 private:
  /// Turns the beam into the direction of `way`. Returns the length that it needs to reach the end of `way`.
  float PointAlong(Vec2 way) const;

  Ref<Particles> render;
  float showTime = 0;
  float passTime = 0;
  /// The full length, as a multiple of the length of a particle.
  float distance = 0;
  Ref<SceneObject> target;
};

}  // namespace tansy
