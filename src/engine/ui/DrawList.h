#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Screen.h"
#include "engine/graphics/Painter.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace tansy {

class Mask;
class PaintedOnce;
struct BranchView;
class Renderer;
class SortingGroup;

/// Whose picture is painted, and how large in pixels.
struct Shot {
  /// For one camera only what that one sees: all canvases by the interface's, the world
  /// without them by any other.
  Ref<Camera> only;
  int width = Screen::Width(), height = Screen::Height();
  /// A picture that is kept; others are followed by the next frame.
  bool isForGood = false;
  /// A finger waits for it.
  bool isHurried = false;
};

/// All that can be seen or touched at one moment, in drawing order. Made anew by
/// one walk through the scene; the lists are kept, so that a scene at rest
/// allocates nothing. Its pointers hold until a callback runs.
class DrawList {
 public:
  void Collect(const Shot& shot = {});
  void Paint(Painter& painter);
  /// Topmost first.
  std::vector<Ref<Graphic>> HitsAt(Vec2 pixel) const;
  /// The interface's own that aren't clear, in drawing order.
  std::vector<Ref<Graphic>> Graphics() const;

 private:
  struct Item {
    /// Null for a whole branch whose picture stands in for it.
    Drawable* drawable;
    /// Null for a renderer.
    const Graphic* graphic;
    /// Of the groups above.
    float alpha;
    Light light;
    int mask;
    int look;
    /// The picture of a branch that it is a part of, and where it lies in that branch.
    int picture;
    Affine placeInPicture;
    bool inInterface;
    bool touchable;
  };
  /// A branch that is painted once.
  struct Picture {
    PaintedOnce* branch;
    const Node* node;
    float alpha;
    Light light;
    int mask;
    int look;
    bool inInterface;
    /// How many items the branch has, and pictures so far.
    size_t items = 0, parts = 0;
  };
  struct Place {
    /// Which picture, layer and order.
    uint64_t rank;
    /// The farther ones come first.
    float depth;
    uint32_t sequence;
    uint32_t item;
    bool operator<(const Place& other) const;
  };
  struct MaskLink {
    const Mask* mask;
    /// None where the whole rectangle shows.
    const Graphic* shape;
    int look;
    int above;
    Affine placeInPicture;
    bool inInterface;
  };
  /// What a branch takes over from the objects above it.
  struct Branch {
    uint64_t rank;
    float alpha = 1;
    Light light;
    int mask = -1;
    int look = -1;
    int picture = -1;
    /// This object's place in the picture.
    Node::Place place;
    bool inInterface = false;
    /// Graphics are drawn here: below a canvas, be it of the interface or in the world.
    bool hasCanvas = false;
    bool touchable = true;
  };
  /// What is drawn on: the frame, or the picture of a branch.
  struct Surface {
    Painter& painter;
    const Affine* pictureToPixels;
    /// Up to this one masks hold for the surface as a whole.
    int outerMask;
    /// Those further in that are open, the outermost first.
    std::vector<int>& openMasks;
  };

  void Visit(const Node& node, Branch branch);
  /// The object's own drawables and the children.
  void VisitParts(const Node& node, Branch& branch, uint16_t kinds);
  /// What the object's canvas and groups mean for the branch. False when all of it is hidden.
  bool Enter(const SceneObject& object, Branch& branch, const SortingGroup*& sortingGroup);
  /// The object's own drawables; its mask then holds for the children.
  void AddOwn(const SceneObject& object, Branch& branch);
  void Add(Drawable& drawable, const Graphic* graphic, uint64_t rank, const Branch& branch);
  void AddItem(const Item& item, const Node& node, uint64_t rank);
  /// All that was added since then takes one place in the order.
  void SortAsOne(const Node& node, uint64_t rank, size_t begin);
  /// How far the world's camera has it before itself.
  float DepthOf(const Node& node) const;
  bool IsPartOfPicture(const Item& item) const;
  BranchView ViewOf(size_t picture) const;
  /// Paints all that follow one another and are parts of one picture; gives their end.
  size_t PaintPicture(const Surface& frame, size_t begin);
  void PaintItem(const Surface& surface, const Item& item);
  /// Where something is seen, in pixels.
  Affine Seen(const Node& node, int look, bool inInterface = true) const;
  void OpenMasks(const Surface& surface, int mask);
  bool MasksShow(int mask, Vec2 point) const;

  std::vector<Item> items_;
  std::vector<Place> order_;
  std::vector<MaskLink> masks_;
  /// How branches are drawn that give way under a finger, on the interface plane.
  std::vector<Affine> looks_;
  std::vector<Picture> pictures_;
  size_t frame_ = 0;
  /// While painting: the masks that are open, and the holes so far.
  std::vector<int> open_, openInPicture_;
  std::vector<int> wanted_;
  std::vector<const Item*> holes_;
  int newPictures_ = 0;
  size_t paintedTiles_ = 0;
  /// Notes what the pictures of branches show.
  Painter notes_;
  Shot shot_;
  /// From the screen's pixels to those of the shot.
  Affine screenToShot_;
  Affine interfaceToPixels_, worldToPixels_;
  Ref<Camera> worldCamera_;
  /// Whether that one looks straight at the world's plane.
  bool isStraight_ = true;
  bool showsWorld_ = true;
  bool showsInterface_ = true;
  Vec3 eye_{0, 0, 0};
  Vec3 ahead_{0, 0, 1};
};

}  // namespace tansy
