#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// How far a path may bend. Today's paths all bend alike.
struct TrailConfig {
  int MinAngle;
  int MaxAngle;
  float MinDistRatio;
  float MaxDistRatio;
};

/// Carries its object along a bent path and then destroys it. A marker that leaves a
/// trail is turned to where it moves. Nothing in this game travels by it.
class Trail : public Component {
 public:
  static constexpr TrailConfig PlainPath{0, 0, 0, 0};

  /// Sends `go` off below `parent`, at once.
  static Ref<SceneObject> CreateRender(Ref<Node> parent, Vec3 startPos, Vec3 endPos, Ref<SceneObject> go);
  static Ref<SceneObject> CreateRender(Ref<Node> parent, Vec3 startPos, Vec3 endPos, float delayTime,
                                       float showTime, const TrailConfig& config, Ref<SceneObject> go);

  void RunTo(Vec3 startPos, Vec3 endPos, float delayTime, float showTime, const TrailConfig& config);
  /// Beyond the ends too.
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
