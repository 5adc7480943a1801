#include "engine/graphics/Tile.h"

#include <cmath>
#include <cstring>
#include <limits>

#include "engine/graphics/Lanes.h"

namespace tansy {

namespace {

/// Number of pixels of a row that are calculated before they are drawn together.
constexpr int BlockLength = 64;
/// If a part of a row has a single colour, only a few of its pixels are calculated and then copied. In parts
/// with fewer pixels than this, every pixel is calculated, because copying would save no time.
constexpr int ShortestEven = 12;

/// Thresholds for ordered dithering: colours between two steps are rounded up in some pixels and down in
/// others. So neighbouring pixels together show the exact colour, and gradients have no visible bands.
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
  /// Returns the thresholds of four neighbouring pixels in row `y`. The first pixel is in column `x`.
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
// These functions calculate four pixels at once. `IsPlain` is the value of `PaintBox::isPlain`; plain boxes
// need fewer calculations.

Floats Length(Floats across, Floats up) { return Root(across * across + up * up); }

/// Returns the corner radius that applies at each height: that of the upper or of the lower corners.
template <bool IsPlain>
Floats RadiusAt(const RoundArea& area, Floats y) {
  if constexpr (IsPlain) return All(area.radius);
  return y < 0 ? All(area.lowerRadius) : All(area.radius);
}

/// A round corner is a quarter of a circle. Contains how far a point lies outwards from the middle of this
/// circle: `x` to the side, `y` up or down. Each is 0 if the point lies further inwards.
struct BeyondCorner {
  BeyondCorner(const RoundArea& area, Floats radius, Floats x, Floats y)
      : x(Most(x - (area.halfWidth - radius), Floats{})), y(Most(y - (area.halfHeight - radius), Floats{})) {}
  Floats x, y;
};

/// Returns how far a point lies outside the round area; negative inside. The result is only exact near the
/// edge.
Floats Distance(const BeyondCorner& beyond, Floats radius) {
  return Length(beyond.x, beyond.y) - Positive(radius);
}

/// Returns the fraction of each pixel that lies inside the area.
template <bool IsPlain>
Floats Cover(const PaintBox& box, const RoundArea& area, Floats x, Floats y) {
  const Floats radius = RadiusAt<IsPlain>(area, y);
  x = Positive(x);
  y = Positive(y);
  const BeyondCorner beyond(area, radius, x, y);
  Floats distance = Distance(beyond, radius);
  Floats insideX = area.halfWidth - x, insideY = area.halfHeight - y;
  Vec2 half(area.halfWidth, area.halfHeight);
  if constexpr (!IsPlain) {
    // Converts distances from the corner to pixels, so that the edges of a stretched box are as soft as
    // others. The straight edges are handled separately below.
    const Floats acrossX = beyond.x + 1e-4f, acrossY = beyond.y + 1e-4f;
    const Floats stretch = Length(acrossX, acrossY) / Length(acrossX / box.unit.x, acrossY / box.unit.y);
    distance = beyond.x + beyond.y > 0 ? distance * stretch : All(-1);
    insideX *= box.unit.x;
    insideY *= box.unit.y;
    half *= box.unit;
  }
  const Floats straight = Within(0, insideX + 0.5f, std::clamp(2 * half.x, 0.0f, 1.0f)) *
                          Within(0, insideY + 0.5f, std::clamp(2 * half.y, 0.0f, 1.0f));
  return Least(straight, Within(0, 0.5f - distance, 1));
}

/// Returns the fraction of a normal distribution that lies below a value, given in standard deviations from
/// the middle. The error is at most 0.001.
Floats ShareBelow(Floats deviations) {
  const Floats t = Positive(deviations) * 0.70710678f;
  const Floats curve = 1 + t * (0.278393f + t * (0.230389f + t * (0.000972f + t * 0.078108f)));
  const Floats square = curve * curve, tail = 0.5f / (square * square);
  return deviations < 0 ? tail : 1 - tail;
}

/// Returns the strength of the shadow at each point, from 0 to 1. The shadow fades across its edges like a
/// normal distribution. In a small box, the blur of the opposite edge weakens it further. `box.shadow` has
/// larger corner radii than the box, because blurred corners look rounder.
template <bool IsPlain>
Floats Shade(const PaintBox& box, Floats x, Floats y) {
  const RoundArea& area = box.shadow;
  const Floats radius = RadiusAt<IsPlain>(area, y - box.shadowMiddle.y);
  x = Positive(x - box.shadowMiddle.x);
  y = Positive(y - box.shadowMiddle.y);
  const Floats beforeCorner = Most(x - (area.halfWidth - radius), y - (area.halfHeight - radius));
  const Floats depth = -Distance(BeyondCorner(area, radius, x, y), radius) - Least(beforeCorner, Floats{});
  const float opposite = 2 * std::min(area.halfWidth, area.halfHeight), sharper = 1 / box.shadowSpread;
  return ShareBelow(depth * sharper) - ShareBelow((depth - opposite) * sharper);
}

/// Returns the share of `topColor` in the gradient at each point, from 0 to 1.
template <bool IsPlain>
Floats GradientAt(const PaintBox& box, Floats x, Floats y) {
  const RoundArea& area = box.outer;
  if (IsPlain || !box.isLight) return Within(0, 0.5f + y * (0.5f / area.halfHeight), 1);
  // A curve that begins and ends softly. If the colour changed evenly, the middle would look like the tip of
  // a cone.
  const Floats share = 1 - Least(Length(x / area.halfWidth, y / area.halfHeight), All(1));
  return share * share * (3 - 2 * share);
}

template <bool IsPlain>
Ints Mix(const PaintBox& box, Floats x, Floats y, Floats thresholds) {
  const bool hasBorder = box.borderColor.w > 0;
  const Floats cover = Cover<IsPlain>(box, box.outer, x, y);
  const Floats inner = hasBorder ? Cover<IsPlain>(box, box.inner, x, y) : All(1);
  const Floats shade = box.shadowSpread > 0 ? Shade<IsPlain>(box, x, y) : Floats{};
  const Floats height = GradientAt<IsPlain>(box, x, y);
  const Floats alpha = box.bottomColor.w + (box.topColor.w - box.bottomColor.w) * height;
  Floats light{};
  if (box.glossStrength > 0)
    light = Least(Cover<IsPlain>(box, box.glossRim, x, y),
                  Cover<IsPlain>(box, box.gloss, x, y - box.glossMiddle)) *
            (height - 0.35f) * box.glossStrength;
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

/// Returns the colours of a box with Gradient::Outwards, for pixels well inside its edges. Only the
/// gradient matters there.
Ints MixLight(const PaintBox& box, Floats x, Floats y, Floats thresholds) {
  const Floats share = GradientAt<false>(box, x, y);
  Ints pixels{};
  for (int c = 3; c >= 0; --c) {
    const Floats color = box.bottomColor[c] + (box.topColor[c] - box.bottomColor[c]) * share + thresholds;
    pixels = pixels << 8 | __builtin_convertvector(color, Ints);
  }
  return pixels;
}

// --- Rows --------------------------------------------------------------------

/// Returns the distance from the box's middle at which the row at height `y` crosses the edge of the area.
/// `wider` moves the edge outwards.
float EdgeAt(const RoundArea& area, float y, float wider) {
  const float radius = std::max(y < 0 ? area.lowerRadius : area.radius, 0.0f), turn = radius + wider;
  const float up = std::abs(y) - (area.halfHeight - radius);
  if (up <= 0) return area.halfWidth + wider;
  const float across = turn > up ? std::sqrt(turn * turn - up * up) : 0;
  return std::min(area.halfWidth - radius + across, area.halfWidth + wider);
}

/// Returns half the size of a pixel, in units of the box's own axes. If the middle of a pixel is nearer than
/// this to an edge, the box covers the pixel only in part.
float Softness(const PaintBox& box) { return 0.5f / std::min(box.unit.x, box.unit.y); }

/// Returns how far from the middle of the box the row at height `y` keeps a single colour. The first function
/// only considers the edge of `area`, the second one all edges of the box and its shadow.
float EvenPart(const PaintBox& box, const RoundArea& area, float y) {
  const float soft = Softness(box);
  if (std::abs(y) > area.halfHeight + soft) return std::numeric_limits<float>::max();
  return EdgeAt(area, y, -soft);
}

float EvenPart(const PaintBox& box, float y) {
  if (box.isLight) return -1;
  float even = EvenPart(box, box.outer, y);
  if (box.borderColor.w > 0) even = std::min(even, EvenPart(box, box.inner, y));
  if (box.glossStrength > 0)
    even = std::min({even, EvenPart(box, box.glossRim, y), EvenPart(box, box.gloss, y - box.glossMiddle)});
  const bool showsShadow = box.shadowSpread > 0 && std::abs(y) > box.outer.halfHeight - 0.5f / box.unit.y;
  if (!showsShadow) return even;
  const float edge = std::max({box.shadow.radius, box.shadow.lowerRadius, 3 * box.shadowSpread});
  return std::min(even, box.shadow.halfWidth - std::abs(box.shadowMiddle.x) - edge);
}

/// Returns the distance from the box's middle beyond which the row at height `y` is transparent.
float FilledPart(const PaintBox& box, float y) {
  const float soft = Softness(box);
  const float own = std::abs(y) <= box.outer.halfHeight + soft ? EdgeAt(box.outer, y, soft) : -1;
  const float blur = 3 * box.shadowSpread, shadowY = y - box.shadowMiddle.y;
  if (blur == 0 || std::abs(shadowY) > box.shadow.halfHeight + blur) return own;
  return std::max(own, std::abs(box.shadowMiddle.x) + EdgeAt(box.shadow, shadowY, blur));
}

}  // namespace

void Tile::DrawBox(const PaintCommand& command, const PaintBox& box) {
  const Vec2 step(box.toX.x, box.toY.x);
  const Floats steps{0, 1, 2, 3};
  const bool isOnlyLight = box.isLight && box.borderColor.w == 0 && box.glossStrength == 0;
  std::array<uint32_t, BlockLength> pixels;
  for (int y = command.area.top; y < command.area.bottom; ++y) {
    const Vec2 offset = Vec2(0.5f, static_cast<float>(y) + 0.5f) - box.middle;
    const Vec2 first(glm::dot(box.toX, offset), glm::dot(box.toY, offset));
    const auto isInside = [&](int x, int count) {
      // A box has no hollows: if the first and the last pixel lie inside, all pixels between them do, too.
      const Floats ends = static_cast<float>(x) + Floats{0, 0, 1, 1} * static_cast<float>(count + 3);
      const Floats cover = Cover<false>(box, box.outer, first.x + ends * step.x, first.y + ends * step.y);
      return cover[0] == 1 && cover[2] == 1;
    };
    const auto mix = [&](int x, int count) {
      const bool isLightAlone = isOnlyLight && isInside(x, count);
      for (int i = 0; i < count; i += 4) {
        const Floats columns = static_cast<float>(x + i) + steps;
        const Floats across = first.x + columns * step.x, up = first.y + columns * step.y,
                     thresholds = Rounding.At(x + i, y);
        const Ints four = isLightAlone  ? MixLight(box, across, up, thresholds)
                          : box.isPlain ? Mix<true>(box, across, up, thresholds)
                                        : Mix<false>(box, across, up, thresholds);
        std::memcpy(pixels.data() + i, &four, sizeof four);
      }
    };
    PixelSpan whole{command.area.left, command.area.right}, even{whole.to, whole.to};
    if (step.y == 0) {
      // The row of pixels is parallel to the box's x axis, so the box reaches equally far to the left and to
      // the right of the column `middle`. The shadow may be shifted to one side; FilledPart and EvenPart
      // allow for this shift on both sides.
      const float middle = -first.x / step.x, columns = 1 / std::abs(step.x);
      whole = whole.Around(middle, columns * FilledPart(box, first.y));
      even = whole.Around(middle, columns * EvenPart(box, first.y));
    } else {
      whole = whole.Above(-box.reach.x, first.x, step.x)
                  .Above(-box.reach.x, -first.x, -step.x)
                  .Above(-box.reach.y, first.y, step.y)
                  .Above(-box.reach.y, -first.y, -step.y);
    }
    whole = OpenPart(command, y, whole);
    if (whole.Length() == 0) continue;
    even = {std::clamp(even.from, whole.from, whole.to), std::clamp(even.to, whole.from, whole.to)};
    if (even.Length() < ShortestEven) even = {whole.to, whole.to};

    for (const PixelSpan part : {PixelSpan{whole.from, even.from}, PixelSpan{even.to, whole.to}})
      for (int x = part.from; x < part.to; x += BlockLength) {
        const int count = std::min(part.to - x, BlockLength);
        mix(x, count);
        DrawPixels(command, x, y, pixels.data(), count, Ink::Any);
      }
    if (even.Length() == 0) continue;
    // This part of the row has a single colour. Since the dithering repeats after eight pixels, eight are
    // calculated and then copied. They are taken from the middle of the part, where no edge can affect them.
    mix(even.from + even.Length() / 16 * 8, 8);
    if (std::all_of(pixels.begin(), pixels.begin() + 8, [](uint32_t pixel) { return pixel == 0; })) continue;
    for (size_t i = 8; i < pixels.size(); ++i) pixels[i] = pixels[i - 8];
    const bool isOpaque =
        std::all_of(pixels.begin(), pixels.begin() + 8, [](uint32_t pixel) { return pixel >> 24 == 255; });
    for (int x = even.from; x < even.to; x += BlockLength)
      DrawPixels(command, x, y, pixels.data(), std::min(even.to - x, BlockLength),
                 isOpaque ? Ink::Opaque : Ink::Any);
  }
}

}  // namespace tansy
