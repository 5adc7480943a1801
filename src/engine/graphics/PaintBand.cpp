/*
 * Paints the rows from top up to bottom of a frame by running its commands in order over the
 * background. Between BeginMask and EndMask, drawing adds coverage to the newest mask instead of
 * colour; after EndMask, that mask scales what is drawn, until PopMask. Boxes are computed pixel
 * by pixel from the distance to their edge, with a shortcut for the flat inner part of a row.
 * Shapes are cut into a run of pixels per row, with softened ends, and take their colour from a
 * Sampler. The frame is only read; a band writes to its pixels and its masks.
 */
#include <algorithm>
#include <array>
#include <cmath>

#include "engine/graphics/PaintCommands.h"
#include "engine/graphics/PixelMath.h"

namespace tansy {

using namespace pixels;

namespace {

// Size of the fixed array of sides in PaintShape. Shapes with more corners are not drawn.
constexpr size_t MostCorners = 64;

/// The rows that one worker paints, and the masks that are open there.
class Band {
 public:
  // The first entry of pixels belongs to row top, not to row 0 of the frame. The frame and masks
  // are held by reference and must outlive the band.
  Band(const PaintFrame& frame, int top, int bottom, uint32_t* pixels, std::vector<std::vector<uint8_t>>& masks)
      : frame_(frame), top_(top), bottom_(bottom), width_(frame.width), pixels_(pixels), masks_(masks) {}

  void Paint() {
    std::fill_n(pixels_, static_cast<size_t>(width_) * static_cast<size_t>(bottom_ - top_), frame_.background);
    for (size_t i = 0; i < frame_.commands.size(); ++i) {
      const PaintCommand& command = frame_.commands[i];
      switch (command.kind) {
        case PaintCommand::Box: PaintOneBox(command, frame_.boxes[command.first]); break;
        // Textures are looked up by the index of the command, while boxes and corners are found
        // through command.first.
        case PaintCommand::Shape: PaintShape(command, frame_.textures[i]); break;
        case PaintCommand::BeginMask: BeginMask(command.isOutside != 0); break;
        case PaintCommand::EndMask: EndMask(); break;
        case PaintCommand::PopMask:
          if (open_ > 0) --open_;
          break;
      }
    }
  }

 private:
  // --- Masks: how much of each pixel may be drawn on. One that is being drawn
  // takes coverage instead of colour.
  void BeginMask(bool isOutside) {
    if (masks_.size() <= open_) masks_.emplace_back();
    // The buffers stay in masks_ after a mask is popped, so a later mask at the same depth reuses
    // the memory. It must be zeroed here, because coverage is added up from nothing.
    masks_[open_].assign(static_cast<size_t>(width_) * static_cast<size_t>(bottom_ - top_), 0);
    sides_[std::min(open_, sides_.size() - 1)] = isOutside;
    ++open_;
    ++drawing_;
  }
  // Turns the coverage that was drawn into the share that may be drawn on. With isOutside it is
  // inverted: coverage 200 leaves 55. The mask around it is multiplied in, so that Put has to look
  // only at the newest mask.
  void EndMask() {
    if (drawing_ == 0) return;
    --drawing_;
    std::vector<uint8_t>& own = masks_[open_ - 1];
    const bool isOutside = sides_[std::min(open_ - 1, sides_.size() - 1)];
    const std::vector<uint8_t>* const around = open_ > 1 ? &masks_[open_ - 2] : nullptr;
    for (size_t i = 0; i < own.size(); ++i) {
      const Word share = isOutside ? 255 - own[i] : own[i];
      own[i] = static_cast<uint8_t>(around ? share * ToShare256((*around)[i]) >> 8 : share);
    }
  }

  /// Puts one pixel down, as far as masks let it.
  void Put(size_t at, Word source, uint32_t blend) {
    if (drawing_ > 0) {
      uint8_t& coverage = masks_[open_ - 1][at];
      // Coverage grows by a share of what is still uncovered, so it can't exceed 255: 128 drawn
      // over 128 adds 64 and gives 192. Only the alpha of the source counts here.
      coverage = static_cast<uint8_t>(coverage + (AlphaOf(source) * (255 - coverage) + 127) / 255);
      return;
    }
    if (open_ > 0) source = Scale(source, ToShare256(masks_[open_ - 1][at]));
    pixels_[at] = blend ? AddLight(pixels_[at], source) : Over(pixels_[at], source);
  }
  // Whether pixels_ may be written directly, without going through Put.
  bool IsPlain(uint32_t blend) const { return open_ == 0 && !blend; }
  // Takes a row of the frame and gives an index that fits both pixels_ and the masks. A row above
  // top_ would wrap around to a huge index.
  size_t At(int x, int y) const { return static_cast<size_t>(y - top_) * static_cast<size_t>(width_) + static_cast<size_t>(x); }

  // --- Boxes -----------------------------------------------------------------------

  static Word Mix(Color a, Color b, float share, const Color& tint) {
    const Color mixed(a.r + (b.r - a.r) * share, a.g + (b.g - a.g) * share, a.b + (b.b - a.b) * share, a.a + (b.a - a.a) * share);
    return FromColor(mixed * tint);
  }

  /// The distance from a rounded rectangle's edge, negative inside.
  static float Distance(Vec2 fromMiddle, Vec2 half, float radius) {
    // x and y are measured from the middle of the nearest corner's circle. With half (10, 5) and
    // radius 2, the point (10, 0) gives x = 2 and y = -3, so the result is 2 - 2 = 0, on the edge.
    // The middle gives -3 - 2 = -5.
    const float x = std::abs(fromMiddle.x) - half.x + radius, y = std::abs(fromMiddle.y) - half.y + radius;
    const float outX = std::max(x, 0.0f), outY = std::max(y, 0.0f);
    return std::sqrt(outX * outX + outY * outY) + std::min(std::max(x, y), 0.0f) - radius;
  }
  static float Smooth(float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    return t * t * (3 - 2 * t);
  }

  void PaintOneBox(const PaintCommand& command, const PaintBox& box) {
    const BoxStyle& style = box.style;
    const Vec2 middle = box.area.Center(), half(box.area.width / 2, box.area.height / 2);
    // A radius above half the shorter side would make the corner circles overlap.
    const float radius = std::clamp(style.radius, 0.0f, std::min(half.x, half.y));
    const bool hasShadow = style.shadow.a > 0, hasBorder = style.borderWidth > 0 && style.border.a > 0;
    // The blur spans at least one pixel, which also keeps it from being zero where it divides
    // below.
    const float blur = std::max(style.shadowBlur, 1 / box.scale);
    const Word shadow = FromColor(style.shadow * box.tint), border = FromColor(style.border * box.tint);
    // Inside this many units from the edge the colour depends on the height alone.
    const float rim = std::max(radius, hasBorder ? style.borderWidth : 0.0f) + 1.5f / box.scale;

    for (int y = std::max(command.top, top_); y < std::min(command.bottom, bottom_); ++y) {
      const Vec2 step = box.fromPixels.right;
      // Colours are taken at the middle of a pixel, hence the 0.5. From here on, point is in the
      // units of the box and counted from its middle.
      Vec2 point = box.fromPixels({static_cast<float>(command.left) + 0.5f, static_cast<float>(y) + 0.5f}) - middle;
      // Unturned boxes have one colour for the inner part of each row.
      int flatFrom = command.right, flatTo = command.right;
      // The shortcut needs a constant height along the row, and a row far enough from the upper
      // and lower edges to be fully covered and free of border. Otherwise flatFrom stays at
      // command.right and is never reached.
      if (step.y == 0 && step.x > 0 && std::abs(point.y) < half.y - (hasBorder ? style.borderWidth : 0.0f) - 1 / box.scale) {
        // For a box 100 wide at scale 1, without radius or border, rim is 1.5. If the first pixel
        // has point.x = -49.5, flatFrom is 1 and flatTo is 98, so 97 pixels are filled at once.
        flatFrom = std::clamp(command.left + static_cast<int>(std::ceil((-half.x + rim - point.x) / step.x)), command.left, command.right);
        flatTo = std::clamp(command.left + static_cast<int>(std::floor((half.x - rim - point.x) / step.x)), flatFrom, command.right);
      }
      for (int x = command.left; x < command.right; ++x, point += step) {
        if (x == flatFrom && flatTo > flatFrom) {
          FillRow(flatFrom, flatTo, y, FillAt(box, point, half), command.blend);
          // One step less than the run, because the loop itself advances x and point once more.
          point += step * static_cast<float>(flatTo - flatFrom - 1);
          x = flatTo - 1;
          continue;
        }
        const float distance = Distance(point, half, radius);
        // Softens the edge over one pixel: the cover is 0.5 on the edge, 1 from half a pixel
        // inside and 0 from half a pixel outside.
        const float cover = std::clamp(0.5f - distance * box.scale, 0.0f, 1.0f);
        Word source = 0;
        // Where the box covers the pixel fully, the shadow is left out, so it doesn't show through
        // a translucent box.
        if (hasShadow && cover < 1) {
          const float away = Distance(point - style.shadowOffset, half, radius + blur * 0.25f);
          // The shadow is at full strength from blur units inside its edge, at half strength on
          // the edge, and gone blur units outside.
          source = Scale(shadow, static_cast<Word>(Smooth(0.5f - away / (2 * blur)) * 256));
        }
        if (cover > 0) {
          Word fill = FillAt(box, point, half);
          if (hasBorder) {
            // The same softening as for cover, with the edge moved inwards by the border's width.
            // The border is laid over the fill, so a translucent border shows the fill beneath.
            const float inner = std::clamp(0.5f - (distance + style.borderWidth) * box.scale, 0.0f, 1.0f);
            if (inner < 1) fill = Between(Over(fill, border), fill, static_cast<Word>(inner * 256));
          }
          source = Over(source, Scale(fill, static_cast<Word>(cover * 256)));
        }
        if (source) Put(At(x, y), source, command.blend);
      }
    }
  }

  static Word FillAt(const PaintBox& box, Vec2 point, Vec2 half) {
    // The y axis of the box points up, so height is 0 at the upper edge and 1 at the lower one.
    const float height = std::clamp((half.y - point.y) / (2 * half.y), 0.0f, 1.0f);
    const Word fill = Mix(box.style.top, box.style.bottom, height, box.tint);
    if (box.style.gloss <= 0 || height > 0.5f) return fill;
    // Light that fades from the upper edge and ends softly at the middle.
    const float light = box.style.gloss * (0.38f - 0.3f * height) * Smooth((0.5f - height) * 12);
    // Multiplying by both alphas lets the light fade along with the box. At height 0.25 and gloss
    // 1, its strength is 0.305 before that.
    return Over(fill, FromColor({1, 1, 1, light * box.tint.a * box.style.top.a}));
  }

  void FillRow(int from, int to, int y, Word source, uint32_t blend) {
    const size_t begin = At(from, y);
    if (!IsPlain(blend)) {
      for (int x = from; x < to; ++x) Put(At(x, y), source, blend);
    } else if (AlphaOf(source) == 255) {
      std::fill_n(pixels_ + begin, to - from, source);
    } else {
      // The source is premultiplied, so it is simply added to what remains of the pixel. That
      // remaining share is the same for the whole run and is computed once.
      const Word rest = 256 - ToShare256(AlphaOf(source));
      for (uint32_t* pixel = pixels_ + begin; pixel != pixels_ + begin + (to - from); ++pixel) *pixel = source + Scale(*pixel, rest);
    }
  }

  // --- Shapes ----------------------------------------------------------------------

  /// One side of a convex shape: positive inside, in pixels.
  struct Side {
    // x and y are a vector of length 1 that points into the shape. For a pixel position p, x * p.x
    // + y * p.y + rest is the distance from the side.
    float x, y, rest;
  };

  // Describes a convex shape by its sides, then finds for each row where it begins and ends and
  // which part is fully covered. That part goes to PaintRow, and the pixels at both ends are
  // softened one by one. Without a map, the shape is filled with its tint.
  void PaintShape(const PaintCommand& command, const MipMap* map) {
    if (command.count > MostCorners || command.top >= bottom_ || command.bottom <= top_) return;
    const PaintCorner* const corners = frame_.corners.data() + command.first;
    float area = 0;
    for (uint32_t i = 0; i < command.count; ++i) {
      const Vec2 a = corners[i].position, b = corners[(i + 1) % command.count].position;
      // Adds up to twice the area, whose sign tells which way round the corners run. The sides use
      // it to point inwards for either direction. A shape without corners gives 0 and is dropped
      // below.
      area += a.x * b.y - b.x * a.y;
    }
    if (std::abs(area) < 1e-6f) return;
    std::array<Side, MostCorners> sides;
    uint32_t sideCount = 0;
    bool isUpright = command.count == 4;
    for (uint32_t i = 0; i < command.count; ++i) {
      const Vec2 a = corners[i].position, b = corners[(i + 1) % command.count].position;
      const float length = std::sqrt((b.x - a.x) * (b.x - a.x) + (b.y - a.y) * (b.y - a.y));
      isUpright &= a.x == b.x || a.y == b.y;
      // Two corners in the same place give no direction and would divide by zero. The remaining
      // sides still bound the shape.
      if (length < 1e-6f) continue;
      const float turn = (area > 0 ? 1 : -1) / length;
      const float x = -(b.y - a.y) * turn, y = (b.x - a.x) * turn;
      sides[sideCount++] = {x, y, -(a.x * x + a.y * y)};
    }
    Sampler sampler{nullptr, {}, {}, command.tint, false};
    if (map) {
      sampler.level = &map->levels[command.mipLevel];
      sampler.mapping = MapTexels(corners, command.count);
      // The texel positions of the corners must be in the units of the chosen level, since they
      // are compared with its size here.
      sampler.bounds = TexelsOf(corners, command.count, *sampler.level);
      // Only then can PaintRow copy texels without tinting or blending them.
      sampler.isOpaque = map->isOpaque && command.tint == 0xFFFFFFFF;
    }

    for (int y = std::max(command.top, top_); y < std::min(command.bottom, bottom_); ++y) {
      const float middle = static_cast<float>(y) + 0.5f;
      // Where a side cuts the row: fully inside from one column on, partly from another.
      float outerFrom = static_cast<float>(command.left), outerTo = static_cast<float>(command.right), innerFrom = outerFrom, innerTo = outerTo;
      for (uint32_t i = 0; i < sideCount; ++i) {
        const auto [sx, sy, rest] = sides[i];
        // The distance of the middle of column 0 from the side. At column x the distance is value
        // + sx * x, which is solved for x below.
        const float value = sy * middle + rest + sx * 0.5f;
        // Upright rectangles get hard edges: a pixel belongs to them or not, by its middle. Other
        // shapes fade from half a pixel outside a side to half a pixel inside.
        const float soft = isUpright ? 0 : 0.5f;
        // This side runs along the row, so it limits the row as a whole, and dividing by sx is
        // impossible.
        if (std::abs(sx) < 1e-6f) {
          if (value < -soft || (isUpright && value <= 0)) outerTo = outerFrom;
          if (value < soft) innerTo = innerFrom;
          continue;
        }
        const float outer = (-soft - value) / sx, inner = (soft - value) / sx;
        if (sx > 0) {
          outerFrom = std::max(outerFrom, outer);
          innerFrom = std::max(innerFrom, inner);
        } else {
          // The right ends are exclusive. An upright shape from x = 2 to x = 5 gives outerFrom 1.5
          // and outerTo 4.5, both rounded up, so columns 2, 3 and 4 are painted.
          outerTo = std::min(outerTo, isUpright ? outer : outer + 1);
          innerTo = std::min(innerTo, inner + 1);
        }
      }
      const int from = std::max(command.left, static_cast<int>(std::ceil(outerFrom))), to = std::min(command.right, static_cast<int>(std::ceil(outerTo)));
      if (from >= to) continue;
      // Clamping keeps from, fullFrom, fullTo and to in ascending order, even if a thin shape has
      // no full part. So no pixel is painted twice.
      int fullFrom = std::clamp(static_cast<int>(std::ceil(innerFrom)), from, to), fullTo = std::clamp(static_cast<int>(std::floor(innerTo)), fullFrom, to);
      if (isUpright) {
        fullFrom = from;
        fullTo = to;
      }
      const auto soften = [&](int x) {
        // The side that cuts off the most decides: a pixel whose middle lies 0.25 outside a side
        // gets cover 0.25, a share of 64 out of 256.
        float cover = 1;
        for (uint32_t i = 0; i < sideCount; ++i)
          cover = std::min(cover, sides[i].x * (static_cast<float>(x) + 0.5f) + sides[i].y * middle + sides[i].rest + 0.5f);
        const Word share = static_cast<Word>(std::clamp(cover, 0.0f, 1.0f) * 256);
        if (share) Put(At(x, y), Scale(sampler.At(x, middle), share), command.blend);
      };
      for (int x = from; x < fullFrom; ++x) soften(x);
      PaintRow(sampler, fullFrom, fullTo, y, command.blend);
      for (int x = fullTo; x < to; ++x) soften(x);
    }
  }

  /// From pixels to texels.
  struct Mapping {
    Vec2 right{0, 0}, down{0, 0}, origin{0, 0};
  };
  static Mapping MapTexels(const PaintCorner* corners, uint32_t count) {
    // Three corners that span the shape fix the mapping.
    const PaintCorner &a = corners[0], &b = corners[1], &c = corners[count - 1];
    const Vec2 p = b.position - a.position, q = c.position - a.position, s = b.texel - a.texel, t = c.texel - a.texel;
    const float determinant = p.x * q.y - p.y * q.x;
    // If the three corners lie on a line, the whole shape shows the texel of the first corner.
    if (std::abs(determinant) < 1e-9f) return {{0, 0}, {0, 0}, a.texel};
    Mapping mapping;
    // Solves for the steps that lead from a to b and from a to c. With p = (10, 0), q = (0, 10), s
    // = (20, 0) and t = (0, 20), right is (2, 0) and down is (0, 2).
    mapping.right = (s * q.y - t * p.y) / determinant;
    mapping.down = (t * p.x - s * q.x) / determinant;
    mapping.origin = a.texel - mapping.right * a.position.x - mapping.down * a.position.y;
    return mapping;
  }

  /// The texels that belong to the shape, the last ones included: what lies beside
  /// them in the texture never shows at its edges.
  struct Texels {
    int left = 0, low = 0, right = 0, high = 0;
  };
  static Texels TexelsOf(const PaintCorner* corners, uint32_t count, const MipMap::Level& level) {
    Vec2 low = corners[0].texel, high = low;
    for (uint32_t i = 1; i < count; ++i) {
      low = glm::min(low, corners[i].texel);
      high = glm::max(high, corners[i].texel);
    }
    // The 0.01 absorbs rounding errors: an edge at 3.995 starts at texel 4, not 3, and in last, an
    // edge at 8.005 ends at texel 7, not 8.
    const auto first = [](float edge, int size) { return std::clamp(static_cast<int>(std::floor(edge + 0.01f)), 0, size - 1); };
    const auto last = [](float edge, int from, int size) { return std::clamp(static_cast<int>(std::ceil(edge - 0.01f)) - 1, from, size - 1); };
    Texels texels;
    texels.left = first(low.x, level.width);
    texels.low = first(low.y, level.height);
    texels.right = last(high.x, texels.left, level.width);
    texels.high = last(high.y, texels.low, level.height);
    return texels;
  }

  struct Sampler {
    const MipMap::Level* level;
    Mapping mapping;
    Texels bounds;
    Word tint;
    bool isOpaque;

    /// Fixed point with 8 bits behind the point, at texel middles.
    void Start(int x, float y, int& u, int& v) const {
      const Vec2 texel = mapping.origin + mapping.right * (static_cast<float>(x) + 0.5f) + mapping.down * y;
      // u and v count 1/65536 of a texel. Taking off 0.5 puts whole numbers at texel middles:
      // position 2.5 gives exactly 2 * 65536.
      u = static_cast<int>(std::lround((texel.x - 0.5f) * 65536));
      v = static_cast<int>(std::lround((texel.y - 0.5f) * 65536));
    }
    // Mixes the four texels around the position. 2.25 * 65536 gives x = 2 and fx = 64, a quarter
    // of the way to texel 3. Neighbours beyond bounds are replaced by the texel at the bound.
    Word Fetch(int u, int v) const {
      const int x = u >> 16, y = v >> 16;
      const Word fx = static_cast<Word>(u >> 8 & 255), fy = static_cast<Word>(v >> 8 & 255);
      const int x0 = std::clamp(x, bounds.left, bounds.right), x1 = std::clamp(x + 1, bounds.left, bounds.right);
      const auto row = [this](int at) { return level->pixels.data() + std::clamp(at, bounds.low, bounds.high) * static_cast<std::ptrdiff_t>(level->width); };
      const uint32_t *const low = row(y), *const high = row(y + 1);
      if (!(fx | fy)) return low[x0];
      return Between(Between(low[x0], low[x1], fx), Between(high[x0], high[x1], fx), fy);
    }
    Word At(int x, float y) const {
      if (!level) return tint;
      int u, v;
      Start(x, y, u, v);
      return Tinted(Fetch(u, v));
    }
    Word Tinted(Word texel) const { return tint == 0xFFFFFFFF ? texel : Multiply(texel, tint); }
  };

  void PaintRow(const Sampler& sampler, int from, int to, int y, uint32_t blend) {
    if (from >= to) return;
    if (!sampler.level) {
      FillRow(from, to, y, sampler.tint, blend);
      return;
    }
    int u, v;
    sampler.Start(from, static_cast<float>(y) + 0.5f, u, v);
    // Rounding each step is off by at most half a unit, so after 2000 pixels the error is below
    // 0.016 texels. Every row starts afresh, so errors don't add up from row to row.
    const int du = static_cast<int>(std::lround(sampler.mapping.right.x * 65536)), dv = static_cast<int>(std::lround(sampler.mapping.right.y * 65536));
    const size_t begin = At(from, y), end = begin + static_cast<size_t>(to - from);
    if (!IsPlain(blend)) {
      for (size_t at = begin; at < end; ++at, u += du, v += dv)
        if (const Word source = sampler.Tinted(sampler.Fetch(u, v))) Put(at, source, blend);
    } else if (sampler.isOpaque) {
      for (size_t at = begin; at < end; ++at, u += du, v += dv) pixels_[at] = sampler.Fetch(u, v);
    } else {
      for (size_t at = begin; at < end; ++at, u += du, v += dv)
        if (const Word source = sampler.Tinted(sampler.Fetch(u, v))) pixels_[at] = Over(pixels_[at], source);
    }
  }

  const PaintFrame& frame_;
  int top_, bottom_, width_;
  uint32_t* pixels_;
  std::vector<std::vector<uint8_t>>& masks_;
  // The newest open mask is masks_[open_ - 1]. drawing_ counts the masks that were begun and not
  // yet ended.
  size_t open_ = 0;
  int drawing_ = 0;
  std::array<bool, 32> sides_{};
};

}  // namespace

// pixels must have room for frame.width * (bottom - top) entries. The contents of masks don't
// matter beforehand; passing the same vector again saves allocating the buffers anew.
void PaintBand(const PaintFrame& frame, int top, int bottom, uint32_t* pixels, std::vector<std::vector<uint8_t>>& masks) {
  Band(frame, top, bottom, pixels, masks).Paint();
}

}  // namespace tansy
