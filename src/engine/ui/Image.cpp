#include "engine/ui/Image.h"

#include <array>
#include <cmath>

#include "engine/graphics/Painter.h"

namespace tansy {

COMPONENT(Image)
DERIVED_MEMBERS_OF(Image, Graphic, sprite_, box_, edge_, type_, keepAspect_, fillAmount_, fillMethod_,
                   fillOrigin_, fillClockwise_, pixelsPerUnit_)

namespace {

/// A sprite with this `pixelsPerUnit` has a natural size of one interface unit per pixel. With twice the
/// value, it is half as large.
constexpr float NaturalPixels = 100;

/// Returns the wedge between two angles in degrees, like a slice of a pie. Its tip is at `pivot`. It is long
/// enough to reach beyond the image, which covers the square from (0, 0) to (1, 1).
std::array<Corner, 4> Wedge(Vec2 pivot, float from, float to) {
  const auto far = [pivot](float degrees) {
    const float angle = glm::radians(degrees);
    return Corner{pivot + 3.0f * Vec2(std::cos(angle), std::sin(angle)), {}};
  };
  return {Corner{pivot, {}}, far(from), far((from + to) / 2), far(to)};
}

/// The geometry of a radial fill: its centre, the direction in which it starts (0 is right, 90 is up), and
/// the angle that a full image covers, clockwise from there. Angles are in degrees.
struct Turn {
  Vec2 pivot;
  float start;
  float degrees;
};

Turn TurnOf(FillMethod method, int origin) {
  const int place = ((origin % 4) + 4) % 4;
  constexpr Vec2 corners[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
  constexpr Vec2 sides[] = {{0.5f, 0}, {0, 0.5f}, {0.5f, 1}, {1, 0.5f}};
  const auto quarters = static_cast<float>(90 * place);
  if (method == FillMethod::Radial90) return {corners[place], 90 - quarters, 90};
  if (method == FillMethod::Radial180) return {sides[place], 180 - quarters, 180};
  return {{0.5f, 0.5f}, quarters - 90, 360};
}

}  // namespace

float Image::PixelsPerUnit() const {
  if (pixelsPerUnit_ > 0) return pixelsPerUnit_;
  return sprite_ && sprite_->pixelsPerUnit > 0 ? sprite_->pixelsPerUnit / NaturalPixels : 1;
}

void Image::SetSprite(std::shared_ptr<const Sprite> sprite) {
  const Vec2 before = PreferredSize();
  GetNode().SetLook(sprite_, std::move(sprite));
  if (PreferredSize() != before) GetNode().LayoutChanged();
}

void Image::SetPixelsPerUnit(float pixels) {
  if (std::exchange(pixelsPerUnit_, pixels) != pixels) GetNode().LayoutChanged();
}

Vec2 Image::PreferredSize() const { return sprite_ ? sprite_->Size() / PixelsPerUnit() : Vec2(0, 0); }

void Image::SetNativeSize() {
  if (!sprite_) return;
  GetRect()->SetAnchorMax(GetRect()->AnchorMin());
  GetRect()->SetSizeDelta(PreferredSize());
}

Area Image::Frame() const {
  Area area = GetRect()->LocalArea();
  if (!keepAspect_ || !sprite_ || sprite_->area.width <= 0 || sprite_->area.height <= 0) return area;
  const Vec2 size =
      sprite_->Size() * std::min(area.width / sprite_->area.width, area.height / sprite_->area.height);
  const Vec2 rest = (Vec2(area.width, area.height) - size) * GetRect()->Pivot();
  return {area.x + rest.x, area.y + rest.y, size.x, size.y};
}

void Image::Paint(Painter& painter) {
  TintOwn(painter);
  if (sprite_ && type_ == ImageType::Simple) edge_.Paint(painter, sprite_->texture, sprite_->area, Frame());
  PaintWhole(painter);
}

void Image::PaintShape(Painter& painter) const {
  // For a box, leave out the shadow and the border, since they are not part of its shape.
  if (sprite_)
    PaintWhole(painter);
  else
    painter.Box(Frame(), {.radius = box_.radius});
}

void Image::PaintWhole(Painter& painter) const {
  const bool sliced = sprite_ && type_ == ImageType::Sliced && sprite_->border != Vec4(0, 0, 0, 0);
  if (type_ == ImageType::Filled)
    PaintFilled(painter);
  else if (sliced)
    PaintSlices(painter);
  else if (sprite_ && type_ == ImageType::Tiled)
    PaintTiles(painter);
  else
    PaintPart(painter, {0, 0, 1, 1});
}

void Image::PaintFilled(Painter& painter) const {
  if (fillAmount_ <= 0) return;
  const float rest = 1 - fillAmount_;
  if (rest <= 0) {
    PaintPart(painter, {0, 0, 1, 1});
  } else if (fillMethod_ == FillMethod::Horizontal || fillMethod_ == FillMethod::Vertical) {
    PaintBar(painter);
  } else {
    const Turn turn = TurnOf(fillMethod_, fillOrigin_);
    const float shown =
        fillClockwise_ ? turn.start - turn.degrees * fillAmount_ : turn.start - turn.degrees * rest;
    // A wedge of more than half a turn is not convex. In that case, cut out the missing part instead.
    const bool most = turn.degrees * fillAmount_ > 180;
    const float begin = fillClockwise_ ? turn.start : turn.start - turn.degrees;
    const float end = fillClockwise_ ? turn.start - turn.degrees : turn.start;
    const Area frame = Frame();
    const Affine placement = painter.Placement();
    const Color tint = painter.CurrentTint();
    painter.BeginMask(most ? MaskSide::Outside : MaskSide::Inside);
    painter.SetPlacement(placement * Affine{{frame.width, 0}, {0, frame.height}, {frame.x, frame.y}});
    painter.SetTint(Color::White);
    painter.Shape(nullptr, Wedge(turn.pivot, shown, most ? end : begin));
    painter.EndMask();
    painter.SetPlacement(placement);
    painter.SetTint(tint);
    PaintPart(painter, {0, 0, 1, 1});
    painter.PopMask();
  }
}

void Image::PaintBar(Painter& painter) const {
  const int axis = fillMethod_ == FillMethod::Horizontal ? 0 : 1;
  const bool fromEnd = fillOrigin_ != 0;
  Vec2 corner(0, 0), size(1, 1);
  size[axis] = fillAmount_;
  if (fromEnd) corner[axis] = 1 - fillAmount_;
  const Area frame = Frame();
  const Vec2 whole(frame.width, frame.height);
  const float ends = std::min(2 * box_.radius, std::min(whole.x, whole.y));
  if (sprite_ || whole[axis] * fillAmount_ >= ends) {
    PaintPart(painter, {corner.x, corner.y, size.x, size.y});
    return;
  }
  // The filled part is shorter than its two round ends together. So draw a part that is as long as both ends,
  // and shift it so that the surplus lies outside the bar, where a mask hides it.
  size[axis] = ends / whole[axis];
  if (!fromEnd) corner[axis] = fillAmount_ - size[axis];
  const Color tint = painter.CurrentTint();
  painter.SetTint(Color::White);
  painter.BeginMask(MaskSide::Inside);
  PaintShape(painter);
  painter.EndMask();
  painter.SetTint(tint);
  PaintPart(painter, {corner.x, corner.y, size.x, size.y});
  painter.PopMask();
}

void Image::PaintPart(Painter& painter, const Area& part) const {
  const auto cut = [&part](const Area& whole) {
    return Area{whole.x + whole.width * part.x, whole.y + whole.height * part.y, whole.width * part.width,
                whole.height * part.height};
  };
  if (sprite_)
    painter.Picture(sprite_->texture, cut(sprite_->area), cut(Frame()));
  else
    painter.Box(cut(Frame()), box_);
}

void Image::PaintSlices(Painter& painter) const {
  const Area frame = Frame(), source = sprite_->area;
  const Vec4 border = sprite_->border;
  // If the borders don't fit beside one another, shrink them by the same factor.
  const float scale = std::min({1 / PixelsPerUnit(), frame.width / std::max(border.x + border.z, 1.0f),
                                frame.height / std::max(border.y + border.w, 1.0f)});
  const std::array<float, 4> fromX{source.x, source.x + border.x, source.Right() - border.z, source.Right()};
  const std::array<float, 4> fromY{source.y, source.y + border.y, source.Top() - border.w, source.Top()};
  const std::array<float, 4> toX{frame.x, frame.x + border.x * scale, frame.Right() - border.z * scale,
                                 frame.Right()};
  const std::array<float, 4> toY{frame.y, frame.y + border.y * scale, frame.Top() - border.w * scale,
                                 frame.Top()};
  // If the image is rotated, the edges of its pieces are soft. Neighbouring pieces then overlap
  // by a part of a pixel, chosen so that both together are as opaque there as a single piece.
  const Affine& placement = painter.Placement();
  const bool straight = placement.right.y == 0 && placement.up.x == 0;
  const float alpha = std::clamp(painter.CurrentTint().a, 0.01f, 1.0f),
              cover = (1 - std::sqrt(1 - alpha)) / alpha;
  const float overlap = straight ? 0 : (cover - 0.5f) / std::max(glm::length(placement.right), 1e-3f);
  for (size_t row = 0; row < 3; ++row)
    for (size_t column = 0; column < 3; ++column) {
      const Vec2 from(fromX[column], fromY[row]), size = Vec2(fromX[column + 1], fromY[row + 1]) - from;
      const Vec2 to(toX[column], toY[row]), room = Vec2(toX[column + 1], toY[row + 1]) - to;
      if (std::min({size.x, size.y, room.x, room.y}) <= 0) continue;
      const Vec2 before(column > 0 ? overlap : 0, row > 0 ? overlap : 0),
          after(column < 2 ? overlap : 0, row < 2 ? overlap : 0);
      const Vec2 texels = size / room, start = from - before * texels,
                 length = size + (before + after) * texels;
      painter.Picture(
          sprite_->texture, {start.x, start.y, length.x, length.y},
          {to.x - before.x, to.y - before.y, room.x + before.x + after.x, room.y + before.y + after.y});
    }
}

void Image::PaintTiles(Painter& painter) const {
  // The most tiles per row and column, so that tiny tiles don't slow down the frame.
  constexpr float Most = 64;
  const Area frame = Frame();
  const Vec2 tile = glm::max(PreferredSize(), Vec2(frame.width, frame.height) / Most);
  if (tile.x <= 0 || tile.y <= 0) return;
  for (float y = 0; y < frame.height; y += tile.y)
    for (float x = 0; x < frame.width; x += tile.x) {
      const Vec2 size = glm::min(tile, Vec2(frame.width - x, frame.height - y));
      const Area source{sprite_->area.x, sprite_->area.y, sprite_->area.width * size.x / tile.x,
                        sprite_->area.height * size.y / tile.y};
      painter.Picture(sprite_->texture, source, {frame.x + x, frame.y + y, size.x, size.y});
    }
}

}  // namespace tansy
