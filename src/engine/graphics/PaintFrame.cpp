/*
 * Condenses a frame's commands into checksums, so that tiles can be compared between frames
 * without looking at pixels. `SumUp` hashes each command with the box or shape it refers to, and
 * chains the result into the sum of each tile that the command reaches. The background has to be
 * set by then, because the sum of every tile starts from it.
 */
#include "engine/graphics/PaintFrame.h"

#include <cstddef>
#include <cstring>

namespace tansy {

namespace {

/// A checksum of 64 bits. It is practically impossible that different frames have equal sums.
class Sum {
 public:
  explicit Sum(uint64_t start) : value_(start) {}

  Sum& Add(uint64_t word) {
    // Multiplying after the xor makes the order of the words count. A product carries differences
    // only towards higher bits, so the shift brings them back down.
    value_ = (value_ ^ word) * 0x9E3779B97F4A7C15u;
    value_ ^= value_ >> 32;
    return *this;
  }
  /// Adds the first `size` bytes of the value to the checksum.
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

RoundArea::RoundArea(float width, float height, float upper, float lower)
    : halfWidth(width), halfHeight(height) {
  // Corners with a radius below half a pixel would look sharp, so they are treated as sharp ones.
  const auto rounded = [most = std::min(width, height)](float corner) {
    // With halves of 20 and 5, a radius of 8 becomes 5.
    corner = std::min(corner, most);
    return corner < 0.5f ? -1 : corner;
  };
  radius = rounded(upper);
  lowerRadius = rounded(lower);
}

void PaintFrame::Begin(const PixelArea& whole, const PixelArea& part, uint32_t color) {
  area = whole;
  seen = part;
  background = color;
  Clear();
}

void PaintFrame::Clear() {
  isWaiting = false;
  commands.clear();
  boxes.clear();
  shapes.clear();
  sides.clear();
  levels.assign(1, nullptr);
}

uint64_t PaintFrame::EmptySum() const { return Sum(0).Add(background).Value(); }

void PaintFrame::SumUp(const TileGrid& grid, FrameSums& sums) const {
  std::vector<TileContent>& tiles = sums.tiles;
  const uint64_t empty = EmptySum();
  // Restarts a tile's list of visible commands. Clearing the list keeps its memory.
  const auto begin = [empty](TileContent& tile) {
    tile.sum = empty;
    tile.steps.clear();
  };
  tiles.resize(static_cast<size_t>(grid.Columns()) * static_cast<size_t>(grid.Rows()));
  for (TileContent& tile : tiles) begin(tile);
  sums.commands.assign(commands.size(), {});
  const PixelArea reached = grid.area.Grown(grid.margin);
  for (size_t i = 0; i < commands.size(); ++i) {
    const PaintCommand& command = commands[i];
    const PixelArea shown = command.area.Intersect(reached);
    if (shown.IsEmpty()) continue;
    Sum sum(0);
    // Leaves out the index, which can shift when earlier boxes come or go, though the pixels stay
    // the same. The box or shape itself is added instead.
    sum.Add(command, offsetof(PaintCommand, item));
    if (command.kind == PaintCommand::Box) {
      sum.Add(boxes[command.item]);
    } else if (command.kind == PaintCommand::Shape) {
      const PaintShape& shape = shapes[command.item];
      sum.Add(shape, offsetof(PaintShape, firstSide));
      for (uint32_t side = 0; side < shape.sideCount; ++side) sum.Add(sides[shape.firstSide + side]);
    }
    sums.commands[i] = {sum.Value(), shown};
    const PixelArea covered = command.covers.Intersect(command.area);
    const auto column = [&](int x) {
      return std::clamp((x - grid.area.left) / grid.width, 0, grid.Columns() - 1);
    };
    const auto row = [&](int y) { return std::clamp((y - grid.area.top) / grid.height, 0, grid.Rows() - 1); };
    // The right end is excluded, hence the - 1: with tiles 128 wide from 0 and no margin, pixels
    // 100 to 256 reach columns 0 and 1.
    const int left = column(shown.left - grid.margin), right = column(shown.right - 1 + grid.margin);
    for (int y = row(shown.top - grid.margin), bottom = row(shown.bottom - 1 + grid.margin); y <= bottom; ++y)
      for (int x = left; x <= right; ++x) {
        TileContent& tile = tiles[static_cast<size_t>(y * grid.Columns() + x)];
        // Tiles at the edge can stick out of the frame, so only their part inside has to be
        // covered.
        if (!covered.IsEmpty() && covered.Contains(grid.At(x, y).Intersect(area))) begin(tile);
        // Each step's sum includes those before it, so one equal sum stands for an equal start of
        // the list.
        tile.sum = Sum(tile.sum).Add(sum.Value()).Value();
        tile.steps.push_back({tile.sum, static_cast<uint32_t>(i)});
      }
  }
}

}  // namespace tansy
