#pragma once

#include <functional>

#include "engine/core/Component.h"

namespace tansy {

/// Opens one rectangle of a layer that otherwise catches every touch, so that a guided player
/// can reach just the one control.
class UI_RayIgnore : public Component {
 public:
  /// In pixels of the screen, all bounds included.
  float left = 0, right = 0, top = 0, bottom = 0;
  /// Off: the layer catches everything.
  bool enable = false;

  /// After `dt` seconds of real time, or at once for 0 and less. Until then all stays as it
  /// was; later calls do not take back earlier ones.
  void SetNotIgnoreScreenZone(float l, float r, float t, float b, float dt = 0,
                              std::function<void()> cb = nullptr);
  void SetEnable(bool e) { enable = e; }

  bool IsTouchPointValid(Vec2 point, const Camera& camera) override;

  HAS_MEMBERS(UI_RayIgnore)

 private:
  Routine SetNotIgnoreScreenZoneDelay(float l, float r, float t, float b, float dt, std::function<void()> cb);
};

}  // namespace tansy
