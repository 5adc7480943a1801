#include "engine/text/TextLayout.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "engine/core/Screen.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Sprite.h"
#include "engine/text/Scripts.h"
#include "engine/text/TextLines.h"

namespace tansy {

namespace {

constexpr float BoldGrowth = 0.02f;

// Measurements for placing pictures beside letters, and for drawing underlines and strikethroughs. All are
// fractions of the font size.
constexpr float MiddleOfCapitals = 0.357f;
constexpr float UnderlineDepth = 0.14f;
constexpr float LineWidth = 0.07f;

// The range of sizes in pixels at which letters are drawn. Letters outside this range are scaled.
constexpr float SmallestDrawn = 5;
constexpr float LargestDrawn = 200;

/// Draws the parts of a text, with the transform that the painter had when the pen was created.
///
/// Text at rest is drawn sharply: at the exact size that it has on the screen, and on whole pixels.
/// Text that rotates, grows or shrinks is drawn at the nearest of a few sizes and scaled. So it
/// moves smoothly, and its letters are not drawn again in each frame.
///
/// Text counts as resting if it is upright and its scale is a multiple of 1/20 of the interface's
/// scale. This rule uses no earlier frames, so a picture never depends on them.
class Pen {
 public:
  explicit Pen(Painter& painter)
      : painter_(painter),
        placement_(painter.Placement()),
        tint_(painter.CurrentTint()),
        scale_(std::sqrt(std::abs(placement_.Determinant()))) {
    const Vec2 right = placement_.right, up = placement_.up;
    const float slack = 1e-3f * up.y;
    const bool upright =
        std::abs(right.y) < slack && std::abs(up.x) < slack && std::abs(right.x - up.y) < slack;
    const float steps = 20 * scale_ / Screen::PixelsPerUnit();
    atRest_ = upright && std::abs(steps - std::round(steps)) < 0.01f;
    if (atRest_) painter_.SetPlacement(Affine());
  }
  ~Pen() {
    painter_.SetPlacement(placement_);
    painter_.SetTint(tint_);
  }
  Pen(const Pen&) = delete;

  void Dip(Color color) { painter_.SetTint(tint_ * color); }

  /// Converts a font size in units to the size in pixels at which the letters are drawn.
  float DrawnSize(float units) const {
    const float seen = units * scale_;
    const float drawn = atRest_ ? std::round(seen * 16) / 16 : std::exp2(std::round(std::log2(seen) * 8) / 8);
    return std::clamp(drawn, SmallestDrawn, LargestDrawn);
  }

  /// Paints the picture of a text run. `unit` is the length of an interface unit, in pixels of the picture.
  void Letters(const GlyphPicture& letters, Vec2 start, float unit) {
    if (!letters.texture) return;
    const Area source{0, 0, static_cast<float>(letters.texture->Width()),
                      static_cast<float>(letters.texture->Height())};
    Vec2 corner = letters.corner;
    float stretch = 1 / unit;
    if (atRest_) {
      start = placement_(start);
      stretch = scale_ / unit;
      if (std::abs(stretch - 1) < 0.02f) {
        stretch = 1;
        start = glm::round(start + corner) - corner;
      }
    }
    corner = start + corner * stretch;
    painter_.Picture(letters.texture, source,
                     {corner.x, corner.y, source.width * stretch, source.height * stretch});
  }

  void Picture(const std::shared_ptr<const Texture>& texture, const Area& source, const Area& target) {
    painter_.Picture(texture, source, Seen(target));
  }

  void Bar(const Area& area) { painter_.Box(Seen(area), BoxStyle()); }

 private:
  Area Seen(const Area& area) const {
    if (!atRest_) return area;
    const Vec2 corner = glm::round(placement_(Vec2(area.x, area.y)));
    const Vec2 size = glm::max(glm::round(Vec2(area.width, area.height) * scale_), Vec2(1));
    return {corner.x, corner.y, size.x, size.y};
  }

  Painter& painter_;
  const Affine placement_;
  const Color tint_;
  const float scale_;
  bool atRest_ = false;
};

/// Returns the picture of a text run. Draws it again only if its style has changed.
const GlyphPicture& Refresh(TextRun::Drawn& drawn, const TextRun& run, std::string_view text,
                            const GlyphStyle& style) {
  if (drawn.style != style) drawn = {style, DrawGlyphs(*run.face, text, run.shaping, style)};
  return drawn.picture;
}

enum class Layer { Shadow, Outline, Letters };

Color Faded(Color color, const TextStyle& style) { return color.WithAlpha(color.a * style.color.a); }
Color LetterColor(const TextMarks& marks, const TextStyle& style) {
  return marks.colored ? Faded(marks.color, style) : style.color;
}

void DrawBars(Pen& pen, const TextLines& text, const TextRun& run, Vec2 start) {
  const TextMarks& marks = text.MarksOf(run);
  pen.Dip(LetterColor(marks, text.style));
  const auto draw = [&](float height) {
    pen.Bar({start.x, start.y + height * marks.size, run.width, LineWidth * marks.size});
  };
  if (marks.underlined) draw(-UnderlineDepth);
  if (marks.struck) draw(MiddleOfCapitals - LineWidth / 2);
}

void DrawPicture(Pen& pen, const TextLines& text, const TextRun& run, Vec2 start, Layer layer) {
  if (layer == Layer::Outline || run.source.height <= 0) return;
  const float size = text.MarksOf(run).size, height = size * PictureHeight;
  pen.Dip(Faded(layer == Layer::Shadow ? text.style.shadow : Color::White, text.style));
  pen.Picture(run.picture, run.source,
              {start.x, start.y + MiddleOfCapitals * size - height / 2,
               height * run.source.width / run.source.height, height});
  if (layer == Layer::Letters) DrawBars(pen, text, run, start);
}

/// Returns how far the edges of the run's letters are moved outwards to make them thicker, as a fraction of
/// the font size.
float GrowthOf(const TextLines& text, const TextRun& run) {
  const float growth = text.growth + (text.MarksOf(run).bold ? BoldGrowth : 0);
  // Characters with many strokes become unreadable if they are much thicker.
  const bool dense = HasManyStrokes(run.shaping.script);
  return dense ? growth / 4 : growth;
}

void DrawLetters(Pen& pen, const TextLines& text, const TextRun& run, Vec2 start, Layer layer) {
  const TextStyle& style = text.style;
  const TextMarks& marks = text.MarksOf(run);
  const std::string_view letters = text.TextOf(run);
  const float pixels = pen.DrawnSize(marks.size), unit = pixels / marks.size;
  const bool outlined = style.outlineWidth > 0 && style.outline.a > 0;

  GlyphStyle look{pixels, GrowthOf(text, run) * pixels, SpacingOf(run, style) * unit};
  const bool around = layer == Layer::Outline || (layer == Layer::Shadow && outlined);
  if (around) look.growth += style.outlineWidth * unit;

  pen.Dip(layer == Layer::Shadow    ? Faded(style.shadow, style)
          : layer == Layer::Outline ? Faded(style.outline, style)
                                    : LetterColor(marks, style));
  pen.Letters(Refresh(around ? run.outline : run.letters, run, letters, look), start, unit);
  if (layer == Layer::Letters) DrawBars(pen, text, run, start);
}

}  // namespace

std::function<std::shared_ptr<const Sprite>(std::string_view name)> TextLayout::FindSprite;

TextLayout::TextLayout(std::string_view text, const TextStyle& style, float width)
    : lines_(std::make_unique<TextLines>(text, style, width)) {}
TextLayout::~TextLayout() = default;
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;

Vec2 TextLayout::Size() const { return lines_->size; }
int TextLayout::LineCount() const { return static_cast<int>(lines_->lines.size()); }
void TextLayout::SetColor(Color color) { lines_->style.color = color; }

void TextLayout::Draw(Painter& painter, const Area& area) const {
  const TextLines& text = *lines_;
  const TextStyle& style = text.style;
  const bool visible = std::abs(painter.Placement().Determinant()) > 0 && style.color.a > 0;
  if (text.lines.empty() || !visible) return;

  const auto share = [](auto place) { return static_cast<float>(place) / 2; };
  const float top = area.Top() - (area.height - text.size.y) * share(style.vertical);
  Pen pen(painter);
  for (const Layer layer : {Layer::Shadow, Layer::Outline, Layer::Letters}) {
    if (layer == Layer::Shadow && style.shadow.a <= 0) continue;
    if (layer == Layer::Outline && (style.outline.a <= 0 || style.outlineWidth <= 0)) continue;
    const Vec2 offset = layer == Layer::Shadow ? style.shadowOffset : Vec2(0);
    for (const TextLine& line : text.lines) {
      const Vec2 start =
          Vec2(area.x + (area.width - line.width) * share(style.horizontal), top - line.baseline) + offset;
      for (const TextRun& run : line.runs) {
        const Vec2 place = start + Vec2(run.x, 0);
        if (run.picture)
          DrawPicture(pen, text, run, place, layer);
        else if (text.MarksOf(run).size > 0 && text.MarksOf(run).sprite.empty())
          DrawLetters(pen, text, run, place, layer);
      }
    }
  }
}

float TextLayout::BestSize(std::string_view text, TextStyle style, Vec2 space, float smallest) {
  const float largest = std::min(style.size, LargestTextSize);
  smallest = std::max(smallest, 1.0f);
  bool brokePhrase = false;
  const auto fits = [&](float size, bool mayBreakPhrases) {
    style.size = size;
    const TextLines lines(text, style, space.x);
    brokePhrase |= lines.brokenPhrase;
    return !lines.brokenWord && (mayBreakPhrases || !lines.brokenPhrase) && lines.size.x <= space.x + 0.01f &&
           lines.size.y <= space.y + 0.01f;
  };
  if (!(largest > smallest) || fits(largest, false)) return largest;
  const auto best = [&](bool mayBreakPhrases) {
    // Try only sizes that are a whole number of units above `smallest`, so that similar labels side by side
    // mostly get the same size.
    int fitting = 0, tooLarge = static_cast<int>(std::ceil(largest - smallest));
    while (tooLarge - fitting > 1) {
      const int middle = (fitting + tooLarge) / 2;
      (fits(smallest + static_cast<float>(middle), mayBreakPhrases) ? fitting : tooLarge) = middle;
    }
    return smallest + static_cast<float>(fitting);
  };
  const float whole = best(false);
  if (!brokePhrase) return whole;
  // In scripts without spaces, a line may end inside a word, which leaves room for larger letters. Keep all
  // words whole if the letters then still have at least this fraction of the larger size. Even smaller
  // letters would be harder to read than divided words.
  constexpr float WorthWhole = 0.8f;
  const float broken = fits(largest, true) ? largest : best(true);
  return whole >= broken * WorthWhole ? whole : broken;
}

}  // namespace tansy
