/*
 * Turns a run of text into a texture and keeps recent results, so that a repeated run costs only a
 * lookup. On a miss, the face draws the whole run at once, or letter by letter into one shared
 * bitmap if the style asks for spacing. Growth is applied to the finished bitmap, before it
 * becomes a texture. The cache and the buffer for its keys are shared by all calls.
 */
#include "engine/text/GlyphPictures.h"

#include <algorithm>
#include <cmath>

#include "base/RunState.h"
#include "engine/text/Scripts.h"

namespace tansy {

namespace {

struct DrawnRuns {
  // The pictures that were used most recently, with up to 4 million pixels (16 megabytes) together. That is
  // enough for several screens full of text.
  RecentCache<GlyphPicture> pictures{4 << 20};
  // Reused by each call, so that building a key rarely has to allocate memory.
  std::string key;
};
RunState<DrawnRuns> Kept;

/// Draws each character separately and puts them side by side, with `style.spacing` as extra space between
/// them.
Coverage DrawSpaced(Face& face, std::string_view text, const Shaping& shaping, const GlyphStyle& style) {
  struct Letter {
    Coverage coverage;
    int x, y;
  };
  std::vector<Letter> letters;
  int left = 0, right = 0, bottom = 0, top = 0;
  float added = 0;
  for (size_t i = 0; i < text.size(); added += style.spacing) {
    const size_t end = EndOfCharacter(text, i);
    Coverage coverage = face.Draw(text.substr(i, end - i), shaping, style.size);
    // Blanks count too: with a spacing of 2, the "b" of "a b" is moved by 4.
    const float pen = face.Width(text.substr(0, i), shaping) * style.size + added;
    // Must come before the `continue`, or a blank would repeat the loop forever.
    i = end;
    if (coverage.pixels.empty()) continue;
    const int x = static_cast<int>(std::lround(pen + coverage.corner.x)),
              y = static_cast<int>(coverage.corner.y);
    // The first letter sets the bounds, as starting from 0 would include the origin even where
    // nothing is drawn.
    const bool first = letters.empty();
    left = first ? x : std::min(left, x);
    right = first ? x + coverage.width : std::max(right, x + coverage.width);
    bottom = first ? y : std::min(bottom, y);
    top = first ? y + coverage.height : std::max(top, y + coverage.height);
    letters.push_back({std::move(coverage), x, y});
  }
  Coverage all{right - left, top - bottom, {static_cast<float>(left), static_cast<float>(bottom)}, {}};
  all.pixels.resize(static_cast<size_t>(all.width) * all.height);
  for (const Letter& letter : letters) {
    for (int y = 0; y < letter.coverage.height; ++y) {
      const uint8_t* const from =
          letter.coverage.pixels.data() + static_cast<ptrdiff_t>(y) * letter.coverage.width;
      uint8_t* const to =
          all.pixels.data() + static_cast<ptrdiff_t>(letter.y - bottom + y) * all.width + letter.x - left;
      // Where letters overlap, the stronger coverage wins, so a later letter's empty pixels erase
      // nothing.
      std::transform(from, from + letter.coverage.width, to, to,
                     [](uint8_t a, uint8_t b) { return std::max(a, b); });
    }
  }
  return all;
}

}  // namespace

GlyphPicture DrawGlyphs(Face& face, std::string_view text, const Shaping& shaping, const GlyphStyle& style) {
  std::string& key = Kept->key;
  const auto add = [&key](const auto& value) {
    key.append(reinterpret_cast<const char*>(&value), sizeof value);
  };
  key.clear();
  add(&face);
  add(style);
  add(shaping.toLeft);
  key += text;
  if (const GlyphPicture* const known = Kept->pictures.Find(key)) return *known;

  Coverage coverage =
      style.spacing == 0 ? face.Draw(text, shaping, style.size) : DrawSpaced(face, text, shaping, style);
  GlyphPicture picture;
  if (!coverage.pixels.empty()) {
    if (style.growth > 0) coverage = Grow(coverage, style.growth);
    picture = {coverage.ToTexture(), coverage.corner - Vec2(1)};
  }
  // The extra 64 gives even empty pictures a cost, which limits their number to 65536.
  return Kept->pictures.Add(key, picture, coverage.pixels.size() + 64);
}

}  // namespace tansy
