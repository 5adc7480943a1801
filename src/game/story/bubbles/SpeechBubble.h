#pragma once

#include <queue>
#include <string>

#include "engine/ui/Text.h"
#include "game/story/bubbles/Bubble.h"

namespace tansy {

class UIElementEffectCurveTemplateAction;

/// The tail of a speech bubble, on its upper or lower edge. It moves along the edge to be above or below the
/// speaker. It is hidden while the speaker stands farther to the side than the tail can move.
class SpeechBubbleArrow : public Component {
 public:
  /// Moves the tail. `direction` is the vector from the middle of the bubble to the speaker.
  void UpdateViews(Vec2 direction);

  MEMBERS(SpeechBubbleArrow, _backgroundImage, _offset)

 private:
  Ref<Rect> _backgroundImage;
  /// x: minimum distance of the tail from the left and right end of the bubble; less than half the width of
  /// the shortest bubble, which would otherwise have no tail. y: distance of the tail from the bubble's upper
  /// or lower edge.
  Vec2 _offset{0, 0};
  Vec2 lastDirection{0, 0};
};

/// A bubble with the words of a character on the map. It stays until `Stop` is called.
class SpeechBubble : public Bubble<SpeechBubble> {
 public:
  /// Shows the text with the key `languageKey`, in the player's language, after `delayTime` seconds. Shows
  /// nothing if there is no such text. The bubble stays until `Stop` is called, even if `autoStop` is true.
  /// If `usePadding` is true, the whole bubble is kept inside the screen.
  void Speak(float delayTime, const std::string& languageKey, bool autoStop, bool usePadding);
  void Stop() override;
  /// Returns how many seconds it takes to read the text.
  float ReadTime() const;
  /// Splits a text at the marks "</n>" and leaves out empty parts.
  static std::queue<std::string> Split(const std::string& text);

  void OnCreate() override;

  HAS_MEMBERS(SpeechBubble)

 protected:
  void UpdateViews() override;
  void ShowAnim() override;
  void HideAnim() override;

 private:
  /// Sizes the bubble to its text. Called again when the language changes.
  void FitToWords();

  Ref<SpeechBubbleArrow> Arrow;
  Ref<Text> _text;
  Ref<UIElementEffectCurveTemplateAction> inOutCurve;
  std::string ShowCurve = "Dialog_in";
  std::string HideCurve = "Dialog_out";
  /// Letters that the player reads per second.
  float _readSpeed = 3;
  Wording _textStr;
  bool _autoStop = false;
};

}  // namespace tansy
