#pragma once

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// A cover that can come down over the whole screen while it changes. A part of the core
/// interface; it waits above the screen.
class UIPanel_TransitionAnimation : public UIPanelBase {
 public:
  Ref<Rect> transitionAnimation;
  /// Off while the board still needs the cover.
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
