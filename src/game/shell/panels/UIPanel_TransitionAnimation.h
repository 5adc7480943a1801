#pragma once

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// A cover that slides down over the whole screen and hides it while its content changes. Part of the
/// template `GameCoreUI`. While the cover isn't used, it stays above the upper edge of the screen.
/// Unused by this game.
class UIPanel_TransitionAnimation : public UIPanelBase {
 public:
  Ref<Rect> transitionAnimation;
  /// Whether the cover may slide up again. False while the board still needs the cover.
  static inline bool needTweenUp = true;

  Routine TransitionAnimationDown();
  Routine TransitionAnimationUp();

  void OnCreate() override { needTweenUp = true; }
  void OnBegin() override;
  void OnInitUI() override;

  HAS_MEMBERS(UIPanel_TransitionAnimation)

 private:
  void WaitAbove();
};

}  // namespace tansy
