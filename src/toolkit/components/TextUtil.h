#pragma once

#include <string>

#include "engine/ui/Text.h"

namespace tansy {

/// Nothing in this game calls it: a text with `bestFit` shrinks by itself.
class TextUtil {
 public:
  /// Sets the text, at this font size unless that is 0. Where the text then wants more
  /// room than its rectangle has, in the directions that are checked, the letters shrink.
  static void SetContentWithAdjustFont(Ref<Text> text, const std::string& content, bool checkH, bool checkW,
                                       int defaultFontSize);
};

}  // namespace tansy
