/*
 * Enters and leaves with two named curves, and derives a reading time from the text's length.
 */
#include "game/story/bubbles/NoticeBubble.h"

#include "base/Utf.h"
#include "game/widgets/effects/UIElementEffectActions.h"

namespace tansy {

COMPONENT(NoticeBubble)
DERIVED_MEMBERS_OF(NoticeBubble, BubbleBase, _text, inOutCurve, ShowCurve, HideCurve, _readSpeed)

void NoticeBubble::ShowAnim() { ComeBy(*inOutCurve, ShowCurve); }

void NoticeBubble::HideAnim() { GoBy(*inOutCurve, HideCurve); }

float NoticeBubble::ReadTime() const {
  // 12 UTF-16 units at speed 3 take 4 seconds.
  return static_cast<float>(Utf16Length(_text->GetText())) / _readSpeed;
}

}  // namespace tansy
