/*
 * Records boxes and pictures as a list of pieces and replays them in the order in which they were
 * added, so later pieces cover earlier ones. Ovals, ellipses, shadows and clips all start as a
 * box, and some then alter the piece that was just added. Each clip needs its matching
 * `EndInside`, because nothing else here takes the mask away again. The random generator for the
 * drawings repeats its numbers for the same seed.
 */
#include "game/map/land/Sketch.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/Assets.h"

namespace tansy {

float Scatter::Unit() {
  state_ ^= state_ << 13;
  state_ ^= state_ >> 17;
  state_ ^= state_ << 5;
  // Use only the upper 24 bits, as many as a float holds exactly. The result therefore can't be
  // rounded up to 1, and `Index` stays below its count.
  return static_cast<float>(state_ >> 8) / static_cast<float>(1 << 24);
}

Affine Sketch::PlacementOf(Vec2 place, const How& how) {
  const float angle = glm::radians(how.degrees), cos = std::cos(angle), sin = std::sin(angle);
  const float side = how.mirrored ? -1.0f : 1.0f;
  // Mirroring flips the sideways axis before the turn, so the pivot stays at `place`.
  return {{cos * side, sin * side}, {-sin, cos}, place};
}

void Sketch::Box(Vec2 place, Vec2 size, const BoxStyle& style, const How& how) {
  const Vec2 corner = -how.pivot * size;
  pieces_.push_back({.placement = PlacementOf(place, how),
                     .area = {corner.x, corner.y, size.x, size.y},
                     .style = style,
                     .tint = how.tint});
}

void Sketch::Oval(Vec2 middle, Vec2 size, BoxStyle style) {
  style.radius = std::min(size.x, size.y) / 2;
  Box(middle, size, style, Centered());
}

void Sketch::Ellipse(Vec2 middle, Vec2 size, BoxStyle style) {
  Oval(middle, Vec2(size.x), style);
  // The oval was added as a circle with the diameter `size.x`, and changing the length of its
  // upward axis makes it an ellipse. A width of 0 gives the factor 0, not a division by zero.
  pieces_.back().placement.up *= size.x > 0 ? size.y / size.x : 0;
}

void Sketch::Picture(std::string_view name, Vec2 place, float height, const How& how) {
  std::shared_ptr<const Sprite> sprite = Assets::Load<Sprite>(name);
  if (!sprite || sprite->area.height <= 0) return;
  const Vec2 size = sprite->Size() * (height / sprite->area.height), corner = -how.pivot * size;
  pieces_.push_back({.kind = Piece::Kind::Picture,
                     .placement = PlacementOf(place, how),
                     .area = {corner.x, corner.y, size.x, size.y},
                     .sprite = std::move(sprite),
                     .tint = how.tint,
                     .saturation = how.saturation});
}

void Sketch::Shadow(Vec2 foot, float width) {
  const Color dark = Hex(0x23400f, 0.47f);
  Ellipse(foot + Vec2(0, 0.02f * width), {width, 0.16f * width + 0.06f},
          {.top = dark, .bottom = dark.WithAlpha(0), .gradient = Gradient::Outwards});
}

void Sketch::BeginInside(Vec2 middle, Vec2 size, float radius) {
  Box(middle, size, {.radius = radius}, Centered());
  pieces_.back().kind = Piece::Kind::BeginInside;
}

void Sketch::EndInside() { pieces_.push_back({.kind = Piece::Kind::EndInside}); }

void Sketch::Paint(Painter& painter) const {
  // Keep the painter's own placement and tint, because the loop replaces them for each piece and
  // every piece has to start from the same base.
  const Affine placement = painter.Placement();
  const Color tint = painter.CurrentTint();
  for (const Piece& piece : pieces_) {
    painter.SetPlacement(placement * piece.placement);
    switch (piece.kind) {
      case Piece::Kind::Box:
        painter.SetTint(tint * piece.tint);
        painter.Box(piece.area, piece.style);
        break;
      case Piece::Kind::Picture:
        painter.SetTint(tint * piece.tint);
        painter.SetTone({.saturation = piece.saturation});
        painter.Picture(piece.sprite->texture, piece.sprite->area, piece.area);
        // Reset the tone, so that the saturation of this picture doesn't carry over to the next
        // box.
        painter.SetTone({});
        break;
      case Piece::Kind::BeginInside:
        painter.SetTint(Color::White);
        painter.BeginMask(MaskSide::Inside);
        painter.Box(piece.area, piece.style);
        painter.EndMask();
        break;
      case Piece::Kind::EndInside:
        painter.PopMask();
        break;
    }
  }
}

}  // namespace tansy
