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
};

/// One picture of a branch, as sharp as the size at which it is seen. While the branch is
/// dragged, grows or turns, its last picture is moved along; once it rests, what became
/// blurred is painted anew.
class BranchPicture {
 public:
  /// Begins to note what the branch shows; gives where its units lie on the picture. Null
  /// when nothing of it can be seen.
  const Affine* Begin(Painter& notes, const BranchView& view);
  /// Paints what has changed since the last time.
  void End(Painter& notes);
  void Show(Painter& painter) const;
  const TiledPicture& Tiles() const { return tiles_; }

 private:
  TiledPicture tiles_;
  /// The placement for which the tiles are painted, and from there to where they are seen.
  Affine painted_{{0, 0}, {0, 0}, {0, 0}}, shift_;
  Affine last_;
  int restedFrames_ = 0;
};

/// Paints the branch of its object once, as one picture that is then only moved: for
/// grounds, finished buildings and whatever else consists of many parts and rarely changes.
/// Nobody has to say when it does: each frame compares what the branch shows with what was
/// painted, and paints the tiles that differ. So parts may be animated too; they cost a
/// little more than outside.
///
/// The branch fades as one. In the world it is also sorted as one, like that of a
/// SortingGroup. Another one further down has no say.
class PaintedOnce final : public Component {
 public:
  void OnDeactivate() override { pictures_.clear(); }

  /// What lies between the branch's parts in the drawing order divides it into several
  /// pictures, counted from below.
  BranchPicture& Picture(size_t index);

 private:
  std::vector<std::unique_ptr<BranchPicture>> pictures_;
};

}  // namespace tansy
