/*
 * Parks the cover one cover height up, slides it to height 0 and back on request, and parks it
 * again whenever the screen is resized.
 */
#include "game/shell/panels/UIPanel_TransitionAnimation.h"

#include "engine/core/Screen.h"
#include "engine/tween/Tween.h"

namespace tansy {

COMPONENT(UIPanel_TransitionAnimation)
DERIVED_MEMBERS_OF(UIPanel_TransitionAnimation, UIPanelBase, transitionAnimation)

void UIPanel_TransitionAnimation::OnBegin() {
  Screen::Resized().Add(this, &UIPanel_TransitionAnimation::WaitAbove);
  WaitAbove();
}

void UIPanel_TransitionAnimation::WaitAbove() {
  transitionAnimation->SetAnchoredPos({0, transitionAnimation->Size().y});
}

void UIPanel_TransitionAnimation::OnInitUI() {
  UIPanelBase::OnInitUI();
  IsAlwaysInHierarchy = true;
}

Routine UIPanel_TransitionAnimation::TransitionAnimationDown() {
  co_await NextFrame();
  Tween::LocalY(transitionAnimation, 0, 0.3f).Ease(Ease::InQuad);
  // The tween runs on its own, so this wait of the same length makes the routine end only when the
  // slide is over.
  co_await Seconds(0.3f);
}

Routine UIPanel_TransitionAnimation::TransitionAnimationUp() {
  if (!needTweenUp) co_return;
  co_await NextFrame();
  co_await Seconds(0.2f);
  Tween::LocalY(transitionAnimation, transitionAnimation->Size().y, 0.3f).Ease(Ease::InQuad);
}

}  // namespace tansy
