#pragma once

#include "base/Delegate.h"
#include "base/Vectors.h"
#include "engine/core/Component.h"

namespace tansy {

/// Tells a tutorial that the player tapped something that is no button. Once for each step:
/// the next tap counts after `ReUseEvent`.
class UI_TutorClick : public Component {
 public:
  Multicast<> OnClick;
  bool mEventUsed = false;
  void ReUseEvent() { mEventUsed = false; }

  void OnPress(PointerEvent& event) override;
  /// A finger that moved 10 pixels or more meant something else.
  void OnTap(PointerEvent& event) override;

 private:
  Vec2 PointDownPos_{0, 0};
};

}  // namespace tansy
