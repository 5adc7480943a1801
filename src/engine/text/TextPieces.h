#pragma once

#include <memory>
#include <vector>

#include "engine/text/GlyphPictures.h"
#include "engine/text/LineEnds.h"
#include "engine/text/RichText.h"
#include "engine/text/TextLayout.h"

namespace tansy {

class FontFamily;

/// Neighbouring characters that are drawn at once, or one picture. Lengths are
/// in the text's units.
struct TextRun {
  /// The bytes of the text, and the stretch whose marks hold for them.
  size_t begin = 0;
  size_t end = 0;
  size_t stretch = 0;
  std::shared_ptr<Face> face;
  Shaping shaping;
  std::shared_ptr<const Texture> picture;
  /// The part of the picture that shows.
  Area source;
  /// From the line's left end.
  float x = 0;
  float width = 0;
  /// How many characters the text has before this run, and how many the run has.
  int firstCharacter = 0;
  int characters = 0;

  /// As the run was drawn last; most texts are drawn many times alike.
  struct Drawn {
    GlyphStyle style;
    GlyphPicture picture;
  };
  mutable Drawn letters;
  mutable Drawn outline;
};

/// As a share of the font size: a little taller than capitals, so that a coin
/// beside a number looks as large as the number.
inline constexpr float PictureHeight = 1.25f;

/// In bytes. Runs stay short enough that none needs a huge texture.
inline constexpr size_t LongestRun = 128;

/// The smallest part of a line: what looks alike between two places where a line may end.
struct TextPiece : TextRun {
  enum class Kind { Letters, Blank, Picture, LineBreak };

  Kind kind = Kind::Letters;
  /// How deep it is nested in runs of opposite direction.
  uint8_t level = 0;
  /// Of a line that ends before it, see LineEnds.h.
  float endCost = NeverEnds;
};

/// Cuts a text into pieces and measures them.
std::vector<TextPiece> CutIntoPieces(const RichText& rich, const TextStyle& style, FontFamily& family);
void Measure(TextPiece& piece, const RichText& rich, const TextStyle& style);
/// What the style adds behind each character. Scripts whose letters hang together stay as they are.
float SpacingOf(const TextRun& run, const TextStyle& style);

}  // namespace tansy
