#pragma once

#include <string>

#include "engine/ui/Text.h"

namespace tansy {

/// Reduces the font size of texts that are too long. For new texts, set `bestFit` instead.
/// Unused by this game.
class TextUtil {
 public:
  /// Sets the text, and its font size unless `defaultFontSize` is 0. If the text is then too large for its
  /// rectangle, reduces the font size. `checkH` compares the heights and `checkW` the widths; with both, only
  /// the areas are compared.
  static void SetContentWithAdjustFont(Ref<Text> text, const std::string& content, bool checkH, bool checkW,
                                       int defaultFontSize);
};

}  // namespace tansy
