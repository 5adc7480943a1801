#include "engine/graphics/Painter.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/graphics/BandWorkers.h"
#include "engine/graphics/PaintCommands.h"
#include "engine/graphics/PixelMath.h"

namespace tansy {

namespace {

constexpr int BandHeight = 32;
constexpr int LongestSide = 8192;
/// Coordinates beyond this many pixels are as good as this many.
constexpr float Farthest = 1e6f;
constexpr int FramesBetweenCleanings = 600;

struct PixelArea {
  int left = 0, top = 0, right = 0, bottom = 0;
  bool IsEmpty() const { return left >= right || top >= bottom; }
  PixelArea Cut(const PixelArea& o) const { return {std::max(left, o.left), std::max(top, o.top), std::min(right, o.right), std::min(bottom, o.bottom)}; }
};

bool IsSound(Vec2 v) { return std::abs(v.x) < Farthest && std::abs(v.y) < Farthest; }

}  // namespace

struct Painter::Work {
  PaintFrame frame, last;
  /// Keeps this frame's textures alive until it is painted.
  std::vector<std::shared_ptr<const Texture>> held;
  std::vector<uint32_t> pixels;
  std::vector<std::vector<std::vector<uint8_t>>> masks;
  MipMaps mipMaps;
  BandWorkers workers;

  Affine placement;
  Color tint;
  Blend blend = Blend::Normal;
  std::vector<PixelArea> clips;
  /// Whether each clip is a mask, since it does not lie along the pixels.
  std::vector<bool> clipIsMask;
  int openMasks = 0, drawnMasks = 0;
  int frames = 0;
  /// Corners in pixels, while one shape is added.
  std::vector<Vec2> scratch;

  /// From local units to pixels with y down.
  Vec2 ToPixel(Vec2 local) const {
    const Vec2 point = placement(local);
    return {point.x, static_cast<float>(frame.height) - point.y};
  }
  PixelArea Bounds(std::span<const Vec2> points, float margin) const {
    Vec2 low = points[0], high = points[0];
    for (const Vec2 point : points) {
      low = glm::min(low, point);
      high = glm::max(high, point);
    }
    const auto whole = [](float value) { return static_cast<int>(std::clamp(value, -Farthest, Farthest)); };
    return PixelArea{whole(std::floor(low.x - margin)), whole(std::floor(low.y - margin)), whole(std::ceil(high.x + margin)), whole(std::ceil(high.y + margin))}
        .Cut(clips.back());
  }
  bool LiesAlongPixels() const { return placement.right.y == 0 && placement.up.x == 0; }

  PaintCommand& Add(PaintCommand::Kind kind, const PixelArea& area, const MipMap* texture = nullptr) {
    PaintCommand command;
    command.kind = kind;
    command.blend = static_cast<uint32_t>(blend);
    command.left = area.left;
    command.top = area.top;
    command.right = area.right;
    command.bottom = area.bottom;
    frame.textures.push_back(texture);
    return frame.commands.emplace_back(command);
  }
  void AddShape(const std::shared_ptr<const Texture>& texture, std::span<const Corner> corners);
};

Painter::Painter() : work_(std::make_unique<Work>()) { work_->clips.push_back({}); }
Painter::~Painter() = default;

// --- The frame -------------------------------------------------------------------

void Painter::Begin(int width, int height, Color background) {
  Work& w = *work_;
  w.frame.Clear();
  w.held.clear();
  w.frame.width = std::clamp(width, 1, LongestSide);
  w.frame.height = std::clamp(height, 1, LongestSide);
  w.frame.background = pixels::FromColor(background.WithAlpha(1));
  w.placement = {};
  w.tint = Color::White;
  w.blend = Blend::Normal;
  w.clips.assign(1, {0, 0, w.frame.width, w.frame.height});
  w.clipIsMask.assign(1, false);
  w.openMasks = w.drawnMasks = 0;
}

bool Painter::Finish() {
  Work& w = *work_;
  // What was left open ends with the frame.
  while (w.drawnMasks > 0) EndMask();
  while (w.openMasks > 0) PopMask();
  if (++w.frames % FramesBetweenCleanings == 0) w.mipMaps.Clean();
  if (!w.pixels.empty() && w.frame.Equals(w.last)) {
    w.held.clear();
    return false;
  }
  const int width = w.frame.width, height = w.frame.height;
  const int bands = (height + BandHeight - 1) / BandHeight;
  w.pixels.resize(static_cast<size_t>(width) * static_cast<size_t>(height));
  if (static_cast<int>(w.masks.size()) < bands) w.masks.resize(static_cast<size_t>(bands));
  w.workers.Run(bands, [&w, width, height](int band) {
    const int top = band * BandHeight;
    PaintBand(w.frame, top, std::min(top + BandHeight, height), w.pixels.data() + static_cast<size_t>(top) * static_cast<size_t>(width), w.masks[static_cast<size_t>(band)]);
  });
  std::swap(w.frame, w.last);
  w.held.clear();
  return true;
}

int Painter::Width() const { return work_->last.width; }
int Painter::Height() const { return work_->last.height; }
std::span<const uint32_t> Painter::Pixels() const { return work_->pixels; }

std::shared_ptr<Texture> Painter::Capture() const {
  const int width = Width(), height = Height();
  if (work_->pixels.empty()) return nullptr;
  auto texture = std::make_shared<Texture>(width, height);
  const uint32_t* pixel = work_->pixels.data();
  for (int y = height - 1; y >= 0; --y)
    for (int x = 0; x < width; ++x, ++pixel)
      texture->Row(y)[x] = {static_cast<uint8_t>(*pixel >> 16), static_cast<uint8_t>(*pixel >> 8), static_cast<uint8_t>(*pixel), 255};
  return texture;
}

// --- State -------------------------------------------------------------------------

void Painter::Place(const Affine& toPixels) { work_->placement = toPixels; }
const Affine& Painter::Placement() const { return work_->placement; }
void Painter::Tint(Color tint) { work_->tint = tint; }
Color Painter::CurrentTint() const { return work_->tint; }
void Painter::SetBlend(Blend blend) { work_->blend = blend; }

void Painter::PushClip(const Area& area) {
  Work& w = *work_;
  const bool isMask = !w.LiesAlongPixels();
  const Vec2 ends[] = {w.ToPixel({area.x, area.y}), w.ToPixel({area.Right(), area.Top()})};
  PixelArea clip = w.clips.back();
  if (!isMask) {
    const auto whole = [](float value) { return static_cast<int>(std::lround(std::clamp(value, -Farthest, Farthest))); };
    clip = clip.Cut({whole(std::min(ends[0].x, ends[1].x)), whole(std::min(ends[0].y, ends[1].y)), whole(std::max(ends[0].x, ends[1].x)),
                     whole(std::max(ends[0].y, ends[1].y))});
  } else {
    const Color tint = std::exchange(w.tint, Color::White);
    BeginMask(MaskSide::Inside);
    Box(area, BoxStyle());
    EndMask();
    w.tint = tint;
  }
  w.clips.push_back(clip);
  w.clipIsMask.push_back(isMask);
}

void Painter::PopClip() {
  Work& w = *work_;
  if (w.clips.size() == 1) return;
  if (w.clipIsMask.back()) PopMask();
  w.clips.pop_back();
  w.clipIsMask.pop_back();
}

void Painter::BeginMask(MaskSide side) {
  Work& w = *work_;
  w.Add(PaintCommand::BeginMask, w.clips.back()).isOutside = side == MaskSide::Outside;
  ++w.openMasks;
  ++w.drawnMasks;
}
void Painter::EndMask() {
  Work& w = *work_;
  if (w.drawnMasks == 0) return;
  w.Add(PaintCommand::EndMask, w.clips.back());
  --w.drawnMasks;
}
void Painter::PopMask() {
  Work& w = *work_;
  if (w.openMasks == 0) return;
  if (w.drawnMasks == w.openMasks) EndMask();
  w.Add(PaintCommand::PopMask, w.clips.back());
  --w.openMasks;
}

// --- Drawing -------------------------------------------------------------------------

void Painter::Box(const Area& area, const BoxStyle& style) {
  Work& w = *work_;
  const float determinant = std::abs(w.placement.Determinant());
  if (!(determinant > 1e-12f) || !(area.width > 0) || !(area.height > 0) || !(w.tint.a > 0)) return;
  const Vec2 corners[] = {w.ToPixel({area.x, area.y}), w.ToPixel({area.Right(), area.y}), w.ToPixel({area.Right(), area.Top()}), w.ToPixel({area.x, area.Top()})};
  for (const Vec2 corner : corners)
    if (!IsSound(corner)) return;
  const float scale = std::sqrt(determinant);
  const float reach = style.shadow.a > 0 ? (style.shadowBlur + std::max(std::abs(style.shadowOffset.x), std::abs(style.shadowOffset.y))) * scale : 0;
  const PixelArea bounds = w.Bounds(corners, reach + 1);
  if (bounds.IsEmpty()) return;
  PaintCommand& command = w.Add(PaintCommand::Box, bounds);
  command.first = static_cast<uint32_t>(w.frame.boxes.size());
  // Pixels count y from the top.
  const Affine flipped{{w.placement.right.x, -w.placement.right.y}, {w.placement.up.x, -w.placement.up.y}, {w.placement.origin.x, static_cast<float>(w.frame.height) - w.placement.origin.y}};
  w.frame.boxes.push_back({flipped.Inverse(), scale, area, style, w.tint});
}

void Painter::Picture(const std::shared_ptr<const Texture>& texture, const Area& source, const Area& target) {
  if (!texture) return;
  const Corner corners[] = {{{target.x, target.y}, {source.x, source.y}},
                            {{target.Right(), target.y}, {source.Right(), source.y}},
                            {{target.Right(), target.Top()}, {source.Right(), source.Top()}},
                            {{target.x, target.Top()}, {source.x, source.Top()}}};
  work_->AddShape(texture, corners);
}

void Painter::Shape(const std::shared_ptr<const Texture>& texture, std::span<const Corner> corners) { work_->AddShape(texture, corners); }

void Painter::Work::AddShape(const std::shared_ptr<const Texture>& texture, std::span<const Corner> corners) {
  if (corners.size() < 3 || !(tint.a > 0)) return;
  const uint32_t first = static_cast<uint32_t>(frame.corners.size());
  std::vector<Vec2>& points = scratch;
  points.clear();
  for (const Corner& corner : corners) {
    points.push_back(ToPixel(corner.position));
    if (!IsSound(points.back()) || !IsSound(corner.texel)) return;
  }
  const PixelArea bounds = Bounds(points, 1);
  if (bounds.IsEmpty()) return;
  const MipMap* const map = texture ? &mipMaps.Of(texture) : nullptr;
  PaintCommand& command = Add(PaintCommand::Shape, bounds, map);
  command.first = first;
  command.count = static_cast<uint32_t>(corners.size());
  command.tint = pixels::FromColor(tint);
  float level = 1;
  if (map) {
    held.push_back(texture);
    command.texture = texture->Id();
    command.textureVersion = texture->Version();
    // The level whose texels are about as large as pixels.
    const Vec2 texels = corners[1].texel - corners[0].texel, steps = points[1] - points[0];
    const float length = std::sqrt(steps.x * steps.x + steps.y * steps.y), spanned = std::sqrt(texels.x * texels.x + texels.y * texels.y);
    const int wanted = length > 0 && spanned > 0 ? static_cast<int>(std::lround(std::log2(spanned / length) - 0.1f)) : 0;
    command.mipLevel = static_cast<uint32_t>(std::clamp(wanted, 0, static_cast<int>(map->levels.size()) - 1));
    level = static_cast<float>(1u << command.mipLevel);
  }
  for (size_t i = 0; i < corners.size(); ++i) frame.corners.push_back({points[i], corners[i].texel / level});
}

// --- Comparing -----------------------------------------------------------------------

namespace {

template <class T>
bool SameBytes(const std::vector<T>& a, const std::vector<T>& b) {
  return a.size() == b.size() && (a.empty() || std::memcmp(a.data(), b.data(), a.size() * sizeof(T)) == 0);
}

}  // namespace

bool PaintFrame::Equals(const PaintFrame& other) const {
  static_assert(std::has_unique_object_representations_v<PaintCommand>);
  return width == other.width && height == other.height && background == other.background && SameBytes(commands, other.commands) &&
         SameBytes(boxes, other.boxes) && SameBytes(corners, other.corners);
}

void PaintFrame::Clear() {
  commands.clear();
  boxes.clear();
  corners.clear();
  textures.clear();
}

}  // namespace tansy
