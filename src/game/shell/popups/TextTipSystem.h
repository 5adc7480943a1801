#pragma once

#include <string>
#include <vector>

#include "game/shell/popups/UI_TextTip.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// Shows short floating texts, such as the reason why a merge is not possible. Finished tips are reused.
class TextTipSystem : public Singleton<TextTipSystem> {
 public:
  /// Shows a text at a world position. Does nothing if the same text is still visible there.
  void ShowTip(Vec3 position, const std::string& text, TextTipColorType color = TextTipColorType::Green,
               UI_TextTip::OUTLINE_TYPE outline = UI_TextTip::OUTLINE_TYPE::NONE);
  /// Stores a tip for reuse. Called when its animation is over.
  void CycleTip(Ref<UI_TextTip> tip);

 private:
  /// Finished tips. The last entry is reused first.
  std::vector<Ref<UI_TextTip>> textTipStack;
  Ref<UI_TextTip> newest_;
  /// The position from which `newest_` has floated up.
  Vec3 newestPosition_{0};
};

}  // namespace tansy
