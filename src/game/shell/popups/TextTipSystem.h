#pragma once

#include <string>
#include <vector>

#include "base/RunState.h"
#include "game/shell/popups/UI_TextTip.h"

namespace tansy {

/// Shows short floating texts, such as why a merge is not possible, and keeps finished
/// ones for the next.
class TextTipSystem {
 public:
  static TextTipSystem& Instance() { return *instance_; }

  /// The position is one of the world.
  void ShowTip(Vec3 position, const std::string& text, TextTipColorType color = TextTipColorType::Green,
               UI_TextTip::OUTLINE_TYPE outline = UI_TextTip::OUTLINE_TYPE::NONE);
  /// Takes back a tip whose animation is over.
  void CycleTip(Ref<UI_TextTip> tip);

 private:
  /// The one that came last is used first.
  std::vector<Ref<UI_TextTip>> textTipStack;

  static inline RunState<TextTipSystem> instance_;
};

}  // namespace tansy
