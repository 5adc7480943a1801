#pragma once

#include <string>

#include "engine/ui/Text.h"

namespace tansy {

/// Shrinks texts to fit. New texts use `bestFit` instead. Unused by this game.
class TextUtil {
 public:
  /// Sets the text, and its font size unless that is 0. If the text then needs more
  /// room than its rectangle has, in the directions that are checked, the font shrinks.
  static void SetContentWithAdjustFont(Ref<Text> text, const std::string& content, bool checkH, bool checkW,
                                       int defaultFontSize);
};

}  // namespace tansy
