#pragma once

#include "engine/effects/Particles.h"

namespace tansy {

/// A beam of stretched particles that grows towards a point or follows an object. Unused by this game.
class LaserRay : public Component {
 public:
  /// Makes `go` a beam that begins at `startPos` in `parent`, and returns `go`, which must contain
  /// `Particles`. The beam reaches its full length after `showTime` seconds. It ends at `target` and follows
  /// it; without a target, it ends at `endPos`, which is relative to `startPos`.
  static Ref<SceneObject> CreateRender(Ref<Node> parent, Vec3 startPos, Vec3 endPos, float showTime,
                                       Ref<SceneObject> go, Ref<SceneObject> target = nullptr);

  /// Makes the beam grow from length 0 to its full length within `showTime` seconds. The full length is
  /// `distance` times the length of a particle. `render` draws the beam.
  void RunTo(Ref<Particles> render, float showTime, float distance);
  void setTarget(Ref<SceneObject> target) { this->target = target; }

  /// Returns the time since the start divided by `showTime`. The result is 1 when the beam reaches its full
  /// length, and rises further after that.
  float Progress() const { return passTime / showTime; }
  void SetProgress(float progress) { passTime = showTime * progress; }

  void OnFrame() override;

  HAS_MEMBERS(LaserRay)

 private:
  /// Rotates the beam, so that it points along `way`. Returns the length that the beam needs to reach the end
  /// of `way`, as a multiple of the length of a particle.
  float PointAlong(Vec2 way) const;

  Ref<Particles> render;
  float showTime = 0;
  float passTime = 0;
  /// The full length of the beam, as a multiple of the length of a particle.
  float distance = 0;
  Ref<SceneObject> target;
};

}  // namespace tansy
