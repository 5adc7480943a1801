#pragma once

#include <string>

#include "engine/ui/Text.h"
#include "game/story/bubbles/Bubble.h"

namespace tansy {

class UIElementEffectCurveTemplateAction;

/// A note over somebody's head, in plain words that whoever shows it writes into it.
class NoticeBubble : public Bubble<NoticeBubble> {
 public:
  void ShowAnim() override;
  void HideAnim() override;
  /// In seconds.
  float ReadTime() const;

  HAS_MEMBERS(NoticeBubble)

 private:
  Ref<Text> _text;
  Ref<UIElementEffectCurveTemplateAction> inOutCurve;
  std::string ShowCurve = "Dialog_in";
  std::string HideCurve = "Dialog_out";
  float _readSpeed = 3;
};

}  // namespace tansy
