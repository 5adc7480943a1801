#pragma once

#include <memory>
#include <string_view>

#include "base/Vectors.h"
#include "engine/text/Face.h"

namespace tansy {

/// A run of letters in white, to be tinted as it is painted.
struct GlyphPicture {
  std::shared_ptr<const Texture> texture;
  /// The texture's lower-left corner, seen from where the pen starts on the baseline.
  Vec2 corner{0, 0};
};

/// How letters are drawn. Lengths are in pixels.
struct GlyphStyle {
  float size = 0;
  /// How far the letters reach beyond their own edges: fatter letters, or their outline.
  float growth = 0;
  /// What is added between two letters.
  float spacing = 0;

  friend bool operator==(const GlyphStyle&, const GlyphStyle&) = default;
};

/// Draws a run, or finds it among those drawn lately. A run that shows nothing has no texture.
GlyphPicture DrawGlyphs(Face& face, std::string_view text, const Shaping& shaping, const GlyphStyle& style);

}  // namespace tansy
