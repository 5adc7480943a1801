#include "game/story/bubbles/NoticeBubble.h"

#include "base/Utf.h"
#include "game/widgets/effects/UIElementEffectActions.h"

namespace tansy {

COMPONENT(NoticeBubble)
DERIVED_MEMBERS_OF(NoticeBubble, BubbleBase, _text, inOutCurve, ShowCurve, HideCurve, _readSpeed)

void NoticeBubble::ShowAnim() {
  content->GetNode().SetLocalScale(1);
  inOutCurve->name = ShowCurve;
  inOutCurve->StartAction(content->GetNode(), {});
}

void NoticeBubble::HideAnim() {
  inOutCurve->name = HideCurve;
  const float seconds =
      inOutCurve->StartAction(content->GetNode(), {this, [this] { BubbleBase::HideAnim(); }});
  if (seconds <= 0) BubbleBase::HideAnim();
}

float NoticeBubble::ReadTime() const {
  return static_cast<float>(Utf16Length(_text->GetText())) / _readSpeed;
}

}  // namespace tansy
