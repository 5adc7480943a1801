#pragma once

#include <memory>
#include <vector>

#include "engine/text/GlyphPictures.h"
#include "engine/text/LineEnds.h"
#include "engine/text/RichText.h"
#include "engine/text/TextLayout.h"

namespace tansy {

class FontFamily;

/// Neighbouring characters that are drawn together, or a single picture. Lengths are in interface units.
struct TextRun {
  /// First byte of the run in the text.
  size_t begin = 0;
  /// Position after the run's last byte.
  size_t end = 0;
  /// Index of the stretch in RichText that has the run's formatting.
  size_t stretch = 0;
  std::shared_ptr<Face> face;
  Shaping shaping;
  std::shared_ptr<const Texture> picture;
  /// The part of the texture `picture` that is shown. Only used for sprites and emoji.
  Area source;
  /// Distance from the left end of the line.
  float x = 0;
  float width = 0;
  /// Number of characters in this run.
  int characters = 0;

  /// A drawn picture of the run, and the style that it was drawn with. It is kept, because most texts are
  /// drawn many times without a change.
  struct Drawn {
    GlyphStyle style;
    GlyphPicture picture;
  };
  mutable Drawn letters;
  mutable Drawn outline;
};

/// Height of pictures as a multiple of the font size. A coin must be taller than the digits beside it to look
/// as large as they do.
inline constexpr float PictureHeight = 1.25f;

/// Largest number of bytes in a text run. Longer runs would need very large textures.
inline constexpr size_t LongestRun = 128;

/// The smallest part of a line: characters of the same look between two places where a line may end.
struct TextPiece : TextRun {
  enum class Kind { Letters, Blank, Picture, LineBreak };

  Kind kind = Kind::Letters;
  /// An even number if the piece is read from left to right, an odd one if from right to left. See
  /// DirectionLevels.
  uint8_t level = 0;
  /// Cost of a line end before this piece, see LineEnds.h.
  float endCost = NeverEnds;
};

/// Divides a text into pieces and measures them.
std::vector<TextPiece> CutIntoPieces(const RichText& rich, const TextStyle& style, FontFamily& family);
/// Sets the width of a piece. Has to be called again if characters are cut off the piece.
void Measure(TextPiece& piece, const RichText& rich, const TextStyle& style);
/// Returns the extra space after each character. Only Latin, Greek and Cyrillic have any, since
/// other scripts may connect their letters.
float SpacingOf(const TextRun& run, const TextStyle& style);

}  // namespace tansy
