/*
 * Turns pictures and polygons into shape commands of the frame. Most calls end in the AddShape
 * that takes Texels: it moves the corners to pixels, adds a clipped command, works out which texel
 * each pixel shows, and adds soft sides where edges need them. Commands, shapes, levels and sides
 * refer to one another by index, so an index is taken just before its entry is pushed. FindTexels
 * may pick a level that has no pixels yet; End fills it through MakeLevels.
 */
#include "engine/graphics/FrameMaker.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/PaintWorkers.h"
#include "engine/graphics/PixelMath.h"

namespace tansy {

namespace {

// Twice the signed area of the triangle between both vectors. The sign tells in which direction
// `b` is turned from `a`.
float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

/// A range of texels, the pixels of a texture, along one axis. It contains all texels that a picture shows,
/// even if only in part.
struct TexelSpan {
  int from, count;
};
// The ends may come in either order, as in a mirrored picture. The tolerance of 0.01 keeps
// rounding errors from adding a texel: 3.995 to 8.004 gives texels 4 to 7. At least one texel is
// returned, and none beyond `size`.
TexelSpan SpanOf(float a, float b, int size) {
  const int from = std::clamp(static_cast<int>(std::floor(std::min(a, b) + 0.01f)), 0, size - 1);
  const int to = std::clamp(static_cast<int>(std::ceil(std::max(a, b) - 0.01f)), from + 1, size);
  return {from, to - from};
}

// The casts cut off fractions.
PixelArea WholePixels(Vec2 low, Vec2 high) {
  return {static_cast<int>(low.x), static_cast<int>(low.y), static_cast<int>(high.x),
          static_cast<int>(high.y)};
}

}  // namespace

bool FrameMaker::IsWaitingFor(const Texture& texture) {
  const bool isComing = texture.IsComing();
  // Once set, the mark stays for the whole frame, even if later textures are ready.
  frame.isWaiting |= isComing;
  return isComing;
}

void FrameMaker::AddPicture(const std::shared_ptr<const Texture>& texture, const Area& source,
                            const Area& target) {
  // The source is checked before SpanOf casts it to int, because casting NaN or a number beyond
  // the range of int is undefined.
  if (!texture || IsWaitingFor(*texture) || !IsSound({source.x, source.y}) ||
      !IsSound({source.Right(), source.Top()}))
    return;
  const Corner corners[] = {{{target.x, target.y}, {source.x, source.y}},
                            {{target.Right(), target.y}, {source.Right(), source.y}},
                            {{target.Right(), target.Top()}, {source.Right(), source.Top()}},
                            {{target.x, target.Top()}, {source.x, source.Top()}}};
  const TexelSpan across = SpanOf(source.x, source.Right(), texture->Width()),
                  up = SpanOf(source.y, source.Top(), texture->Height());
  AddShape({texture, {across.from, up.from, across.count, up.count}}, corners);
}

void FrameMaker::AddShape(const std::shared_ptr<const Texture>& texture, std::span<const Corner> corners) {
  if (texture && IsWaitingFor(*texture)) return;
  if (texture)
    AddShape({texture, {0, 0, texture->Width(), texture->Height()}, false}, corners);
  else
    AddShape(Texels(), corners);
}

void FrameMaker::AddLevel(const std::shared_ptr<const TextureLevel>& level, uint64_t sum,
                          std::span<const Corner> corners) {
  AddShape({nullptr, {0, 0, level->width, level->height}, true, level, sum}, corners);
}

// Draws the level with one texel per pixel. Only the shift of the placement counts, not its
// rotation or scale.
void FrameMaker::AddLevel(const std::shared_ptr<const TextureLevel>& level, uint64_t sum,
                          const PixelArea& area, Vec2 corner) {
  PaintShape shape;
  shape.tint = pixels::ToPixel(LitColor(Color::White));
  const Vec2 origin = ToPixel({0, 0}), low = origin + Vec2(area.left, area.top),
             high = origin + Vec2(area.right, area.bottom);
  if (shape.tint >> 24 == 0 || !IsSound(low) || !IsSound(high)) return;
  PaintCommand* const command = Add(PaintCommand::Shape, low, high);
  if (!command) return;
  command->item = static_cast<uint32_t>(frame.shapes.size());
  // Add has widened the area for soft edges. This shape has no sides to limit it, so the area is
  // cut back to its exact size.
  command->area = command->area.Intersect(WholePixels(low, high));
  if (shape.tint >> 24 == 255 && level->isOpaque) NoteCover(*command, low, high, 0);
  // The last argument is the texel at pixel (0, 0). With an origin of 100 and a corner of -5,
  // pixel 95 shows texel 0.
  SetTexels(shape, {nullptr, {0, 0, level->width, level->height}, true, level, sum}, {1, 0}, {0, 1},
            -origin - corner);
  frame.shapes.push_back(shape);
}

void FrameMaker::AddShape(Texels texels, std::span<const Corner> corners) {
  PaintShape shape;
  shape.tint = pixels::ToPixel(LitColor(Color::White));
  if (corners.size() < 3 || shape.tint >> 24 == 0) return;
  points_.clear();
  Vec2 low(0, 0), high(0, 0);
  for (const Corner& corner : corners) {
    // Round to 1/256 pixel. So a corner that is off a whole pixel only by a rounding error is moved onto it.
    const Vec2 point = glm::round(ToPixel(corner.position) * 256.0f) / 256.0f;
    // Returns before anything is added, so a bad corner leaves no half-finished shape in the
    // frame.
    if (!IsSound(point) || !IsSound(corner.texel)) return;
    low = points_.empty() ? point : glm::min(low, point);
    high = points_.empty() ? point : glm::max(high, point);
    points_.push_back(point);
  }
  // The area is signed: it is negative if the corners run the other way round, which AddSides has
  // to know.
  float area = 0, longest = std::max(high.x - low.x, high.y - low.y);
  for (size_t i = 0; i < points_.size(); ++i) {
    const Vec2 next = points_[(i + 1) % points_.size()];
    area += Cross(points_[i] - low, next - low) / 2;
    longest = std::max(longest, glm::distance(points_[i], next));
  }
  // Too thin to be seen. This also keeps the divisions by `longest` and, in FindTexels, by the
  // triangle's area away from 0.
  if (std::abs(area) < 1e-4f) return;
  // The most that the shape can cover of a single pixel. A sliver 10 pixels long with an area of 2
  // gets 2 / 10 = 0.2, and a square with sides of 0.5 gets 0.5 * 0.5 = 0.25.
  shape.mostCover = std::min(std::abs(area) / longest, 1.0f) * std::min(longest, 1.0f);

  PaintCommand* const command = Add(PaintCommand::Shape, low, high);
  if (!command) return;
  command->item = static_cast<uint32_t>(frame.shapes.size());
  // Must come before the test for opacity, because it chooses the level that is tested.
  if (texels.texture || texels.level) FindTexels(shape, texels, corners);
  const bool isOpaque = shape.tint >> 24 == 255 && (!texels.level || texels.level->isOpaque);
  // A polygon that fills its bounding box is an upright rectangle. Only then may the whole box
  // count as hiding what lies below.
  const bool isStraight = std::abs(area) > 0.9999f * (high.x - low.x) * (high.y - low.y);
  if (isOpaque && isStraight) NoteCover(*command, low, high, 0);
  shape.firstSide = static_cast<uint32_t>(frame.sides.size());
  frame.shapes.push_back(shape);
  const auto isCorner = [&](Vec2 point) {
    return (point.x == low.x || point.x == high.x) && (point.y == low.y || point.y == high.y);
  };
  // A rectangle whose edges lie on whole pixels covers no pixel in part. It needs no sides, because the
  // command's area describes it completely, and no seam can show between it and its neighbours.
  if (isStraight && points_.size() == 4 && low == glm::round(low) && high == glm::round(high) &&
      std::all_of(points_.begin(), points_.end(), isCorner))
    command->area = command->area.Intersect(WholePixels(low, high));
  else
    AddSides(area < 0);
}

void FrameMaker::FindTexels(PaintShape& shape, Texels& texels, std::span<const Corner> corners) {
  // Calculate which texel each pixel of the shape shows. Three corners are enough for this. The three that
  // form the largest triangle give the smallest rounding errors.
  size_t second = 1;
  float most = 0;
  // Tries the triangles that corner 0 forms with each pair of neighbouring corners.
  for (size_t i = 1; i + 1 < points_.size(); ++i) {
    const float spanned = std::abs(Cross(points_[i] - points_[0], points_[i + 1] - points_[0]));
    if (spanned <= most) continue;
    most = spanned;
    second = i;
  }
  const Vec2 a = points_[second] - points_[0], b = points_[second + 1] - points_[0];
  const Vec2 texelA = corners[second].texel - corners[0].texel,
             texelB = corners[second + 1].texel - corners[0].texel;
  const float spanned = Cross(a, b);
  // Solves right * a.x + down * a.y = texelA, and the same for `b`. If 50 texels are spread over
  // 100 pixels both ways, `right` is (0.5, 0) and `down` is (0, 0.5).
  const Vec2 right = (texelA * b.y - texelB * a.y) / spanned, down = (texelB * a.x - texelA * b.x) / spanned;

  if (!texels.level) {
    // The scale is the number of pixels per texel, along the width and the height of the picture.
    const float texelsInPixel = std::abs(Cross(right, down));
    // Inverts the mapping: steps of 0.5 texels give 0.5 / 0.25 = 2 pixels per texel.
    Vec2 scale = texelsInPixel > 1e-9f
                     ? Vec2(std::hypot(down.y, right.y), std::hypot(down.x, right.x)) / texelsInPixel
                     : Vec2(1, 1);
    // Rounds the larger scale up to a power of two, at most 1, so that shapes of similar size
    // share a level. For example, 0.3 becomes 0.5.
    if (!texels.hasOwnSize)
      scale = Vec2(std::min(std::exp2(std::ceil(std::log2(std::max(scale.x, scale.y)))), 1.0f));
    const auto level = texels.texture->Levels().For(*texels.texture, texels.area, scale, levelFit);
    // The command added last is the one this shape belongs to. MakeLevels needs its index to take
    // back its cover if the level turns out to be transparent.
    if (level->pixels.empty()) newLevels_.push_back({texels.texture, level, frame.commands.size() - 1});
    texels.level = level;
    texels.sum = texels.texture->Id();
    shape.textureVersion = texels.texture->Version();
  }
  SetTexels(shape, texels, right, down, corners[0].texel - right * points_[0].x - down * points_[0].y);
}

void FrameMaker::SetTexels(PaintShape& shape, const Texels& texels, Vec2 right, Vec2 down, Vec2 first) {
  const TexelArea& area = texels.area;
  // Converts texels of the texture to pixels of the level. If the area starts at 40 and is 200
  // wide, and the level is 100 wide, texel 60 becomes (60 - 40) * 0.5 = 10.
  const Vec2 ratio(static_cast<float>(texels.level->width) / static_cast<float>(area.width),
                   static_cast<float>(texels.level->height) / static_cast<float>(area.height));
  const Vec2 start(static_cast<float>(area.left), static_cast<float>(area.low));
  shape.texels = area;
  shape.tone = pixels::ToneShares(tone.saturation * light.tone.saturation, tone.value * light.tone.value);
  shape.toRight = right * ratio;
  shape.toDown = down * ratio;
  shape.texel = (first - start) * ratio;
  shape.texture = texels.sum;
  shape.level = static_cast<uint32_t>(frame.levels.size());
  frame.levels.push_back(texels.level);
}

void FrameMaker::MakeLevels() {
  // All resized copies of the same texture are made by one thread, because smaller ones are made from larger
  // ones.
  std::vector<std::vector<const NewLevel*>> textures;
  // Counts the source texels as a measure of the work, which is passed to Run.
  size_t pixels = 0;
  for (const NewLevel& one : newLevels_) {
    if (!one.level->pixels.empty()) continue;
    pixels += static_cast<size_t>(one.level->area.width) * static_cast<size_t>(one.level->area.height);
    const auto known = std::ranges::find_if(
        textures, [&one](const auto& levels) { return levels.front()->texture == one.texture; });
    (known == textures.end() ? textures.emplace_back() : *known).push_back(&one);
  }
  PaintWorkers::Run(static_cast<int>(textures.size()), pixels, [&textures](int i) {
    for (const NewLevel* one : textures[static_cast<size_t>(i)])
      one->texture->Levels().MakePixels(*one->texture, *one->level);
  });
  // Until now, each command with a new texture level was assumed to hide everything below it. Correct this
  // for the levels that turned out to be transparent.
  for (const NewLevel& one : newLevels_)
    if (!one.level->isOpaque) frame.commands[one.command].covers = {};
  // Cleared only now, because `textures` holds pointers into this list.
  newLevels_.clear();
}

void FrameMaker::AddSides(bool isTurnedOver) {
  for (size_t i = 0; i < points_.size(); ++i) {
    Vec2 from = points_[i], to = points_[(i + 1) % points_.size()];
    // Makes all shapes run in the same direction, so that the normal below points into the shape.
    if (isTurnedOver) std::swap(from, to);
    const float length = glm::distance(from, to);
    // Two equal corners in a row have no direction, and the division below would fail.
    if (length == 0) continue;
    const Vec2 inwards = Vec2(from.y - to.y, to.x - from.x) / length;
    // The third number makes the side yield the distance of a point from the edge, positive
    // inside. From (2, 3) to (10, 3) it is (0, 1, -3), so a point at y = 5 lies 2 pixels inside.
    frame.sides.push_back({inwards.x, inwards.y, -glm::dot(inwards, from), PaintSide::Soft});
    // Relies on AddShape having pushed the shape just before.
    ++frame.shapes.back().sideCount;
    seams_.Add(frame, from, to);
  }
}

}  // namespace tansy
