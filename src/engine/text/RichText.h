#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Vectors.h"

namespace tansy {

/// What the tags around a stretch of text ask for.
struct TextMarks {
  bool bold = false;
  bool italic = false;
  bool underlined = false;
  bool struck = false;
  /// The text's own colour unless a tag names one.
  bool colored = false;
  Color color;
  float size = 0;
  /// The picture that stands in place of the stretch; empty for letters.
  std::string sprite;

  friend bool operator==(const TextMarks&, const TextMarks&) = default;
};

/// A text without its tags, cut into stretches that look alike.
struct RichText {
  struct Stretch {
    size_t end;
    TextMarks marks;
  };

  std::string text;
  /// Together they cover the whole text.
  std::vector<Stretch> stretches;
};

/// In the text's units; whoever asks for more is mistaken.
inline constexpr float LargestTextSize = 2000;

/// The character that stands in the text where a sprite is shown.
inline constexpr std::string_view SpriteMark = "\xEF\xBF\xBC";

/// Returns the beginning of a text from outside, which may be made so long that laying it out freezes the
/// game. It ends between two characters as a reader sees them, and never inside a tag. Letters with more
/// marks than anybody writes are left out.
std::string ShortText(std::string_view source);

/// Tags are obeyed only when `obeyTags` is on; what is no proper tag is text.
/// Control characters go, except line breaks.
RichText ParseRichText(std::string_view source, const TextMarks& start, bool obeyTags);

}  // namespace tansy
