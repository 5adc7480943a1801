#pragma once

#include <functional>

#include "engine/core/Component.h"

namespace tansy {

/// Makes an invisible overlay block all touches except those in one rectangle. A tutorial uses this
/// component, so that the player can only reach one control.
class UI_RayIgnore : public Component {
 public:
  /// The rectangle in which touches pass through, including its edges. In pixels of the screen.
  float left = 0, right = 0, top = 0, bottom = 0;
  /// Whether touches pass through the rectangle. If false, the overlay blocks all touches.
  bool enable = false;

  /// Sets the rectangle in which touches pass through, sets `enable` to true, then calls `cb`. This happens
  /// after `dt` seconds of real time, or immediately if `dt` is 0 or less. A later call doesn't cancel an
  /// earlier one that is still waiting.
  void SetNotIgnoreScreenZone(float l, float r, float t, float b, float dt = 0,
                              std::function<void()> cb = nullptr);
  void SetEnable(bool e) { enable = e; }

  bool IsTouchPointValid(Vec2 point, const Camera& camera) override;

  HAS_MEMBERS(UI_RayIgnore)

 private:
  Routine SetNotIgnoreScreenZoneDelay(float l, float r, float t, float b, float dt, std::function<void()> cb);
};

}  // namespace tansy
