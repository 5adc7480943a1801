#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// Limits for the bend of a path. `Trail` ignores them. Unused by this game.
struct TrailConfig {
  int MinAngle;
  int MaxAngle;
  float MinDistRatio;
  float MaxDistRatio;
};

/// Carries its object along a curved path and then destroys it. If `trail` is
/// set, that node is turned to face its own movement. Unused by this game.
class Trail : public Component {
 public:
  static constexpr TrailConfig PlainPath{0, 0, 0, 0};

  /// Moves `go` below `parent` and starts it at once.
  static Ref<SceneObject> CreateRender(Ref<Node> parent, Vec3 startPos, Vec3 endPos, Ref<SceneObject> go);
  static Ref<SceneObject> CreateRender(Ref<Node> parent, Vec3 startPos, Vec3 endPos, float delayTime,
                                       float showTime, const TrailConfig& config, Ref<SceneObject> go);

  void RunTo(Vec3 startPos, Vec3 endPos, float delayTime, float showTime, const TrailConfig& config);
  /// `ratio` may also lie outside the range from 0 to 1.
  static Vec3 interpolatePoint(Vec3 startPos, Vec3 endPos, float ratio) {
    return startPos + (endPos - startPos) * ratio;
  }

  void OnBegin() override { lastPos = curPos = {0, 0, 0}; }
  void OnFrame() override;

  HAS_MEMBERS(Trail)

 private:
  Routine Travel(Vec3 startPos, Vec3 endPos, Vec3 bend, float delayTime, float showTime);

  Ref<Node> trail;
  Vec3 lastPos{0, 0, 0};
  Vec3 curPos{0, 0, 0};
};

}  // namespace tansy
