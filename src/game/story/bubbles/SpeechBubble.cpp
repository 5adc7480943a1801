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
/// Maximum angle, in degrees, by which the tail leans towards a speaker who stands beside the bubble.
constexpr float MostLean = 20;

}  // namespace

void SpeechBubbleArrow::UpdateViews(Vec2 direction) {
  if (std::abs(direction.x - lastDirection.x) < 1 && std::abs(direction.y - lastDirection.y) < 1) return;
  lastDirection = direction;
  const Vec2 size = _backgroundImage->Size();
  // A bubble with one short word may be too narrow for the minimum distance of the tail from both ends. If
  // so, the tail is in the middle.
  const float nearest = std::min(_offset.x, size.x / 2);
  const float speaker = direction.x + size.x / 2;
  const float x = std::clamp(speaker, nearest, size.x - nearest);
  const bool isBelow = direction.y <= 0;
  GetRect()->SetAnchoredPos(_backgroundImage->AnchoredPos() +
                            Vec2(x, isBelow ? _offset.y : size.y - _offset.y));
  GetNode().SetLocalScale({direction.x > 0 ? -1.0f : 1.0f, isBelow ? 1.0f : -1.0f, 1});
  const float lean = std::clamp(speaker - x, -MostLean, MostLean);
  GetNode().SetLocalEuler({0, 0, isBelow ? lean : -lean});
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
    if (_autoStop) BubbleBase::HideAnim();
    return;
  }
  _text->SetText(_textStr);
  _showTime = ReadTime();
  FitToWords();
  ComeBy(*inOutCurve, ShowCurve);
}

void SpeechBubble::FitToWords() {
  const auto heightWithin = [this](float width) {
    _text->GetRect()->SetSize(Axis::Horizontal, width);
    return _text->PreferredHeight();
  };
  constexpr float step = 10;
  const float length = _text->PreferredWidth();
  Vec2 words(std::min(WidestLine, length), 0);
  words.y = heightWithin(words.x);
  // Reduce the width of the text as long as this adds no line, so that all lines become about equally long.
  while (length > WidestLine && heightWithin(words.x - step) <= words.y) words.x -= step;
  _text->GetRect()->SetSize(words);
  _backgroundImageRectTransform->SetSize(words + AroundText);
  _text->SetAlignment(_text->LineCount() > 1 ? HorizontalAlign::Left : HorizontalAlign::Center);
}

void SpeechBubble::HideAnim() {
  if (_textStr.empty() && _autoStop) GoBy(*inOutCurve, HideCurve);
}

void SpeechBubble::Stop() {
  _textStr = {};
  _autoStop = true;
  HideAnim();
}

void SpeechBubble::UpdateViews() {
  BubbleBase::UpdateViews();
  if (Arrow) Arrow->UpdateViews(DirectionToTarget());
}

}  // namespace tansy
