#pragma once

#include <map>
#include <memory>
#include <utility>

#include "engine/graphics/PaintFrame.h"

namespace tansy {

class FrameMaker;

/// What was drawn once and is then moved, turned and stretched as one. It is painted in
/// tiles, and only where it is looked at, so that it can be as large as a town. A painter
/// fills and shows it; its own units are pixels.
class TiledPicture {
 public:
  /// All tiles that have to be there for this part to be seen, y up.
  static PixelArea TilesFor(const Area& seen);
  /// Paints anew what has changed among all that is seen, and forgets what lies far away.
  void Update(const PaintFrame& frame);
  /// Whether the last update changed more than to add what came into view.
  bool HasChanged() const { return hasChanged_; }
  /// Whether the last update had this part in view.
  bool HasSeen(const Area& part) const { return seen_.Contains(TilesFor(part)); }
  void Show(FrameMaker& maker) const;
  /// How many tiles were painted so far. A picture that is only moved needs no more.
  size_t PaintedTiles() const { return painted_; }

 private:
  struct Part {
    uint64_t sum = 0;
    /// The update that last saw it.
    uint32_t round = 0;
    std::shared_ptr<TextureLevel> level;
    /// Where the tile is not clear.
    PixelArea filled;
  };
  struct Change {
    std::pair<int, int> place;
    uint32_t firstCommand;
    Part* part;
  };
  static PixelArea WholeTiles(const PixelArea& area);
  static PixelArea AreaAt(std::pair<int, int> place);
  void FindChanges(const PaintFrame& frame, const PixelArea& drawn);
  static void Paint(const PaintFrame& frame, const Change& change);

  /// By column and row.
  std::map<std::pair<int, int>, Part> tiles_;
  PixelArea seen_;
  bool hasChanged_ = false;
  uint32_t round_ = 0;
  size_t painted_ = 0;
  std::vector<TileContent> contents_;
  std::vector<Change> changes_;
};

}  // namespace tansy
