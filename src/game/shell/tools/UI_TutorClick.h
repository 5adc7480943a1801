#pragma once

#include "base/Delegate.h"
#include "base/Vectors.h"
#include "engine/core/Component.h"

namespace tansy {

/// Reports a tap on an object without a button to a tutorial. After a tap, the next is only reported once
/// `ReUseEvent` was called.
class UI_TutorClick : public Component {
 public:
  Multicast<> OnClick;
  bool mEventUsed = false;
  void ReUseEvent() { mEventUsed = false; }

  void OnPress(PointerEvent& event) override;
  /// Ignores the tap if the finger has moved 10 pixels or more.
  void OnTap(PointerEvent& event) override;

 private:
  Vec2 PointDownPos_{0, 0};
};

}  // namespace tansy
