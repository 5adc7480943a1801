#pragma once

#include "engine/effects/Particles.h"

namespace tansy {

/// A beam of stretched particles that grows towards a point or follows an object. Unused by this game.
class LaserRay : public Component {
 public:
  /// Turns `go` into a beam below `parent`. `endPos` is relative to `startPos`.
  static Ref<SceneObject> CreateRender(Ref<Node> parent, Vec3 startPos, Vec3 endPos, float showTime,
                                       Ref<SceneObject> go, Ref<SceneObject> target = nullptr);

  /// Starts to grow towards the full length, which is reached after `showTime` seconds.
  void RunTo(Ref<Particles> render, float showTime, float distance);
  void setTarget(Ref<SceneObject> target) { this->target = target; }

  /// Reaches 1 at the full length and continues to rise after that.
  float Progress() const { return passTime / showTime; }
  void SetProgress(float progress) { passTime = showTime * progress; }

  void OnFrame() override;

  HAS_MEMBERS(LaserRay)

 private:
  /// Turns the beam and returns the length at which it reaches the end of `way`.
  float PointAlong(Vec2 way) const;

  Ref<Particles> render;
  float showTime = 0;
  float passTime = 0;
  /// The full length, as a multiple of a particle's length.
  float distance = 0;
  Ref<SceneObject> target;
};

}  // namespace tansy
