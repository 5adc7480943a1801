#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Vectors.h"

namespace tansy {

/// The formatting of a part of a text, as its tags set it.
struct TextMarks {
  bool bold = false;
  bool italic = false;
  bool underlined = false;
  bool struck = false;
  /// Whether a tag sets the colour. Otherwise the text's own colour is used.
  bool colored = false;
  Color color;
  float size = 0;
  /// Name of the sprite that is shown instead of the characters; empty for letters.
  std::string sprite;

  friend bool operator==(const TextMarks&, const TextMarks&) = default;
};

/// A text without its tags, divided into stretches of equal formatting.
struct RichText {
  struct Stretch {
    size_t end;
    TextMarks marks;
  };

  std::string text;
  /// The stretches in the order of the text, which they cover completely. `end` is the position after the
  /// last byte of a stretch.
  std::vector<Stretch> stretches;
};

/// The largest font size in interface units. Larger values are mistakes and are reduced to this.
inline constexpr float LargestTextSize = 2000;

/// The character that takes the place of a sprite in RichText::text.
inline constexpr std::string_view SpriteMark = "\xEF\xBF\xBC";

/// Cuts a text off after 2000 UTF-16 units, but never inside a character or tag. Used for downloaded texts,
/// such as mails, because the layout of a very long text would freeze the game. Characters with far more
/// accents than any language uses are left out.
std::string ShortText(std::string_view source);

/// Separates a text from its tags. `start` is the formatting outside of all tags. If `obeyTags` is false, all
/// tags remain a part of the text; unknown and malformed tags always do. Control characters are removed,
/// except line breaks. Tabs become spaces.
RichText ParseRichText(std::string_view source, const TextMarks& start, bool obeyTags);

}  // namespace tansy
