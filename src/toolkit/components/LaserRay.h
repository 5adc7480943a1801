#pragma once

#include "engine/effects/Particles.h"

namespace tansy {

/// A beam of stretched particles that grows towards a place or follows an object. This game shows none.
class LaserRay : public Component {
 public:
  /// Makes `go` a beam below `parent`. `endPos` counts from the start.
  static Ref<SceneObject> CreateRender(Ref<Node> parent, Vec3 startPos, Vec3 endPos, float showTime,
                                       Ref<SceneObject> go, Ref<SceneObject> target = nullptr);

  /// Grows to the full length from now on.
  void RunTo(Ref<Particles> render, float showTime, float distance);
  void setTarget(Ref<SceneObject> target) { this->target = target; }

  /// 1 at the full length, and on beyond that.
  float Progress() const { return passTime / showTime; }
  void SetProgress(float progress) { passTime = showTime * progress; }

  void OnFrame() override;

  HAS_MEMBERS(LaserRay)

 private:
  /// Turns the beam, and gives the length that reaches so far.
  float PointAlong(Vec2 way) const;

  Ref<Particles> render;
  float showTime = 0;
  float passTime = 0;
  /// The full length, in lengths of a particle.
  float distance = 0;
  Ref<SceneObject> target;
};

}  // namespace tansy
