/*
 * Moves the dot's pivot to its foot, then loops a squash and a jump while the object is active.
 * The resting position is stored on creation and read on activation, so a call of
 * `RefreshPosition` affects the jump only from the next activation.
 */
#include "game/shell/panels/RedPointAnimation.h"

#include "engine/tween/Sequence.h"

namespace tansy {

COMPONENT(RedPointAnimation)

void RedPointAnimation::OnCreate() {
  Object().MakeRect();
  const Ref<Rect> dot = GetRect();
  constexpr Vec2 foot(0.5f, 0);
  // Makes up for the new pivot, so that the dot doesn't move. With a height of 20 and a centred
  // pivot, y changes by 20 * (0 - 0.5) = -10.
  const Vec2 place = dot->AnchoredPos() + dot->Size() * (foot - dot->Pivot());
  dot->SetPivot(foot);
  dot->SetAnchoredPos(place);
  RefreshPosition();
}

void RedPointAnimation::RefreshPosition() { originPosition = GetRect()->AnchoredPos(); }

void RedPointAnimation::OnActivate() {
  position = originPosition;
  animPosition = originPosition + Vec2(0, 4);
  GetNode().SetLocalScale(1);
  PlayAnimation();
}

void RedPointAnimation::PlayAnimation() {
  const Ref<Rect> dot = GetRect();
  // A round takes 1.9 seconds: the last tween ends at 1.4 + 0.2 = 1.6, and the pause adds 0.3.
  anim = Sequence()
             .Insert(0, Tween::ScaleY(dot, 0.8f, 0.3f).Ease(Ease::OutQuad))
             .Insert(0.5f, Tween::ScaleY(dot, 1, 0.2f).Ease(Ease::OutQuad))
             .Insert(0.7f, Tween::AnchoredPos(dot, animPosition, 0.3f).Ease(Ease::Linear))
             .Insert(0.7f, Tween::ScaleX(dot, 1, 0.1f).Ease(Ease::Linear))
             .Insert(1.1f, Tween::ScaleX(dot, 0.9f, 0.1f).Ease(Ease::Linear))
             .Insert(1.2f, Tween::ScaleX(dot, 0.8f, 0.1f).Ease(Ease::Linear))
             .Insert(1.3f, Tween::ScaleX(dot, 0.9f, 0.1f).Ease(Ease::Linear))
             .Insert(1.4f, Tween::ScaleX(dot, 1, 0.1f).Ease(Ease::Linear))
             .Insert(1.4f, Tween::AnchoredPos(dot, position, 0.2f).Ease(Ease::Linear))
             .AppendPause(0.3f)
             .Loops(-1);
}

void RedPointAnimation::KillAnimation() {
  anim.Stop();
  anim = {};
}

}  // namespace tansy
