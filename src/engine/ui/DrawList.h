#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace tansy {

class Mask;
class Painter;
class Renderer;
class SortingGroup;

/// All that can be seen or touched at one moment, in drawing order. Made anew by
/// one walk through the scene; the lists are kept, so that a scene at rest
/// allocates nothing. Its pointers hold until a callback runs.
class DrawList {
 public:
  /// For one camera only what that one sees is painted: all canvases by the
  /// interface's, the world without them by any other.
  void Collect(Ref<Camera> only = nullptr);
  void Paint(Painter& painter);
  /// Topmost first.
  std::vector<Ref<Graphic>> HitsAt(Vec2 pixel) const;

 private:
  struct Item {
    Drawable* drawable;
    /// Null for a renderer.
    const Graphic* graphic;
    /// Of the groups above.
    float alpha;
    int mask;
    int look;
    bool inInterface;
    bool touchable;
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
  };
  /// What a branch takes over from the objects above it.
  struct Branch {
    uint64_t rank;
    float alpha = 1;
    int mask = -1;
    int look = -1;
    bool inInterface = false;
    bool touchable = true;
  };

  void Visit(const Node& node, Branch branch);
  /// What the object's canvas and groups mean for the branch. False when all of it is hidden.
  bool Enter(const SceneObject& object, Branch& branch, const SortingGroup*& sortingGroup);
  /// The object's own drawables; its mask then holds for the children.
  void AddOwn(const SceneObject& object, Branch& branch);
  void Add(Drawable& drawable, const Graphic* graphic, uint64_t rank, const Branch& branch);
  void SortGroup(const SortingGroup& group, size_t begin);
  /// How far the world's camera has it before itself.
  float DepthOf(const Node& node) const;
  void PaintItem(Painter& painter, const Item& item, const Affine& placement);
  /// Where something of the interface is seen, in pixels.
  Affine Seen(const Node& node, int look) const;
  void OpenMasks(Painter& painter, int mask);
  bool MasksShow(int mask, Vec2 point) const;

  std::vector<Item> items_;
  std::vector<Place> order_;
  std::vector<MaskLink> masks_;
  /// How branches are drawn that give way under a finger, on the interface plane.
  std::vector<Affine> looks_;
  /// While painting: the masks that are open, the outermost first, and the holes so far.
  std::vector<int> open_;
  std::vector<int> wanted_;
  std::vector<const Item*> holes_;
  Affine interfaceToPixels_;
  Ref<Camera> worldCamera_;
  bool showsWorld_ = true;
  bool showsInterface_ = true;
  Vec3 eye_{0, 0, 0};
  Vec3 view_{0, 0, 1};
};

}  // namespace tansy
