/*
 * Sets a text and shrinks its font in proportion if the text exceeds its rectangle.
 */
#include "toolkit/components/TextUtil.h"

#include <cmath>

namespace tansy {

void TextUtil::SetContentWithAdjustFont(Ref<Text> text, const std::string& content, bool checkH, bool checkW,
                                        int defaultFontSize) {
  if (!text) return;
  if (defaultFontSize > 0) text->SetFontSize(static_cast<float>(defaultFontSize));
  text->SetText(content);
  const Vec2 size = text->GetRect()->Size();
  // A dimension that isn't checked counts as 1. If only widths count, 200 needed and 150 available
  // reduce size 20 to 15.
  const float needed = (checkH ? text->PreferredHeight() : 1) * (checkW ? text->PreferredWidth() : 1);
  const float available = (checkH ? size.y : 1) * (checkW ? size.x : 1);
  if (available < needed) text->SetFontSize(std::floor(available * text->FontSize() / needed));
}

}  // namespace tansy
