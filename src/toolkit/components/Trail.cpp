/*
 * Starts a routine that waits for the delay and then sets the object's local position frame by
 * frame, while a delayed destruction is timed for the end of the same span. Separately, the frame
 * handler turns the `trail` node by comparing its local position with the one it had a frame
 * earlier.
 */
#include "toolkit/components/Trail.h"

#include <cmath>
#include <numbers>

#include "base/Numbers.h"
#include "engine/core/Clock.h"

namespace tansy {

COMPONENT(Trail)
MEMBERS_OF(Trail, trail)

Ref<SceneObject> Trail::CreateRender(Ref<Node> parent, Vec3 startPos, Vec3 endPos, Ref<SceneObject> go) {
  return CreateRender(parent, startPos, endPos, 0, 0.6f, PlainPath, go);
}

Ref<SceneObject> Trail::CreateRender(Ref<Node> parent, Vec3 startPos, Vec3 endPos, float delayTime,
                                     float showTime, const TrailConfig& config, Ref<SceneObject> go) {
  go->GetNode().SetParent(parent, Keep::Local);
  go->GetNode().SetLocalPosition(startPos);
  go->GetOrAdd<Trail>()->RunTo(startPos, endPos, delayTime, showTime, config);
  return go;
}

void Trail::RunTo(Vec3 startPos, Vec3 endPos, float delayTime, float showTime,
                  const TrailConfig& /*config*/) {
  Start(Travel(startPos, endPos, {0, 1, 0}, delayTime, showTime));
  Object().Destroy(delayTime + showTime);
}

Routine Trail::Travel(Vec3 startPos, Vec3 endPos, Vec3 bend, float delayTime, float showTime) {
  co_await Seconds(delayTime);
  const double start = Clock::Time();
  while (Clock::Time() < start + showTime) {
    const float share = ToShare(static_cast<float>(Clock::Time() - start) / showTime);
    // The sine is 0 at both ends and 1 halfway, so the path starts and ends on the straight line:
    // from (0, 0, 0) to (10, 0, 0), a share of 0.5 gives (5, 1, 0).
    GetNode().SetLocalPosition(interpolatePoint(startPos, endPos, share) +
                               bend * std::sin(share * std::numbers::pi_v<float>));
    co_await NextFrame();
  }
}

void Trail::OnFrame() {
  if (!trail) return;
  curPos = trail->LocalPosition();
  const Vec3 way = curPos - lastPos;
  // A way of (1, 1, 0) gives 45 degrees. A node at rest has no direction, so it keeps its last
  // angle.
  if (!Near(curPos, lastPos)) trail->SetLocalEuler({0, 0, glm::degrees(std::atan2(way.y, way.x))});
  lastPos = curPos;
}

}  // namespace tansy
