#pragma once

#include <string>
#include <vector>

#include "game/shell/popups/UI_TextTip.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// Shows short floating texts, such as why a merge is not possible. Finished tips are used again.
class TextTipSystem : public Singleton<TextTipSystem> {
 public:
  /// Shows a text at a world position.
  void ShowTip(Vec3 position, const std::string& text, TextTipColorType color = TextTipColorType::Green,
               UI_TextTip::OUTLINE_TYPE outline = UI_TextTip::OUTLINE_TYPE::NONE);
  /// Takes back a tip when its animation is over.
  void CycleTip(Ref<UI_TextTip> tip);

 private:
  /// Finished tips. The last one is used first.
  std::vector<Ref<UI_TextTip>> textTipStack;
};

}  // namespace tansy
