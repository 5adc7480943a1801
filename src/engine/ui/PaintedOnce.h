#pragma once

#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Affine.h"
#include "engine/graphics/TiledPicture.h"

namespace tansy {

class Painter;

/// How and where a branch is drawn in a frame. A branch is an object with a PaintedOnce and everything below
/// it.
struct BranchView {
  /// Converts the branch's units to pixels.
  Affine placement;
  /// The size of the whole frame in pixels.
  Vec2 size;
  /// Whether the frame is kept, such as a screenshot. If true, the object and everything below it are painted
  /// sharply, even while they move.
  bool isForGood;
  /// A number that differs between branches, so that they are not all repainted in the same frame.
  size_t turn;
  /// The number of the frame.
  size_t frame;
  /// Whether the frame has painted a lot already. Pictures whose content is unchanged, but which look blurred
  /// at their new size, are then repainted later.
  bool isBusy = false;
};

/// A picture of an object with a PaintedOnce and of everything below it (the branch), painted at the size at
/// which it is shown. While the branch is moved, scaled or turned, its existing picture is transformed
/// instead. Once the branch rests, the picture is painted again if it has become blurred.
class BranchPicture {
 public:
  /// Whether the existing picture can be shown again, only moved or scaled. This doesn't check whether the
  /// objects in the picture have changed.
  bool CanReuse(const BranchView& view) const;
  /// Whether the picture is about to be painted for the first time.
  bool IsNew(const BranchView& view) const;
  /// Moves the existing picture to its place in this frame, without checking the branch for changes.
  void MoveTo(const BranchView& view);
  /// Starts a check for changes: after this call, paint the branch into `notes`, then call `End`. Returns the
  /// transform from the branch's units to the picture's pixels, or null if the branch is scaled to nothing.
  const Affine* Begin(Painter& notes, const BranchView& view);
  /// Paints what has changed since the last time. Returns whether the branch
  /// itself has changed, and not only its size or position on screen.
  bool End(Painter& notes);
  void Show(Painter& painter) const;
  const TiledPicture& Tiles() const { return tiles_; }

 private:
  struct Fit {
    /// `painted` is the placement for which the tiles were painted. `shift` moves the painted picture to its
    /// current placement.
    Affine painted{{0, 0}, {0, 0}, {0, 0}}, shift;
    Affine placement;
    int restedFrames = 0;
  };
  Fit FitFor(const BranchView& view) const;
  /// Returns the part of the picture that lies on the screen.
  static Area SeenPart(const Fit& fit, Vec2 size);

  TiledPicture tiles_;
  Fit fit_;
  bool isPaintedAnew_ = false;
};

/// Paints its object and everything below it once, as a picture that is then only moved. Meant for
/// grounds, finished buildings and other branches that have many parts and rarely change. After a change, the
/// branch is compared with what was painted, and only the tiles that differ are painted again. Parts may
/// therefore be animated, too, at a slightly higher cost than elsewhere. A change that isn't reported with
/// `Node::LookChanged` can take a second to become visible.
///
/// The branch fades as a whole. In the world it is also sorted as a whole,
/// like a SortingGroup. A PaintedOnce inside the branch has no effect.
class PaintedOnce final : public Component {
 public:
  void OnActivate() override;

  /// Returns one of the pictures that show this object and everything below it. Several are needed if
  /// objects from elsewhere in the scene are drawn in between. The picture with index 0 is drawn first.
  BranchPicture& Picture(size_t index);

  /// Whether this frame can show the existing picture without checking the object and everything below it for
  /// changes.
  bool IsQuiet(const BranchView& view) const;
  /// Records the result of a check for changes: whether a single picture shows the object and everything
  /// below it, and whether any of them has changed.
  void NoteCheck(bool isOnePicture, bool hasChanged);

 private:
  std::vector<std::unique_ptr<BranchPicture>> pictures_;
  /// Number of checks in a row that found no change.
  int checksWithoutChange_ = 0;
  /// `Node::LookChange` and the size of the object at the last check. If one of them has changed since, the
  /// object and everything below it are checked at once. A stretched object changes its size together with
  /// its parent, without calling `LookChanged`.
  uint32_t checkedLook_ = 0;
  Vec2 checkedSize_{0, 0};
};

}  // namespace tansy
