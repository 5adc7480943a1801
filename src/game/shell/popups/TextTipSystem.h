#pragma once

#include <string>
#include <vector>

#include "game/shell/popups/UI_TextTip.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// Shows short floating texts, such as why a merge is not possible, and keeps finished
/// ones for the next.
class TextTipSystem : public Singleton<TextTipSystem> {
 public:
  /// At a position of the world.
  void ShowTip(Vec3 position, const std::string& text, TextTipColorType color = TextTipColorType::Green,
               UI_TextTip::OUTLINE_TYPE outline = UI_TextTip::OUTLINE_TYPE::NONE);
  /// Takes back a tip whose animation is over.
  void CycleTip(Ref<UI_TextTip> tip);

 private:
  /// The one that came last is used first.
  std::vector<Ref<UI_TextTip>> textTipStack;
};

}  // namespace tansy
