#include "engine/graphics/FrameMaker.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/PixelMath.h"
#include "engine/graphics/Tile.h"

namespace tansy {

namespace {

constexpr float Longest = 1e6f;
/// Rotations by less than this angle, in radians, are ignored, because they move nothing by a whole pixel.
constexpr float SmallestTurn = 1e-5f;

/// Limits a length to the range from 0 to `Longest`. NaN becomes 0.
float Length(float value) { return value > 0 ? std::min(value, Longest) : 0; }
float Offset(float value) { return value < 0 ? -Length(-value) : Length(value); }
int ToColumn(float value) { return static_cast<int>(Offset(value)); }

/// Returns the fraction of a normal distribution that lies within this number of standard deviations from its
/// middle.
float ShareWithin(float deviations) { return std::erf(deviations * 0.70710678f); }

/// Whether the box is a circle that looks the same however it is turned. It is then drawn upright, because
/// upright boxes are painted faster, and a turning circle doesn't have to be painted again in each frame.
bool LooksTheSameTurned(const Area& area, const BoxStyle& style) {
  const float lower = style.lowerRadius < 0 ? style.radius : style.lowerRadius;
  return area.width == area.height && 2 * std::min(style.radius, lower) >= area.width &&
         (style.top == style.bottom || style.gradient == Gradient::Outwards) && style.gloss <= 0 &&
         (style.shadow.a <= 0 || style.shadowOffset == Vec2(0, 0));
}

}  // namespace

// --- The frame ---------------------------------------------------------------

void FrameMaker::Begin(int width, int height, Color background) {
  const PixelArea all{0, 0, std::clamp(width, 1, Texture::LongestSide),
                      std::clamp(height, 1, Texture::LongestSide)};
  frame.Begin(all, all, pixels::ToPixel(background.WithAlpha(1)));
  Begin(static_cast<float>(all.bottom));
}

void FrameMaker::BeginPicture(const PixelArea& seen) {
  constexpr int far = static_cast<int>(Longest);
  frame.Begin({-far, -far, far, far}, seen, 0);
  Begin(0);
}

void FrameMaker::Begin(float zeroRow) {
  zeroRow_ = zeroRow;
  placement = {};
  tint = Color::White;
  tone = {};
  light = {};
  blend = Blend::Normal;
  levelFit = LevelFit::Own;
  clips_.assign(1, {frame.area, false});
  masks_.clear();
  newLevels_.clear();
  seams_.Begin();
}

void FrameMaker::End() {
  while (!masks_.empty()) PopMask();
  MakeLevels();
}

Vec2 FrameMaker::ToPixel(Vec2 local) const {
  const Vec2 point = placement(local);
  return {point.x, zeroRow_ - point.y};
}

Color FrameMaker::LitColor(Color color) const { return light.tone(color * tint) * light.color.WithAlpha(1); }

bool FrameMaker::IsOutOfSight(Vec2 middle, Vec2 reach) const {
  const Vec2 low(frame.seen.left, frame.seen.top), high(frame.seen.right, frame.seen.bottom);
  return masks_.empty() && (middle.x + reach.x < low.x || middle.y + reach.y < low.y ||
                            middle.x - reach.x > high.x || middle.y - reach.y > high.y);
}

bool FrameMaker::IsOutOfSight(const Area& area) const {
  const Vec2 reach = (glm::abs(placement.right) * area.width + glm::abs(placement.up) * area.height) * 0.5f;
  return IsOutOfSight(ToPixel(area.Center()), reach + 2.0f);
}

PaintCommand* FrameMaker::Add(PaintCommand::Kind kind, Vec2 low, Vec2 high) {
  // The soft edges of a shape reach half a pixel beyond its corners.
  PixelArea area{ToColumn(std::floor(low.x - 0.49f)), ToColumn(std::floor(low.y - 0.49f)),
                 ToColumn(std::ceil(high.x + 0.49f)), ToColumn(std::ceil(high.y + 0.49f))};
  area = area.Intersect(clips_.back().area);
  if (!masks_.empty()) area = area.Intersect(masks_.back().limit);
  // Drop commands outside the visible part, except while a mask is open. The area of the mask must not depend
  // on the visible part. Otherwise, all tiles in that area would be painted again whenever the picture moves.
  if (area.IsEmpty()) return nullptr;
  if (masks_.empty() && area.Intersect(frame.seen.Grown(1)).IsEmpty()) return nullptr;

  PaintCommand command;
  command.kind = kind;
  command.area = area;
  command.isSpecial = blend == Blend::Add;
  if (!masks_.empty() && masks_.back().isDrawn) {
    command.mask = static_cast<uint8_t>(masks_.size());
    masks_.back().needed = masks_.back().needed.Unite(area);
  }
  for (size_t i = masks_.size(); i > 0 && !command.target; --i)
    if (!masks_[i - 1].isDrawn) {
      command.target = static_cast<uint8_t>(i);
      masks_[i - 1].drawn = masks_[i - 1].drawn.Unite(area);
    }
  return &frame.commands.emplace_back(command);
}

void FrameMaker::NoteCover(PaintCommand& command, Vec2 low, Vec2 high, float margin) {
  if (command.mask || command.target || command.isSpecial) return;
  // Rounding errors may move an edge that belongs on a whole pixel slightly off it. With this tolerance, the
  // pixel at the edge still counts as covered.
  margin -= 0.01f;
  command.covers = {ToColumn(std::ceil(low.x + margin)), ToColumn(std::ceil(low.y + margin)),
                    ToColumn(std::floor(high.x - margin)), ToColumn(std::floor(high.y - margin))};
}

// --- Clips and masks ---------------------------------------------------------

void FrameMaker::PushClip(const Area& area) {
  const auto isNone = [this](float a, float b) {
    return std::max(std::abs(a), std::abs(b)) <= SmallestTurn * std::sqrt(std::abs(placement.Determinant()));
  };
  const bool isStraight =
      isNone(placement.right.y, placement.up.x) || isNone(placement.right.x, placement.up.y);
  PixelArea clip = clips_.back().area;
  if (isStraight) {
    const Vec2 a = ToPixel({area.x, area.y}), b = ToPixel({area.Right(), area.Top()});
    clip =
        clip.Intersect({ToColumn(std::round(std::min(a.x, b.x))), ToColumn(std::round(std::min(a.y, b.y))),
                        ToColumn(std::round(std::max(a.x, b.x))), ToColumn(std::round(std::max(a.y, b.y)))});
  } else {
    const Color before = std::exchange(tint, Color::White);
    BeginMask(MaskSide::Inside);
    AddBox(area, BoxStyle());
    EndMask();
    tint = before;
  }
  clips_.push_back({clip, !isStraight});
}

void FrameMaker::PopClip() {
  if (clips_.size() == 1) return;
  if (clips_.back().isMask) PopMask();
  clips_.pop_back();
}

PaintCommand& FrameMaker::AddMaskCommand(PaintCommand::Kind kind) {
  PaintCommand command;
  command.kind = kind;
  command.target = static_cast<uint8_t>(masks_.size());
  return frame.commands.emplace_back(command);
}

void FrameMaker::BeginMask(MaskSide side) {
  PixelArea limit = masks_.empty() ? frame.area : masks_.back().limit;
  // If `MostMasks` masks are open already, everything that is drawn until the new mask is popped stays
  // invisible.
  if (masks_.size() >= MostMasks) limit = {};
  masks_.push_back({side, frame.commands.size(), limit});
  AddMaskCommand(PaintCommand::OpenMask);
}

void FrameMaker::EndMask() {
  if (std::all_of(masks_.begin(), masks_.end(), [](const Mask& mask) { return mask.isDrawn; })) return;
  // Pop the masks inside this mask that the caller has forgotten to pop.
  while (masks_.back().isDrawn) PopMask();
  Mask& mask = masks_.back();
  PaintCommand& command = AddMaskCommand(PaintCommand::CloseMask);
  command.isSpecial = mask.side == MaskSide::Outside;
  if (masks_.size() > 1 && masks_[masks_.size() - 2].isDrawn)
    command.mask = static_cast<uint8_t>(masks_.size() - 1);
  mask.isDrawn = true;
  if (mask.side == MaskSide::Inside) mask.limit = mask.limit.Intersect(mask.drawn);
}

void FrameMaker::PopMask() {
  if (masks_.empty()) return;
  if (!masks_.back().isDrawn) EndMask();
  const Mask mask = masks_.back();
  // All commands that are drawn through the mask are known now. Draw the mask only in the pixels where they
  // need it.
  for (size_t i = mask.opened; i < frame.commands.size(); ++i) {
    PaintCommand& command = frame.commands[i];
    if (command.target != masks_.size()) continue;
    const bool isOwn = command.kind == PaintCommand::OpenMask || command.kind == PaintCommand::CloseMask;
    command.area = isOwn ? mask.needed : command.area.Intersect(mask.needed);
  }
  masks_.pop_back();
  if (!masks_.empty() && masks_.back().isDrawn)
    masks_.back().needed = masks_.back().needed.Unite(mask.needed);
}

// --- Boxes -------------------------------------------------------------------

void FrameMaker::AddBox(const Area& area, const BoxStyle& style) {
  const Vec2 corners[] = {ToPixel({area.x, area.y}), ToPixel({area.Right(), area.Top()}),
                          ToPixel({area.x, area.Top()}), ToPixel({area.Right(), area.y})};
  if (!std::all_of(std::begin(corners), std::end(corners), IsSound) || !(area.width > 0 && area.height > 0))
    return;
  float width = glm::length(placement.right), height = glm::length(placement.up);
  const float shadowReach =
      std::abs(style.shadowOffset.x) + std::abs(style.shadowOffset.y) + 1.5f * Length(style.shadowBlur);
  const float farthest = ((area.width + area.height) / 2 + shadowReach) * std::max(width, height);
  if (IsOutOfSight(ToPixel(area.Center()), Vec2(farthest + 2))) return;
  Vec2 right = Vec2(placement.right.x, -placement.right.y) / width,
       up = Vec2(placement.up.x, -placement.up.y) / height;
  if (LooksTheSameTurned(area, style) && std::abs(width - height) < 1e-3f * width &&
      std::abs(glm::dot(right, up)) < 1e-3f) {
    right = {1, 0};
    up = {0, -1};
    // Removes the rounding errors of the rotation, so that the frame doesn't count as changed.
    width = height = std::round(width * 65536) / 65536;
  }
  const float turn = right.x * up.y - right.y * up.x;
  if (!(std::abs(turn) > 1e-3f)) return;

  PaintBox box;
  box.middle = ToPixel(area.Center());
  // `scale` is the mean of the horizontal and the vertical scale; radii, borders and blur are multiplied by
  // it. `box.unit` holds how far the two scales differ from this mean, so that corners and borders are
  // stretched with the box.
  const float scale = std::sqrt(width * height);
  if (std::abs(width - height) > 1e-3f * scale) box.unit = Vec2(width, height) / scale;
  box.toX = Vec2(up.y, -up.x) / (turn * box.unit.x);
  box.toY = Vec2(-right.y, right.x) / (turn * box.unit.y);
  if (std::abs(box.toY.x) < SmallestTurn && std::abs(box.toX.y) < SmallestTurn) box.toY.x = box.toX.y = 0;

  const Vec2 half = Vec2(area.width, area.height) * (scale / 2);
  const auto rounded = [&](float corner) { return std::min({Length(corner) * scale, half.x, half.y}); };
  const float upper = rounded(style.radius),
              lower = style.lowerRadius < 0 ? upper : rounded(style.lowerRadius);
  const float border = style.border.a > 0 ? Length(style.borderWidth) * scale : 0;
  box.outer = RoundArea(half.x, half.y, upper, lower);
  box.isLight = style.gradient == Gradient::Outwards;
  box.isPlain = !box.isLight && box.unit == Vec2(1, 1) && upper == lower;
  box.reach = half + 0.5f / box.unit;
  box.topColor = pixels::ToBytes(LitColor(tone(style.top)));
  box.bottomColor = pixels::ToBytes(LitColor(tone(style.bottom)));
  box.inner = RoundArea(half.x - border, half.y - border, upper - border, lower - border);
  if (border > 0) box.borderColor = pixels::ToBytes(LitColor(tone(style.border)));

  if (style.gloss > 0) {
    const float gap = border + 0.08f * std::min(half.x, half.y), top = half.y - gap, bottom = 0.06f * half.y;
    box.glossRim = RoundArea(half.x - gap, top, upper - gap, lower - gap);
    box.gloss = RoundArea(half.x - gap, (top - bottom) / 2, upper - gap, upper - gap);
    box.glossMiddle = (top + bottom) / 2;
    box.glossStrength = std::min(style.gloss, 1.0f);
  }
  const Vec2 offset = Vec2(Offset(style.shadowOffset.x), Offset(style.shadowOffset.y)) * scale;
  const float blur = Length(style.shadowBlur) * scale;
  if (style.shadow.a > 0 && (blur > 0 || offset != Vec2(0, 0))) {
    // A shadow without blur gets an edge that is as soft as the edges of all other shapes.
    box.shadowSpread = std::max(blur / 2, 0.35f);
    const auto blurred = [&box](float corner) { return std::hypot(corner, 1.8f * box.shadowSpread); };
    box.shadow = RoundArea(half.x, half.y, blurred(upper), blurred(lower));
    box.shadowMiddle = offset;
    box.shadowColor = pixels::ToBytes(LitColor(tone(style.shadow))) *
                      ShareWithin(std::max(half.x, half.y) / box.shadowSpread);
    box.reach = glm::max(box.reach, half + glm::abs(offset) + 3 * box.shadowSpread);
  }
  const float alphas = box.topColor.w + box.bottomColor.w + box.borderColor.w + box.shadowColor.w;
  if (!(alphas > 0) || !IsSound(box.reach)) return;

  const Vec2 far = box.reach * box.unit, reach = glm::abs(right) * far.x + glm::abs(up) * far.y;
  PaintCommand* const command = Add(PaintCommand::Box, box.middle - reach, box.middle + reach);
  if (!command) return;
  command->item = static_cast<uint32_t>(frame.boxes.size());
  frame.boxes.push_back(box);
  const bool isOpaque = std::min(box.topColor.w, box.bottomColor.w) == 255 &&
                        (box.borderColor.w == 0 || box.borderColor.w == 255);
  if (isOpaque && box.toX.y == 0) {
    const Vec2 edge = half * box.unit;
    const float margin = 0.3f * std::max(upper, lower) * std::max(box.unit.x, box.unit.y);
    NoteCover(*command, box.middle - edge, box.middle + edge, margin);
  }
}

}  // namespace tansy
