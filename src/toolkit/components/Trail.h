#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// Limits for the curvature of a path. `Trail` ignores them. Unused by this game.
struct TrailConfig {
  int MinAngle;
  int MaxAngle;
  float MinDistRatio;
  float MaxDistRatio;
};

/// Moves its object along a curved path, and then destroys the object. If the node `trail` is set, it is
/// always turned in the direction in which it moves. Unused by this game.
class Trail : public Component {
 public:
  static constexpr TrailConfig PlainPath{0, 0, 0, 0};

  /// Makes `go` a child of `parent`, moves it from `startPos` to `endPos`, and returns it. The movement
  /// starts after `delayTime` seconds and takes `showTime` seconds. Without these parameters, it starts at
  /// once and takes 0.6 seconds.
  static Ref<SceneObject> CreateRender(Ref<Node> parent, Vec3 startPos, Vec3 endPos, Ref<SceneObject> go);
  static Ref<SceneObject> CreateRender(Ref<Node> parent, Vec3 startPos, Vec3 endPos, float delayTime,
                                       float showTime, const TrailConfig& config, Ref<SceneObject> go);

  void RunTo(Vec3 startPos, Vec3 endPos, float delayTime, float showTime, const TrailConfig& config);
  /// Returns the point at `ratio` between the start (0) and the end (1), or beyond them for other values.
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
