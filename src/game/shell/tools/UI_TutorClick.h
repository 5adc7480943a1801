#pragma once

#include "base/Delegate.h"
#include "base/Vectors.h"
#include "engine/core/Component.h"

namespace tansy {

/// Tells a tutorial when the player taps an object that isn't a button. After a tap, further taps are ignored
/// until `ReUseEvent` is called.
class UI_TutorClick : public Component {
 public:
  Multicast<> OnClick;
  bool mEventUsed = false;
  void ReUseEvent() { mEventUsed = false; }

  void OnPress(PointerEvent& event) override;
  /// Ignores drags, also if the object can't be dragged.
  void OnTap(PointerEvent& event) override;

 private:
  Vec2 PointDownPos_{0, 0};
};

}  // namespace tansy
