#pragma once

#include <string>

#include "engine/ui/Text.h"
#include "game/story/bubbles/Bubble.h"

namespace tansy {

class UIElementEffectCurveTemplateAction;

/// A bubble over a character's head with a text that the caller sets. Unused by this game.
class NoticeBubble : public Bubble<NoticeBubble> {
 public:
  void ShowAnim() override;
  void HideAnim() override;
  /// Returns how many seconds it takes to read the text.
  float ReadTime() const;

  HAS_MEMBERS(NoticeBubble)

 private:
  Ref<Text> _text;
  Ref<UIElementEffectCurveTemplateAction> inOutCurve;
  std::string ShowCurve = "Dialog_in";
  std::string HideCurve = "Dialog_out";
  /// Letters that the player reads per second.
  float _readSpeed = 3;
};

}  // namespace tansy
