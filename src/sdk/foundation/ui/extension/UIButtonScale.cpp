#include "sdk/foundation/ui/extension/UIButtonScale.h"

#include <algorithm>

#include "engine/core/SceneObject.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Image.h"

namespace tansy::Osprey::UIExtension {

COMPONENT(UIButtonScale)
MEMBERS_OF(UIButtonScale, tweenTarget, _manualTag, saveScale, needBreath, needRaycastPadding)

namespace {

constexpr float PressSeconds = 0.06f;
constexpr float PressedShare = 0.9f;
constexpr float BreathDelay = 1;

struct BreathStep {
  float share;
  float seconds;
};
constexpr BreathStep Breath[] = {{0.94f, 0.35f}, {1.1f, 0.55f}, {0.98f, 0.35f}, {1, 0.35f}};

/// If both sides of a button are shorter than this length, the button counts as small.
constexpr float SmallSide = 100;
/// How far the touch area of a small button extends on each side, as a fraction of the button's size.
constexpr float SmallMargin = 0.25f;
/// How far the touch area of a button that isn't small extends on each side, as a fraction of the button's
/// size.
constexpr float Margin = 0.12f;

}  // namespace

void UIButtonScale::OnCreate() {
  if (!tweenTarget) tweenTarget = GetNode();
  if (!_manualTag) saveScale = tweenTarget->LocalScale();
  if (needRaycastPadding) WidenHitArea();
}

void UIButtonScale::WidenHitArea() {
  const Ref<Image> image = Get<Image>();
  const Ref<Rect> rect = tweenTarget->Object().GetRect();
  if (!image || !rect) return;
  const Vec2 size = rect->Size();
  const Vec2 margin = size * (std::max(size.x, size.y) < SmallSide ? SmallMargin : Margin);
  image->SetHitMargins({-margin.x, -margin.y, -margin.x, -margin.y});
}

void UIButtonScale::OnPress(PointerEvent&) {
  KillAnimation();
  ScaleTarget(PressedShare);
}

void UIButtonScale::OnRelease(PointerEvent&) { ScaleTarget(1); }

void UIButtonScale::ScaleTarget(float share) {
  if (!tweenTarget) return;
  Tween::StopAll(tweenTarget);
  Tween::Scale(tweenTarget, saveScale * share, PressSeconds);
}

void UIButtonScale::OnDeactivate() {
  KillAnimation();
  if (tweenTarget) {
    Tween::StopAll(tweenTarget);
    tweenTarget->SetLocalScale(saveScale);
  }
  // The pulse scales this component's own node. That may be a different node than `tweenTarget`, so its scale
  // is restored separately.
  if (needBreath) GetNode().SetLocalScale(saveScale);
}

void UIButtonScale::TryShowBreathTween() {
  if (!needBreath || anim) return;
  const Sequence breath;
  for (const auto& [share, seconds] : Breath)
    breath.Append(Tween::Scale(GetNode(), saveScale * share, seconds).Ease(Ease::InOutSine));
  anim = breath.Delay(BreathDelay).Loops(-1);
}

void UIButtonScale::KillAnimation() {
  if (!needBreath || !anim) return;
  anim.Stop();
  anim = {};
}

}  // namespace tansy::Osprey::UIExtension
