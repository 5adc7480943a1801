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

void PaintFrame::Begin(const PixelArea& whole, uint32_t color) {
  area = whole;
  background = color;
  commands.clear();
  boxes.clear();
  shapes.clear();
  sides.clear();
  levels.assign(1, nullptr);
}

void PaintFrame::SumUp(int tileWidth, int tileHeight, std::vector<TileContent>& tiles) const {
  const int columns = (area.Width() + tileWidth - 1) / tileWidth,
            rows = (area.Height() + tileHeight - 1) / tileHeight;
  const TileContent empty{Sum(0).Add(background).Value(), 0};
  tiles.assign(static_cast<size_t>(columns) * static_cast<size_t>(rows), empty);
  for (size_t i = 0; i < commands.size(); ++i) {
    const PaintCommand& command = commands[i];
    if (command.area.IsEmpty()) continue;
    Sum sum(0);
    sum.Add(command, offsetof(PaintCommand, item));
    if (command.kind == PaintCommand::Box) {
      sum.Add(boxes[command.item]);
    } else if (command.kind == PaintCommand::Shape) {
      const PaintShape& shape = shapes[command.item];
      sum.Add(shape, offsetof(PaintShape, firstSide));
      for (uint32_t side = 0; side < shape.sideCount; ++side) sum.Add(sides[shape.firstSide + side]);
    }
    const PixelArea covered = command.covers.Cut(command.area);
    const int left = (command.area.left - area.left) / tileWidth,
              right = (command.area.right - area.left - 1) / tileWidth,
              top = (command.area.top - area.top) / tileHeight,
              bottom = (command.area.bottom - area.top - 1) / tileHeight;
    for (int row = top; row <= bottom; ++row)
      for (int column = left; column <= right; ++column) {
        TileContent& tile =
            tiles[static_cast<size_t>(row) * static_cast<size_t>(columns) + static_cast<size_t>(column)];
        const int x = area.left + column * tileWidth, y = area.top + row * tileHeight;
        if (!covered.IsEmpty() && covered.Contains(PixelArea{x, y, x + tileWidth, y + tileHeight}.Cut(area)))
          tile = {empty.sum, static_cast<uint32_t>(i)};
        tile.sum = Sum(tile.sum).Add(sum.Value()).Value();
      }
  }
}

}  // namespace tansy
