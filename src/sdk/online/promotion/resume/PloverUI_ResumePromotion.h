#pragma once

#include "engine/core/ReferenceFields.h"

namespace tansy {

class BottomScroll;
class Button;
class CanvasGroup;

/// Greets a player who comes back with the other apps of the house: a sheet that slides in from below, with
/// one slide for each. Made by the `CrossPromotionSystem` from its template; removes itself.
class PloverUI_ResumePromotion : public Component {
 public:
  /// How high the middle of the sheet comes; it hides as far below the screen.
  static constexpr float TARGET_ANCHORPOS_Y = 400;

  Ref<Rect> _tweenRectTran;
  Ref<CanvasGroup> _canvasGroup;
  Ref<Button> btn_Bg, btn_close;
  Ref<BottomScroll> bottomScroller;

  void OnActivate() override;

  HAS_MEMBERS(PloverUI_ResumePromotion)

 private:
  void Enter();
  void Close();
};

}  // namespace tansy
