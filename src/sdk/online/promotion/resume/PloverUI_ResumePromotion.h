#pragma once

#include "engine/core/ReferenceFields.h"

namespace tansy {

class BottomScroll;
class Button;
class CanvasGroup;

/// A popup that shows the publisher's other apps to a returning player: a sheet that moves in from below,
/// with a slide for each app. Created by `CrossPromotionSystem`; destroys itself when it is closed.
/// Unused by this game.
class PloverUI_ResumePromotion : public Component {
 public:
  /// The height of the sheet's centre above the lower edge of the screen while the sheet is open. While the
  /// sheet is closed, its centre is the same distance below the edge.
  static constexpr float TARGET_ANCHORPOS_Y = 400;

  Ref<Rect> _tweenRectTran;
  Ref<CanvasGroup> _canvasGroup;
  Ref<Button> btn_Bg, btn_close;
  Ref<BottomScroll> bottomScroller;

  void OnActivate() override;

  HAS_MEMBERS(PloverUI_ResumePromotion)

 private:
  void PlayEnterAnimation();
  void Close();
};

}  // namespace tansy
