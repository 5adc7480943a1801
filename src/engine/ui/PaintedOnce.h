#pragma once

#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Affine.h"
#include "engine/graphics/TiledPicture.h"

namespace tansy {

class Painter;

/// Where a branch lies when it is drawn, and on what.
struct BranchView {
  /// From the branch's units to pixels.
  Affine placement;
  Vec2 size;
  /// The picture is kept: no blur of movement may be left in it.
  bool isForGood;
  /// Counts the branches: they are painted anew by turns, so that no frame has to do it all.
  size_t turn;
  /// Counts the frames.
  size_t frame;
  /// The frame has enough to paint: what only became blurred waits for a later one.
  bool isBusy = false;
};

/// One picture of a branch, as sharp as the size at which it is seen. While the branch is
/// dragged, grows or turns, its last picture is moved along; once it rests, what became
/// blurred is painted anew.
class BranchPicture {
 public:
  /// Whether it needs nothing but to be moved, unless the branch has changed.
  bool Serves(const BranchView& view) const;
  /// Whether it is about to be painted for the first time.
  bool IsNew(const BranchView& view) const;
  void Follow(const BranchView& view);
  /// Begins to note what the branch shows; gives where its units lie on the picture. Null
  /// when nothing of it can be seen.
  const Affine* Begin(Painter& notes, const BranchView& view);
  /// Paints what has changed since the last time. Whether the branch itself did, and not only
  /// how it is seen.
  bool End(Painter& notes);
  void Show(Painter& painter) const;
  const TiledPicture& Tiles() const { return tiles_; }

 private:
  struct Fit {
    /// The placement for which the tiles are painted, and from there to where they are seen.
    Affine painted{{0, 0}, {0, 0}, {0, 0}}, shift;
    Affine placement;
    int restedFrames = 0;
  };
  Fit FitFor(const BranchView& view) const;
  /// What of the picture is seen.
  static Area SeenPart(const Fit& fit, Vec2 size);

  TiledPicture tiles_;
  Fit fit_;
  bool isPaintedAnew_ = false;
};

/// Paints the branch of its object once, as one picture that is then only moved: for
/// grounds, finished buildings and whatever else consists of many parts and rarely changes.
/// Nobody has to say when it does: what the branch shows is compared with what was painted,
/// and the tiles that differ are painted. So parts may be animated too; they cost a little
/// more than outside.
///
/// The branch fades as one. In the world it is also sorted as one, like that of a
/// SortingGroup. Another one further down has no say.
class PaintedOnce final : public Component {
 public:
  void OnActivate() override;

  /// What lies between the branch's parts in the drawing order divides it into several
  /// pictures, counted from below.
  BranchPicture& Picture(size_t index);

  /// A branch that has not changed for a while is looked at only in some of the frames, which
  /// is most of what a quiet town costs. In the others its picture stands in for it.
  bool IsQuiet(const BranchView& view) const;
  /// What a look at the branch has found.
  void NoteLook(bool isOnePicture, bool hasChanged);

 private:
  std::vector<std::unique_ptr<BranchPicture>> pictures_;
  int quietLooks_ = 0;
};

}  // namespace tansy
