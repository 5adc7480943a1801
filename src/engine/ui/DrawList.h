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

/// What to paint, and how large in pixels.
struct Shot {
  /// If set, only what this camera shows is painted: the interface for
  /// the interface's camera, the world for any other.
  Ref<Camera> only;
  int width = Screen::Width(), height = Screen::Height();
  /// Whether the picture is kept, such as a screenshot. If not, it may
  /// be less sharp, since the next frame replaces it.
  bool isForGood = false;
  /// Whether the player is zooming the town, so that the frame has to be ready quickly.
  bool isHurried = false;
};

/// Everything that can be seen or touched at one moment, in drawing order. `Collect` fills the list from the
/// scene. Call it right before each use, since the objects in the list may be destroyed afterwards. Use the
/// same DrawList in every frame, because it reuses its memory.
class DrawList {
 public:
  void Collect(const Shot& shot = {});
  void Paint(Painter& painter);
  /// Returns the graphics that a touch at this pixel could hit, topmost first.
  std::vector<Ref<Graphic>> HitsAt(Vec2 pixel) const;
  /// Returns the graphics of the interface that are not transparent, in drawing order.
  std::vector<Ref<Graphic>> Graphics() const;

 private:
  struct Item {
    /// Null if the item stands for a whole PaintedOnce, whose picture from an earlier frame is shown again.
    Drawable* drawable;
    /// The drawable if it is a graphic; null if it is a renderer.
    const Graphic* graphic;
    /// The opacity that the canvas groups of the object and its parents set together. Inside a PaintedOnce,
    /// only the groups below it count: the others apply to its whole picture (see `Picture::alpha`).
    float alpha;
    /// The colour and the saturation that canvas groups set. See `alpha` for which groups count.
    Light light;
    /// Index in `masks_` of the innermost mask that clips the item; -1 if there is none.
    int mask;
    /// Index in `looks_` of the pressed control that the item is a part of; -1 if there is none.
    int look;
    /// Index in `pictures_` of the PaintedOnce that the item is a part of; -1 if there is none.
    int picture;
    /// Transform from the drawable's units to those of the PaintedOnce that it is a part of.
    Affine placeInPicture;
    bool inInterface;
    bool touchable;
  };
  /// A branch with a PaintedOnce, which is painted as a picture and then shown again in later frames. The
  /// fields that `Item` also has apply to the whole picture here.
  struct Picture {
    PaintedOnce* branch;
    const Node* node;
    float alpha;
    Light light;
    int mask;
    int look;
    bool inInterface;
    /// `items` is the number of drawables in the branch. `parts` is the number of pictures that show them in
    /// this frame. One is enough, unless other objects are drawn between the drawables.
    size_t items = 0, parts = 0;
  };
  struct Place {
    /// World or interface, sorting layer and sorting order, combined by Rank().
    uint64_t rank;
    /// The distance from the camera. Farther items are drawn first.
    float depth;
    uint32_t sequence;
    uint32_t item;
    bool operator<(const Place& other) const;
  };
  struct MaskLink {
    const Mask* mask;
    /// The graphic that gives the mask its shape. Null if the mask is the whole rectangle.
    const Graphic* shape;
    int look;
    /// Index in `masks_` of the next mask around this one; -1 if there is none.
    int above;
    Affine placeInPicture;
    bool inInterface;
  };
  /// What an object inherits from its parents. See `Item` for the fields that both have.
  struct Branch {
    uint64_t rank;
    float alpha = 1;
    Light light;
    int mask = -1;
    int look = -1;
    int picture = -1;
    /// The object's place relative to the parent with a PaintedOnce. Only used if there is such a parent.
    Node::Place place;
    bool inInterface = false;
    /// Whether the object or one of its parents has a canvas. Graphics are only drawn inside a canvas.
    bool hasCanvas = false;
    bool touchable = true;
  };
  /// The target of painting: the frame, or the picture of a PaintedOnce.
  struct Surface {
    Painter& painter;
    /// Transform from the units of the PaintedOnce to the pixels of its picture. Null for the frame.
    const Affine* pictureToPixels;
    /// Index of the innermost mask around the PaintedOnce; -1 if there is none, and for the frame. This mask
    /// clips the finished picture when it is drawn into the frame, so it isn't applied to the single items.
    int outerMask;
    /// Indexes of the masks that currently clip what is painted on this surface, the outermost first.
    std::vector<int>& openMasks;
  };

  void Visit(const Node& node, Branch branch);
  /// Adds the object's own drawables and visits its children. `kinds` combines the flags of all components of
  /// the object (see `Kind` in DrawList.cpp).
  void VisitParts(const Node& node, Branch& branch, uint16_t kinds);
  /// Updates `branch` with what the object's own components set for the whole branch, such as a canvas or a
  /// canvas group. If the object has a SortingGroup, stores it in `sortingGroup`. Returns false if the whole
  /// branch is hidden or outside the screen.
  bool ApplyBranchSettings(const SceneObject& object, Branch& branch, const SortingGroup*& sortingGroup);
  /// Adds the object's own drawables. If the object has a mask, stores it in `branch` for the children. See
  /// `VisitParts` for `kinds`.
  void AddOwn(const SceneObject& object, Branch& branch, uint16_t kinds);
  void Add(Drawable& drawable, const Graphic* graphic, uint64_t rank, const Branch& branch);
  void AddItem(const Item& item, const Node& node, uint64_t rank);
  /// Sorts the items added since `begin` among one another, and puts them together at the node's place in the
  /// drawing order, so that no other item comes between them.
  void SortAsOne(const Node& node, uint64_t rank, size_t begin);
  /// Returns the distance of the node from the world's camera, along the camera's view direction.
  float DepthOf(const Node& node) const;
  bool IsOnScreen(const Affine& toPixels, const Area& area) const;
  bool IsPartOfPicture(const Item& item) const;
  BranchView ViewOf(size_t picture) const;
  /// Paints the consecutive items from `begin` on that are parts of the same PaintedOnce, as one picture.
  /// Returns the index after the last one.
  size_t PaintPicture(const Surface& frame, size_t begin);
  void PaintItem(const Surface& surface, const Item& item);
  /// Returns the transform from the node's units to pixels. `look` is the index in `looks_` of the pressed
  /// control that the node belongs to; -1 if there is none.
  Affine ToPixels(const Node& node, int look, bool inInterface = true) const;
  void OpenMasks(const Surface& surface, int mask);
  bool MasksShow(int mask, Vec2 point) const;

  std::vector<Item> items_;
  std::vector<Place> order_;
  std::vector<MaskLink> masks_;
  /// For each control that is drawn smaller while it is pressed: the transform of its branch, on the
  /// interface plane.
  std::vector<Affine> looks_;
  std::vector<Picture> pictures_;
  size_t frame_ = 0;
  /// Indexes of the masks that currently clip what is painted: `open_` on the frame, `openInPicture_` on the
  /// picture of a PaintedOnce.
  std::vector<int> open_, openInPicture_;
  /// Indexes of the masks that must clip the next item, the outermost first.
  std::vector<int> wanted_;
  /// The graphics that mark holes (see Material) and that this frame has reached so far.
  std::vector<const Item*> holes_;
  int newPictures_ = 0;
  size_t paintedTiles_ = 0;
  /// Records what each PaintedOnce shows, to find the tiles of its picture that have changed.
  Painter notes_;
  Shot shot_;
  /// Converts pixels of the screen to pixels of the painted frame, which can have another size (see Shot).
  Affine screenToShot_;
  Affine interfaceToPixels_, worldToPixels_;
  Ref<Camera> worldCamera_;
  /// Whether the world's camera looks straight at the world's x-y plane.
  bool isStraight_ = true;
  bool showsWorld_ = true;
  bool showsInterface_ = true;
  Vec3 cameraPlace_{0, 0, 0};
  Vec3 ahead_{0, 0, 1};
};

}  // namespace tansy
