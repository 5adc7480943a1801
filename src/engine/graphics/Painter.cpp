#include "engine/graphics/Painter.h"

#include <algorithm>

#include "engine/graphics/Band.h"
#include "engine/graphics/BandWorkers.h"
#include "engine/graphics/FrameMaker.h"

namespace tansy {

namespace {

constexpr int BandHeight = 32;
/// Less is painted sooner than other threads wake up.
constexpr int FewPixels = 1 << 16;

}  // namespace

struct Painter::Work {
  FrameMaker maker;
  std::vector<uint32_t> pixels;
  int width = 0, height = 0;
  bool isBegun = false;
  /// What each band of the painted frame and of the new one shows.
  std::vector<uint64_t> painted, wanted;
  std::vector<int> changed;
  std::array<Band::Masks, BandWorkers::Most> masks;
  BandWorkers workers;

  void PaintBand(int band, int worker) {
    const int top = band * BandHeight, bottom = std::min(top + BandHeight, height);
    uint32_t* const rows = pixels.data() + static_cast<size_t>(top) * static_cast<size_t>(width);
    Band(maker.frame, top, bottom, rows, masks[static_cast<size_t>(worker)]).Paint();
  }
};

Painter::Painter() : work_(std::make_unique<Work>()) { work_->maker.Begin(1, 1, Color::Black); }
Painter::~Painter() = default;

void Painter::Begin(int width, int height, Color background) {
  work_->maker.Begin(width, height, background);
  work_->isBegun = true;
}

void Painter::Place(const Affine& toPixels) { work_->maker.placement = toPixels; }
const Affine& Painter::Placement() const { return work_->maker.placement; }
void Painter::Tint(Color tint) { work_->maker.tint = tint; }
Color Painter::CurrentTint() const { return work_->maker.tint; }
void Painter::SetBlend(Blend blend) { work_->maker.blend = blend; }

void Painter::Box(const Area& area, const BoxStyle& style) { work_->maker.AddBox(area, style); }

void Painter::Picture(const std::shared_ptr<const Texture>& texture, const Area& source, const Area& target) {
  work_->maker.AddPicture(texture, source, target);
}

void Painter::Shape(const std::shared_ptr<const Texture>& texture, std::span<const Corner> corners) {
  work_->maker.AddShape(texture, corners);
}

void Painter::PushClip(const Area& area) { work_->maker.PushClip(area); }
void Painter::PopClip() { work_->maker.PopClip(); }
void Painter::BeginMask(MaskSide side) { work_->maker.BeginMask(side); }
void Painter::EndMask() { work_->maker.EndMask(); }
void Painter::PopMask() { work_->maker.PopMask(); }

bool Painter::Finish() {
  Work& w = *work_;
  if (!std::exchange(w.isBegun, false)) return false;
  w.maker.End();
  PaintFrame& frame = w.maker.frame;
  frame.SumUp(BandHeight, w.wanted);
  w.changed.clear();
  for (size_t i = 0; i < w.wanted.size(); ++i)
    if (i >= w.painted.size() || w.painted[i] != w.wanted[i]) w.changed.push_back(static_cast<int>(i));
  std::swap(w.painted, w.wanted);
  if (!w.changed.empty()) {
    w.width = frame.width;
    w.height = frame.height;
    w.pixels.resize(static_cast<size_t>(w.width) * static_cast<size_t>(w.height));
    const auto paint = [&w](int i, int worker) { w.PaintBand(w.changed[static_cast<size_t>(i)], worker); };
    const int count = static_cast<int>(w.changed.size());
    if (count * BandHeight * w.width < FewPixels)
      for (int i = 0; i < count; ++i) paint(i, 0);
    else
      w.workers.Run(count, paint);
  }
  // Lets go of the textures.
  frame.Begin(frame.width, frame.height, frame.background);
  return !w.changed.empty();
}

int Painter::Width() const { return work_->width; }
int Painter::Height() const { return work_->height; }
std::span<const uint32_t> Painter::Pixels() const { return work_->pixels; }

std::shared_ptr<Texture> Painter::Capture() const {
  if (work_->pixels.empty()) return nullptr;
  const int width = Width(), height = Height();
  auto texture = std::make_shared<Texture>(width, height);
  const uint32_t* pixel = work_->pixels.data();
  for (int y = height - 1; y >= 0; --y)
    for (int x = 0; x < width; ++x, ++pixel)
      texture->Row(y)[x] = {static_cast<uint8_t>(*pixel >> 16), static_cast<uint8_t>(*pixel >> 8),
                            static_cast<uint8_t>(*pixel), 255};
  return texture;
}

}  // namespace tansy
