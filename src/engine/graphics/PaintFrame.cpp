#include "engine/graphics/PaintFrame.h"

#include <cstddef>
#include <cstring>

namespace tansy {

namespace {

/// Sums of 64 bits, good enough that two frames that differ never share one.
class Sum {
 public:
  explicit Sum(uint64_t start) : value_(start) {}

  Sum& Add(uint64_t word) {
    value_ = (value_ ^ word) * 0x9E3779B97F4A7C15u;
    value_ ^= value_ >> 32;
    return *this;
  }
  /// Only the first `size` bytes.
  template <class T>
  Sum& Add(const T& value, size_t size = sizeof(T)) {
    static_assert(std::is_trivially_copyable_v<T>);
    const auto* const bytes = reinterpret_cast<const char*>(&value);
    for (size_t i = 0; i < size; i += sizeof(uint64_t)) {
      uint64_t word = 0;
      std::memcpy(&word, bytes + i, std::min(sizeof word, size - i));
      Add(word);
    }
    return *this;
  }
  uint64_t Value() const { return value_; }

 private:
  uint64_t value_;
};

}  // namespace

RoundArea::RoundArea(float width, float height, float corner)
    : halfWidth(width), halfHeight(height), cornerX(width + 1), cornerY(height + 1) {
  corner = std::min({corner, width, height});
  // Rounder by less than a pixel is not round.
  if (corner < 0.5f) return;
  radius = corner;
  cornerX = width - corner;
  cornerY = height - corner;
}

void PaintFrame::Begin(int frameWidth, int frameHeight, uint32_t color) {
  width = frameWidth;
  height = frameHeight;
  background = color;
  commands.clear();
  boxes.clear();
  shapes.clear();
  sides.clear();
  levels.assign(1, nullptr);
}

void PaintFrame::SumUp(int bandHeight, std::vector<uint64_t>& sums) const {
  const Sum empty = Sum(background).Add(static_cast<uint64_t>(width)).Add(static_cast<uint64_t>(height));
  sums.assign(static_cast<size_t>((height + bandHeight - 1) / bandHeight), empty.Value());
  for (const PaintCommand& command : commands) {
    if (command.area.IsEmpty()) continue;
    Sum sum(0);
    sum.Add(command, offsetof(PaintCommand, item));
    if (command.kind == PaintCommand::Box) {
      sum.Add(boxes[command.item]);
    } else if (command.kind == PaintCommand::Shape) {
      const PaintShape& shape = shapes[command.item];
      sum.Add(shape, offsetof(PaintShape, firstSide));
      for (uint32_t i = 0; i < shape.sideCount; ++i) sum.Add(sides[shape.firstSide + i]);
    }
    for (int band = command.area.top / bandHeight; band * bandHeight < command.area.bottom; ++band) {
      uint64_t& own = sums[static_cast<size_t>(band)];
      own = Sum(own).Add(sum.Value()).Value();
    }
  }
}

}  // namespace tansy
