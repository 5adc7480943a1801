#pragma once

#include <queue>
#include <string>

#include "engine/ui/Text.h"
#include "game/story/bubbles/Bubble.h"

namespace tansy {

class UIElementEffectCurveTemplateAction;

/// The tail of a speech bubble: points at the speaker from the nearest edge. If the speaker stands beyond the
/// bubble's corners, it leans towards them.
class SpeechBubbleArrow : public Component {
 public:
  /// From the middle of the background to the speaker.
  void UpdateViews(Vec2 direction);

  MEMBERS(SpeechBubbleArrow, _backgroundImage, _offset)

 private:
  Ref<Rect> _backgroundImage;
  /// How near it comes to the corners.
  Vec2 _offset{0, 0};
  Vec2 lastDirection{0, 0};
};

/// What somebody on the map says. It stays until it is stopped.
class SpeechBubble : public Bubble<SpeechBubble> {
 public:
  /// A term without a text says nothing. With `usePadding` it keeps inside the screen.
  void Speak(float delayTime, const std::string& languageKey, bool autoStop, bool usePadding);
  void Stop() override;
  /// In seconds.
  float ReadTime() const;
  /// The pieces between the marks "</n>", without empty ones.
  static std::queue<std::string> Split(const std::string& text);

  void OnCreate() override;

  HAS_MEMBERS(SpeechBubble)

 protected:
  void UpdateViews() override;
  void ShowAnim() override;
  void HideAnim() override;

 private:
  /// In the language of this moment.
  void FitToWords();

  Ref<SpeechBubbleArrow> Arrow;
  Ref<Text> _text;
  Ref<UIElementEffectCurveTemplateAction> inOutCurve;
  std::string ShowCurve = "Dialog_in";
  std::string HideCurve = "Dialog_out";
  /// Letters in a second.
  float _readSpeed = 3;
  Wording _textStr;
  bool _autoStop = false;
};

}  // namespace tansy
