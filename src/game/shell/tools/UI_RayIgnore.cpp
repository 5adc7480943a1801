/*
 * Decides for each touch whether the overlay takes it or lets it through. A delayed change of the
 * rectangle waits in a coroutine and then goes through the same setter as an immediate one.
 */
#include "game/shell/tools/UI_RayIgnore.h"

#include "engine/core/SceneObject.h"

namespace tansy {

COMPONENT(UI_RayIgnore)
MEMBERS_OF(UI_RayIgnore, left, right, top, bottom, enable)

void UI_RayIgnore::SetNotIgnoreScreenZone(float l, float r, float t, float b, float dt,
                                          std::function<void()> cb) {
  if (dt > 0) {
    Start(SetNotIgnoreScreenZoneDelay(l, r, t, b, dt, std::move(cb)));
    return;
  }
  enable = true;
  left = l;
  right = r;
  top = t;
  bottom = b;
  if (cb) cb();
}

Routine UI_RayIgnore::SetNotIgnoreScreenZoneDelay(float l, float r, float t, float b, float dt,
                                                  std::function<void()> cb) {
  co_await RealSeconds(dt);
  // A delay of 0 applies the values now instead of starting another wait.
  SetNotIgnoreScreenZone(l, r, t, b, 0, std::move(cb));
}

bool UI_RayIgnore::IsTouchPointValid(Vec2 point, const Camera& /*camera*/) {
  // `bottom` has to be the smaller y value; otherwise no point lies inside.
  return !(enable && point.x >= left && point.x <= right && point.y >= bottom && point.y <= top);
}

}  // namespace tansy
