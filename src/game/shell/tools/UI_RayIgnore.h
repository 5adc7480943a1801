#pragma once

#include <functional>

#include "engine/core/Component.h"

namespace tansy {

/// Blocks all touches on a layer, except in one rectangle. During a tutorial, the player can therefore only
/// reach one control.
class UI_RayIgnore : public Component {
 public:
  /// The rectangle in pixels of the screen, including its edges.
  float left = 0, right = 0, top = 0, bottom = 0;
  /// If false, the layer blocks all touches.
  bool enable = false;

  /// Sets the rectangle after `dt` seconds of real time, or immediately if `dt` is 0 or less. Until then,
  /// nothing changes. Later calls don't cancel earlier ones.
  void SetNotIgnoreScreenZone(float l, float r, float t, float b, float dt = 0,
                              std::function<void()> cb = nullptr);
  void SetEnable(bool e) { enable = e; }

  bool IsTouchPointValid(Vec2 point, const Camera& camera) override;

  HAS_MEMBERS(UI_RayIgnore)

 private:
  Routine SetNotIgnoreScreenZoneDelay(float l, float r, float t, float b, float dt, std::function<void()> cb);
};

}  // namespace tansy
