#include "engine/graphics/Tile.h"

#include <cstring>
#include <limits>

#include "engine/graphics/Lanes.h"

namespace tansy {

namespace {

/// So many pixels are laid down at a time.
constexpr int BlockLength = 64;
/// Shorter pieces of one colour are not worth a treatment of their own.
constexpr int ShortestEven = 24;

/// What rounds colours between two steps up or down, a little different from pixel to
/// pixel: seen together they show the colour between, and gradients have no bands.
class Thresholds {
 public:
  constexpr Thresholds() {
    for (int y = 0; y < 8; ++y)
      for (int x = 0; x < 16; ++x) {
        int rank = 0;
        for (int bit = 0; bit < 3; ++bit)
          rank |= (((x ^ y) >> bit & 1) << 1 | (y >> bit & 1)) << (4 - 2 * bit);
        rows_[y][x] = (static_cast<float>(rank) + 0.5f) / 64;
      }
  }
  /// For the four pixels from here on.
  Floats At(int x, int y) const {
    Floats four;
    std::memcpy(&four, rows_[y & 7] + (x & 7), sizeof four);
    return four;
  }

 private:
  float rows_[8][16]{};
};
constexpr Thresholds Rounding;

// --- Four pixels -------------------------------------------------------------

/// How far a point lies outside the round area: exact near its edge, and surely negative
/// well inside. Two steps towards the root are enough for that.
Floats Distance(const RoundArea& area, Floats x, Floats y) {
  const Floats outX = Most(x - area.cornerX, Floats{}), outY = Most(y - area.cornerY, Floats{});
  const Floats square = outX * outX + outY * outY;
  const Floats guess = (area.radius + square / area.radius) * 0.5f;
  return (guess + square / guess) * 0.5f - area.radius;
}

/// How much of each pixel lies inside.
Floats Cover(const RoundArea& area, Floats x, Floats y) {
  x = Positive(x);
  y = Positive(y);
  const Floats straight = Within(0, area.halfWidth + 0.5f - x, std::clamp(2 * area.halfWidth, 0.0f, 1.0f)) *
                          Within(0, area.halfHeight + 0.5f - y, std::clamp(2 * area.halfHeight, 0.0f, 1.0f));
  return Least(straight, Within(0, 0.5f - Distance(area, x, y), 1));
}

/// The share of a bell curve that lies below a point, to a thousandth.
Floats ShareBelow(Floats deviations) {
  const Floats t = Positive(deviations) * 0.70710678f;
  const Floats curve = 1 + t * (0.278393f + t * (0.230389f + t * (0.000972f + t * 0.078108f)));
  const Floats square = curve * curve, tail = 0.5f / (square * square);
  return deviations < 0 ? tail : 1 - tail;
}

/// How dark the shadow is: a bell curve across its edge, less what the opposite edge takes
/// away. A blurred corner looks like one of a larger radius.
Floats Shade(const PaintBox& box, Floats x, Floats y) {
  const RoundArea& area = box.shadow;
  x = Positive(x - box.shadowMiddle.x);
  y = Positive(y - box.shadowMiddle.y);
  const Floats depth = -Distance(area, x, y) - Least(Most(x - area.cornerX, y - area.cornerY), Floats{});
  const float opposite = 2 * std::min(area.halfWidth, area.halfHeight), sharper = 1 / box.shadowSpread;
  return ShareBelow(depth * sharper) - ShareBelow((depth - opposite) * sharper);
}

Ints Mix(const PaintBox& box, Floats x, Floats y, Floats thresholds) {
  const bool hasBorder = box.borderColor.w > 0;
  const Floats cover = Cover(box.outer, x, y);
  const Floats inner = hasBorder ? Cover(box.inner, x, y) : All(1);
  const Floats shade = box.shadowSpread > 0 ? Shade(box, x, y) : Floats{};
  const Floats height = Within(0, 0.5f + y * (0.5f / box.outer.halfHeight), 1);
  const Floats alpha = box.bottomColor.w + (box.topColor.w - box.bottomColor.w) * height;
  Floats light{};
  if (box.glossStrength > 0)
    light = Least(Cover(box.glossRim, x, y), Cover(box.gloss, x, y - box.glossMiddle)) * (height - 0.35f) *
            box.glossStrength;
  const float underBorder = 1 - box.borderColor.w / 255;

  Ints pixels{};
  for (int c = 3; c >= 0; --c) {
    Floats color = box.bottomColor[c] + (box.topColor[c] - box.bottomColor[c]) * height;
    color += (alpha - color) * light;
    if (hasBorder) {
      const Floats border = box.borderColor[c] + color * underBorder;
      color = border + (color - border) * inner;
    }
    const Floats below = box.shadowColor[c] * shade;
    color = below + (color - below) * cover + thresholds;
    pixels = pixels << 8 | __builtin_convertvector(color, Ints);
  }
  return pixels;
}

// --- Rows --------------------------------------------------------------------

/// How far from the middle a row through the area stays the same.
float EvenPart(const RoundArea& area, float y) {
  y = std::abs(y);
  if (y > area.halfHeight + 0.5f) return std::numeric_limits<float>::max();
  return std::min(area.halfWidth - 0.5f, y > area.cornerY ? area.cornerX : area.halfWidth);
}

float EvenPart(const PaintBox& box, float y) {
  float even = EvenPart(box.outer, y);
  if (box.borderColor.w > 0) even = std::min(even, EvenPart(box.inner, y));
  if (box.glossStrength > 0)
    even = std::min({even, EvenPart(box.glossRim, y), EvenPart(box.gloss, y - box.glossMiddle)});
  const bool showsShadow = box.shadowSpread > 0 && std::abs(y) > box.outer.halfHeight - 0.5f;
  if (!showsShadow) return even;
  const float edge = std::max(box.shadow.radius, 3 * box.shadowSpread);
  return std::min(even, box.shadow.halfWidth - std::abs(box.shadowMiddle.x) - edge);
}

}  // namespace

void Tile::DrawBox(const PaintCommand& command, const PaintBox& box) {
  const Vec2 step(box.toX.x, box.toY.x);
  const Floats steps{0, 1, 2, 3};
  std::array<uint32_t, BlockLength> pixels;
  for (int y = command.area.top; y < command.area.bottom; ++y) {
    const Vec2 offset = Vec2(0.5f, static_cast<float>(y) + 0.5f) - box.middle;
    const Vec2 first(glm::dot(box.toX, offset), glm::dot(box.toY, offset));
    const auto within = [&](PixelSpan span, Vec2 reach) {
      return span.Above(-reach.x, first.x, step.x)
          .Above(-reach.x, -first.x, -step.x)
          .Above(-reach.y, first.y, step.y)
          .Above(-reach.y, -first.y, -step.y);
    };
    const auto mix = [&](int x, int count) {
      for (int i = 0; i < count; i += 4) {
        const Floats columns = static_cast<float>(x + i) + steps;
        const Ints four =
            Mix(box, first.x + columns * step.x, first.y + columns * step.y, Rounding.At(x + i, y));
        std::memcpy(pixels.data() + i, &four, sizeof four);
      }
    };
    const PixelSpan whole = within({command.area.left, command.area.right}, box.reach);
    PixelSpan even{whole.to, whole.to};
    if (step.y == 0) even = within(whole, {EvenPart(box, first.y), box.reach.y});
    if (even.Length() < ShortestEven) even = {whole.to, whole.to};

    for (const PixelSpan part : {PixelSpan{whole.from, even.from}, PixelSpan{even.to, whole.to}})
      for (int x = part.from; x < part.to; x += BlockLength) {
        const int count = std::min(part.to - x, BlockLength);
        mix(x, count);
        Lay(command, x, y, pixels.data(), count, Ink::Any);
      }
    if (even.Length() == 0) continue;
    // Eight pixels have all the thresholds there are.
    mix(even.from, 8);
    for (size_t i = 8; i < pixels.size(); ++i) pixels[i] = pixels[i - 8];
    const bool isOpaque =
        std::all_of(pixels.begin(), pixels.begin() + 8, [](uint32_t pixel) { return pixel >> 24 == 255; });
    for (int x = even.from; x < even.to; x += BlockLength)
      Lay(command, x, y, pixels.data(), std::min(even.to - x, BlockLength),
          isOpaque ? Ink::Opaque : Ink::Any);
  }
}

}  // namespace tansy
