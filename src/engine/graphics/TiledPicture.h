#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/graphics/PaintFrame.h"

namespace tansy {

class FrameMaker;

/// A picture that is drawn once and then moved, rotated and scaled as a whole. It is painted in
/// tiles, and only where it is visible, so that it can be much larger than the screen. A Painter fills and
/// shows it. Its units are pixels.
class TiledPicture {
 public:
  /// Returns the area of all tiles that are needed to show this part of the picture. The y axis of `seen`
  /// points up, that of the result points down.
  static PixelArea TilesFor(const Area& seen);
  /// Repaints the visible tiles that have changed, and frees tiles that are far away.
  void Update(const PaintFrame& frame);
  /// Whether the last update changed a tile that was painted before, or left out pictures whose files are
  /// still being unpacked. New tiles do not count, such as those that have just come into view.
  bool HasChanged() const { return hasChanged_; }
  /// Whether the last update painted all tiles that are needed to show this part.
  bool HasSeen(const Area& part) const { return seen_.Contains(TilesFor(part)); }
  void Show(FrameMaker& maker) const;
  /// Number of times that a tile was painted so far. Showing a painted tile in another place does not count.
  size_t PaintedTiles() const { return paintedCount_; }

 private:
  struct Part {
    /// The column and row of the tile.
    std::pair<int, int> place;
    uint64_t sum = 0;
    /// Number of the latest call of `Update` that found something drawn in the tile. The first call has
    /// number 1.
    uint32_t round = 0;
    std::shared_ptr<TextureLevel> level;
    /// The part of the tile whose pixels `level` contains. The rest of the tile is transparent.
    PixelArea painted;
    /// The part of the tile that is not transparent.
    PixelArea filled;
  };
  struct Change {
    std::pair<int, int> place;
    const TileContent* content;
  };
  static PixelArea WholeTiles(const PixelArea& area);
  static PixelArea AreaAt(std::pair<int, int> place);
  void FindChanges(const PaintFrame& frame, const PixelArea& drawn);
  void Paint(const PaintFrame& frame, const Change& change);
  /// Returns the tile at this place. Adds one if there is none.
  Part& TileAt(std::pair<int, int> place);

  /// The painted tiles, ordered by place. They lie next to one another in memory, because each frame reads
  /// all of them.
  std::vector<Part> tiles_;
  /// The area around the parts of all tiles that are not transparent.
  PixelArea filled_;
  PixelArea seen_;
  bool hasChanged_ = false;
  uint32_t round_ = 0;
  size_t paintedCount_ = 0;
  FrameSums sums_;
  std::vector<Change> changes_;
};

}  // namespace tansy
