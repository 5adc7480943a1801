#include "engine/graphics/TiledPicture.h"

#include <algorithm>
#include <array>

#include "engine/graphics/FrameMaker.h"
#include "engine/graphics/PaintWorkers.h"
#include "engine/graphics/Tile.h"

namespace tansy {

namespace {

constexpr int Side = 256;
/// Each tile is painted with this number of additional pixels on all sides. So no seams are visible when the
/// tiles don't lie on whole pixels of a frame.
constexpr int Margin = 1;
/// Tiles up to this distance from the visible part are kept, in case they become visible again.
constexpr int Kept = 2 * Side;

int Column(int x) { return (x - (x < 0 ? Side - 1 : 0)) / Side; }

}  // namespace

PixelArea TiledPicture::AreaAt(std::pair<int, int> place) {
  const int x = place.first * Side, y = place.second * Side;
  return {x, y, x + Side, y + Side};
}

PixelArea TiledPicture::WholeTiles(const PixelArea& area) {
  return {Column(area.left) * Side, Column(area.top) * Side, Column(area.right - 1) * Side + Side,
          Column(area.bottom - 1) * Side + Side};
}

PixelArea TiledPicture::TilesFor(const Area& seen) {
  const auto whole = [](float value) { return static_cast<int>(std::clamp(value, -1e6f, 1e6f)); };
  return WholeTiles(
      PixelArea{whole(seen.x), whole(-seen.Top()), whole(seen.Right()), whole(-seen.y)}.Grown(2));
}

void TiledPicture::Update(const PaintFrame& frame) {
  ++round_;
  seen_ = frame.seen;
  changes_.clear();
  PixelArea drawn;
  for (const PaintCommand& command : frame.commands) drawn = drawn.Unite(command.area);
  drawn = drawn.Intersect(frame.seen);
  hasChanged_ = frame.isWaiting;
  if (!drawn.IsEmpty()) FindChanges(frame, drawn);
  PaintWorkers::Run(static_cast<int>(changes_.size()), changes_.size() * Side * Side,
                    [&](int i) { Paint(frame, changes_[static_cast<size_t>(i)]); });
  paintedCount_ += changes_.size();
  const PixelArea &seen = frame.seen, near = seen.Grown(Kept);
  std::erase_if(tiles_, [&](const Part& part) {
    const PixelArea area = AreaAt(part.place);
    const bool isGone = part.round != round_ && !area.Intersect(seen).IsEmpty();
    hasChanged_ |= isGone;
    return isGone || area.Intersect(near).IsEmpty();
  });
  filled_ = {};
  for (const Part& part : tiles_) filled_ = filled_.Unite(part.filled);
}

TiledPicture::Part& TiledPicture::TileAt(std::pair<int, int> place) {
  const auto found = std::ranges::lower_bound(tiles_, place, {}, &Part::place);
  if (found != tiles_.end() && found->place == place) return *found;
  return *tiles_.insert(found, Part{.place = place});
}

void TiledPicture::FindChanges(const PaintFrame& frame, const PixelArea& drawn) {
  const TileGrid grid{WholeTiles(drawn), Side, Side, Margin};
  const int left = grid.area.left / Side, top = grid.area.top / Side;
  frame.SumUp(grid, sums_);
  const std::vector<TileContent>& contents = sums_.tiles;
  const uint64_t empty = frame.EmptySum();
  for (size_t i = 0; i < contents.size(); ++i) {
    if (contents[i].sum == empty) continue;
    const int place = static_cast<int>(i);
    const std::pair<int, int> at(left + place % grid.Columns(), top + place / grid.Columns());
    Part& part = TileAt(at);
    part.round = round_;
    const uint64_t before = std::exchange(part.sum, contents[i].sum);
    if (before == contents[i].sum) continue;
    hasChanged_ |= before != 0;
    changes_.push_back({at, &contents[i]});
  }
}

void TiledPicture::Paint(const PaintFrame& frame, const Change& change) {
  Part& part = TileAt(change.place);
  PixelArea drawn;
  for (const TileContent::Step& step : change.content->steps)
    drawn = drawn.Unite(frame.commands[step.command].area);
  // Include a transparent pixel around what is drawn. Where a level is read outside its area, the nearest
  // pixel inside is returned.
  part.painted = drawn.Grown(1).Intersect(AreaAt(change.place).Grown(Margin));
  const PixelArea& painted = part.painted;
  if (!part.level || part.level.use_count() > 1) part.level = std::make_shared<TextureLevel>();
  TextureLevel& level = *part.level;
  level.width = painted.Width();
  level.height = painted.Height();
  level.pixels.resize(static_cast<size_t>(level.width) * static_cast<size_t>(level.height));
  Tile(frame, painted, level.pixels.data(), level.width).Paint(change.content->steps);
  level.isOpaque = true;
  level.isShining = false;
  part.filled = {};
  const uint32_t* pixel = level.pixels.data();
  for (int row = painted.top; row < painted.bottom; ++row) {
    int first = painted.right, last = painted.left;
    for (int column = painted.left; column < painted.right; ++column, ++pixel) {
      const uint32_t alpha = *pixel >> 24;
      level.isOpaque &= alpha == 255;
      level.isShining |= std::max({*pixel & 255, *pixel >> 8 & 255, *pixel >> 16 & 255}) > alpha;
      if (*pixel == 0) continue;
      first = std::min(first, column);
      last = column + 1;
    }
    part.filled = part.filled.Unite({first, row, last, row + 1});
  }
  part.filled = part.filled.Intersect(AreaAt(change.place));
}

void TiledPicture::Show(FrameMaker& maker) const {
  // Returns an area that is a few pixels larger than `filled`, the part of a tile that is not transparent.
  // If the picture is drawn smaller than its own size, pixels at the edge of this part reach beyond it.
  const auto around = [](const PixelArea& filled) {
    const PixelArea shown = filled.Grown(4);
    return Area(shown.left, -shown.bottom, shown.Width(), shown.Height());
  };
  if (filled_.IsEmpty() || maker.IsOutOfSight(around(filled_))) return;
  // If the picture lies on whole pixels of the frame, draw only the part of each tile that is not
  // transparent, which is faster. If it does not, these parts would show seams between them. So draw whole
  // tiles then, and leave out their transparent pixels by a clip, unless the picture is rotated.
  const bool isOnPixels = maker.placement == Affine::Shift(glm::round(maker.placement.origin));
  const bool isClipped = maker.placement.right.y == 0 && maker.placement.up.x == 0;
  for (const Part& part : tiles_) {
    if (part.filled.IsEmpty() || maker.IsOutOfSight(around(part.filled))) continue;
    const PixelArea tile = AreaAt(part.place);
    const Vec2 first(part.painted.left, part.painted.top);
    // Tiles that lie within the same shape have equal sums, although they look different. So the number that
    // identifies the pixels of a tile also depends on its place.
    const uint64_t place =
        static_cast<uint64_t>(part.place.first) << 32 | static_cast<uint32_t>(part.place.second);
    const uint64_t sum = part.sum ^ place * 0x9E3779B97F4A7C15u;
    if (isOnPixels) {
      maker.AddLevel(part.level, sum, part.filled, first);
      continue;
    }
    const auto corner = [&](int x, int y) { return Corner{Vec2(x, -y), Vec2(x, y) - first}; };
    const std::array corners{corner(tile.left, tile.bottom), corner(tile.right, tile.bottom),
                             corner(tile.right, tile.top), corner(tile.left, tile.top)};
    if (isClipped) maker.PushClip(around(part.filled));
    maker.AddLevel(part.level, sum, corners);
    if (isClipped) maker.PopClip();
  }
}

}  // namespace tansy
