#pragma once

#include <memory>
#include <string_view>

#include "base/Vectors.h"
#include "engine/text/Face.h"

namespace tansy {

/// A picture of a text run. It is white, so that it can be painted in any colour.
struct GlyphPicture {
  std::shared_ptr<const Texture> texture;
  /// Position of the texture's lower-left corner in pixels, relative to the point on the baseline where the
  /// run starts.
  Vec2 corner{0, 0};
};

/// How letters are drawn. Lengths are in pixels.
struct GlyphStyle {
  float size = 0;
  /// How far the outlines of letters are moved outwards, to make them thicker or to draw an outline around
  /// them.
  float growth = 0;
  /// Extra space between two letters.
  float spacing = 0;

  friend bool operator==(const GlyphStyle&, const GlyphStyle&) = default;
};

/// Returns the picture of a text run, which stays cached for a while. The texture is null if nothing is
/// visible.
GlyphPicture DrawGlyphs(Face& face, std::string_view text, const Shaping& shaping, const GlyphStyle& style);

}  // namespace tansy
