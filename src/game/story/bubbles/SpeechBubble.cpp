/*
 * Shows a character's words in a bubble sized to them, with a tail that points at the speaker.
 * `Speak` looks up the text, and `ShowAnim` puts it on the screen, at once or after the delay.
 * `_textStr` also decides whether the bubble may leave: `HideAnim` does nothing until `Stop` has
 * cleared it.
 */
#include "game/story/bubbles/SpeechBubble.h"

#include <algorithm>
#include <cmath>

#include "base/Utf.h"
#include "engine/assets/Texts.h"
#include "game/widgets/effects/UIElementEffectActions.h"

namespace tansy {

COMPONENT(SpeechBubbleArrow)
COMPONENT(SpeechBubble)
DERIVED_MEMBERS_OF(SpeechBubble, BubbleBase, Arrow, _text, inOutCurve, ShowCurve, HideCurve, _readSpeed)

namespace {

constexpr float WidestLine = 600;
constexpr float AroundText = 35;

}  // namespace

void SpeechBubbleArrow::UpdateViews(Vec2 direction) {
  // `lastDirection` changes only when the tail is updated, so slow movement adds up until it
  // reaches 1 unit.
  if (std::abs(direction.x - lastDirection.x) < 1 && std::abs(direction.y - lastDirection.y) < 1) return;
  lastDirection = direction;
  const Vec2 size = _backgroundImage->Size();
  const float speaker = direction.x + size.x / 2;
  // With a width of 200 and an `_offset.x` of 30, a `direction.x` of 90 puts the speaker at 190.
  // The limit is 170, so the two differ and the tail is hidden.
  const float x = std::max(_offset.x, std::min(speaker, size.x - _offset.x));
  Object().SetActive(x == speaker);
  const bool isBelow = direction.y <= 0;
  GetRect()->SetAnchoredPos(_backgroundImage->AnchoredPos() +
                            Vec2(x, isBelow ? _offset.y : size.y - _offset.y));
  GetNode().SetLocalScale({direction.x > 0 ? -1.0f : 1.0f, isBelow ? 1.0f : -1.0f, 1});
}

void SpeechBubble::OnCreate() {
  Bubble::OnCreate();
  Texts::Changed().Add(this, &SpeechBubble::FitToWords);
}

void SpeechBubble::Speak(float delayTime, const std::string& languageKey, bool autoStop, bool usePadding) {
  _textStr = Texts::Find(languageKey).value_or("");
  _usePadding = usePadding;
  if (!_textStr.empty()) {
    SetActive(true);
    _autoStop = autoStop;
    // Must follow `SetActive`, which resets the delay.
    _delayTime = delayTime;
    if (delayTime <= 0) ShowAnim();
  }
  OnFrame();
}

float SpeechBubble::ReadTime() const { return static_cast<float>(Utf16Length(_textStr.Text())) / _readSpeed; }

std::queue<std::string> SpeechBubble::Split(const std::string& text) {
  std::queue<std::string> parts;
  for (std::string& part : tansy::Split(text, "</n>"))
    if (!part.empty()) parts.push(std::move(part));
  return parts;
}

void SpeechBubble::ShowAnim() {
  if (_textStr.empty()) {
    // `Stop` can clear the text during the delay. The bubble is then removed without an exit
    // animation, as it never entered.
    if (_autoStop) BubbleBase::HideAnim();
    return;
  }
  _text->SetText(_textStr);
  _showTime = ReadTime();
  FitToWords();
  ComeBy(*inOutCurve, ShowCurve);
}

void SpeechBubble::FitToWords() {
  // The height depends on the width, since the text wraps.
  _text->GetRect()->SetSize(Axis::Horizontal, std::min(WidestLine, _text->PreferredWidth()));
  _text->GetRect()->SetSize(Axis::Vertical, _text->PreferredHeight());
  const Vec2 words = _text->GetRect()->Size();
  _backgroundImageRectTransform->SetSize(words + AroundText);
  _text->SetAlignment(_text->LineCount() > 1 ? HorizontalAlign::Left : HorizontalAlign::Center);
}

void SpeechBubble::HideAnim() {
  if (_textStr.empty() && _autoStop) GoBy(*inOutCurve, HideCurve);
}

void SpeechBubble::Stop() {
  _textStr = {};
  // `HideAnim` needs both the empty text and this flag, so they are set before the call.
  _autoStop = true;
  HideAnim();
}

void SpeechBubble::UpdateViews() {
  BubbleBase::UpdateViews();
  if (Arrow) Arrow->UpdateViews(DirectionToTarget());
}

}  // namespace tansy
