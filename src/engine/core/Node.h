#pragma once

#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Affine.h"

namespace tansy {

/// Whether an object that gets another parent keeps its place in the world, or its place relative to the
/// parent.
enum class Keep { Local, World };

/// The transform of a scene object and its place in the hierarchy. Every object has exactly
/// one node, which is its first component. Local positions are in the parent's units; y is up.
class Node : public Component {
 public:
  Vec3 LocalPosition() const;
  void SetLocalPosition(Vec3 position);
  Vec3 Position() const;
  void SetPosition(Vec3 position);

  Quaternion LocalRotation() const { return rotation_; }
  void SetLocalRotation(Quaternion rotation);
  Quaternion Rotation() const;
  void SetRotation(Quaternion rotation);
  /// Returns the rotation for Euler angles: degrees around x, y and z, applied in the order z, x, y.
  static Quaternion FromEuler(Vec3 degrees);
  /// Returns the Euler angles relative to the parent, each from 0 to below 360 degrees.
  Vec3 LocalEuler() const;
  void SetLocalEuler(Vec3 degrees);
  /// Returns the Euler angles in the world, each from 0 to below 360 degrees.
  Vec3 Euler() const;
  void SetEuler(Vec3 degrees);

  Vec3 LocalScale() const { return scale_; }
  void SetLocalScale(Vec3 scale);
  void SetLocalScale(float scale) { SetLocalScale(Vec3(scale, scale, scale)); }
  /// Returns the scale including that of all parents. Only approximate if parents are rotated.
  Vec3 WorldScale() const;

  Vec3 Forward() const { return Rotation() * Vec3(0, 0, 1); }
  Vec3 Up() const { return Rotation() * Vec3(0, 1, 0); }
  /// Turns the node by the smallest angle that makes its up direction point along `direction`.
  void SetUp(Vec3 direction);
  void LookAlong(Vec3 direction, Vec3 up = {0, 1, 0});

  /// Converts a point from this node's local coordinates to world coordinates.
  Vec3 ToWorld(Vec3 local) const;
  /// Converts a point from world coordinates to this node's local coordinates.
  Vec3 ToLocal(Vec3 world) const;
  /// Returns the transform from this node's x-y plane to the world's, for drawing and hit tests.
  const Affine& PlaneToWorld() const { return GetWorld().plane; }

  /// The axes and the origin of a node, in the units of the world or of
  /// another node. The length of an axis is the node's scale along it.
  struct Place {
    Vec3 right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1}, origin{0, 0, 0};
    Affine Plane() const { return {Vec2(right), Vec2(up), Vec2(origin)}; }
  };
  /// Returns the place that this node has if its parent has the place `parent`. Both places are in the same
  /// units, such as those of the world.
  Place PlaceBelow(const Place& parent) const;

  /// Returns the parent, or null if the object is a root.
  Ref<Node> Parent() const;
  void SetParent(Ref<Node> parent, Keep keep = Keep::World);
  /// Returns the number of children, without those marked for destruction.
  size_t ChildCount() const { return children_.size(); }
  Ref<Node> Child(size_t index) const;
  /// Returns a copy of the list of children, so that a loop over it may add, move and destroy children.
  std::vector<Ref<Node>> Children() const;
  /// Marks all children for destruction, as SceneObject::Destroy does.
  void DestroyChildren();
  size_t Index() const;
  void SetFirst() { SetIndex(0); }
  void SetLast() { SetIndex(static_cast<size_t>(-1)); }
  /// Moves the node to this index among its siblings. An index past the end moves it to the end.
  void SetIndex(size_t index);
  bool IsChildOf(const Node& other) const;

  /// Returns a direct child by its name, or a deeper one by its "a/b"
  /// path, even if it is inactive. Null if there is none.
  Ref<Node> FindChild(std::string_view path) const;

  // `ChildList` and `ParentPointer` are faster than `Children` and `Parent`, because they return plain
  // pointers and copy nothing. Only for code that neither adds, moves nor destroys nodes while it uses them.
  const std::vector<Node*>& ChildList() const { return children_; }
  Node* ParentPointer() const { return parent_; }

  /// Reports a change that matters to layouts, such as a new size, child or text. Layouts are updated in
  /// numbered rounds. This function stores the number of the current round in this node and all its parents,
  /// so that the next round can skip all other layouts.
  void LayoutChanged() const {
    lastLayoutChange_ = layoutRound_;
    for (const Node* node = this; node && node->layoutChange_ != layoutRound_; node = node->parent_)
      node->layoutChange_ = layoutRound_;
    LookChanged();
  }
  /// Returns the number of the layout round in which `LayoutChanged` was last called for this node or a node
  /// below it.
  uint32_t LayoutChange() const { return layoutChange_; }
  /// Returns the number of the layout round in which `LayoutChanged` was last called for any node.
  static uint32_t LastLayoutChange() { return lastLayoutChange_; }
  /// Starts a new layout round and returns its number. Later calls of `LayoutChanged` store this number.
  static uint32_t NextLayoutRound() { return ++layoutRound_; }

  /// Reports that this object or one below it looks different from now on. This function stores the number of
  /// the current frame in this node and all its parents, so that a PaintedOnce above it notices the change.
  void LookChanged() const {
    for (const Node* node = this; node && node->lookChange_ != frame_; node = node->parent_)
      node->lookChange_ = frame_;
  }
  /// Sets a field of a component of this object, and calls `LookChanged` if the value is new.
  template <class T>
  void SetLook(T& field, T value) const {
    if (field == value) return;
    field = std::move(value);
    LookChanged();
  }
  /// Returns the number of the frame in which `LookChanged` was last called for this node or a node below it.
  uint32_t LookChange() const { return lookChange_; }
  /// Called when a frame is drawn. Later calls of `LookChanged` belong to the next frame.
  static void CountFrame() { ++frame_; }

  /// The number of times that a child was added, removed, reordered or switched on or off.
  uint32_t ChildChanges() const { return childChanges_; }

 protected:
  Node() = default;
  /// Called after the node's place relative to its parent has changed.
  void PlaceChanged();

  /// Copies the transform of another node and, if that is an interface node, its rectangle.
  void CopyPlace(const Node& other);

  bool isRect_ = false;
  /// The local position. In an interface node only z is used; x and y follow from the rectangle.
  Vec3 position_{0, 0, 0};

 private:
  friend class SceneObject;
  friend class Lifecycle;
  struct World {
    Place place;
    Affine plane;
  };
  const World& GetWorld() const;
  /// Discards the cached transforms of this node and all nodes below it.
  void ForgetWorld();
  /// Returns the node that `parent` refers to. Returns null if `parent` was never set: the object then
  /// becomes a root. Throws if the parent was destroyed, since an object added to it would be lost.
  static Node* ResolveParent(const Ref<Node>& parent);
  std::vector<Node*>& Siblings() const;
  void SiblingsChanged() const {
    if (!parent_) return;
    ++parent_->childChanges_;
    parent_->LayoutChanged();
  }

  Quaternion rotation_{1, 0, 0, 0};
  Vec3 scale_{1, 1, 1};
  Node* parent_ = nullptr;
  std::vector<Node*> children_;
  mutable World world_{};
  mutable bool placed_ = false;
  uint32_t childChanges_ = 0;
  mutable uint32_t layoutChange_ = 0;
  inline static uint32_t layoutRound_ = 1;
  inline static uint32_t lastLayoutChange_ = 0;
  mutable uint32_t lookChange_ = 0;
  inline static uint32_t frame_ = 1;
};

enum class Axis { Horizontal, Vertical };

/// The node of an interface object: a rectangle that is placed relative to two anchors. These are points of
/// the parent, given as fractions of the parent's size. When the parent's size changes, the lower-left corner
/// keeps its distance from `AnchorMin`, and the upper-right corner from `AnchorMax`.
class Rect final : public Node {
 public:
  Vec2 AnchorMin() const { return anchorMin_; }
  Vec2 AnchorMax() const { return anchorMax_; }
  void SetAnchorMin(Vec2 anchor) { SetField(anchorMin_, anchor); }
  void SetAnchorMax(Vec2 anchor) { SetField(anchorMax_, anchor); }
  void SetAnchors(Vec2 min, Vec2 max) {
    SetAnchorMin(min);
    SetAnchorMax(max);
  }
  /// The point of the rectangle that lies at the node's position, given as fractions of the rectangle's size.
  Vec2 Pivot() const { return pivot_; }
  void SetPivot(Vec2 pivot) { SetField(pivot_, pivot); }

  /// Position of the pivot relative to the anchors. If the anchors differ, it is relative to a point between
  /// them: their middle if the pivot is in the middle of the rectangle, `AnchorMin` if the pivot is in the
  /// lower-left corner, and so on. `LocalPosition` is the same position relative to the parent's pivot.
  Vec2 AnchoredPos() const { return anchored_; }
  void SetAnchoredPos(Vec2 position) { SetField(anchored_, position); }
  Vec3 AnchoredPos3() const { return {anchored_, position_.z}; }
  void SetAnchoredPos3(Vec3 position);

  /// The size of the rectangle minus the distance between its anchors.
  Vec2 SizeDelta() const { return sizeDelta_; }
  void SetSizeDelta(Vec2 delta) {
    ++sizeSettings_;
    SetField(sizeDelta_, delta);
  }
  /// Distance from the lower-left anchor to the rectangle's lower-left corner.
  Vec2 OffsetMin() const { return anchored_ - sizeDelta_ * pivot_; }
  /// Distance from the upper-right anchor to the rectangle's upper-right corner.
  Vec2 OffsetMax() const { return anchored_ + sizeDelta_ * (Vec2(1, 1) - pivot_); }
  void SetOffsetMin(Vec2 offset);
  void SetOffsetMax(Vec2 offset);

  Vec2 Size() const;
  /// The number of times that the size was set. ScrollView uses it to notice when the size is set again to
  /// the same value.
  uint32_t SizeSettings() const { return sizeSettings_; }
  /// Sets the width or the height and leaves the anchors as they are.
  void SetSize(Axis axis, float value);
  void SetSize(Vec2 size) {
    SetSize(Axis::Horizontal, size.x);
    SetSize(Axis::Vertical, size.y);
  }
  /// Returns the rectangle in its own units, with the pivot as the origin.
  Area LocalArea() const;
  /// Returns the rectangle's corners in world coordinates: lower left, upper left, upper right, lower right.
  std::array<Vec3, 4> WorldCorners() const;
  /// Makes the rectangle fill its parent except for these margins.
  void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0);

  /// Sets `world` to the point on this rectangle's plane that the camera shows at this pixel. Returns false
  /// if the camera looks along the plane.
  bool ScreenToPlane(Vec2 screenPoint, const Camera& camera, Vec3& world) const;
  bool ScreenToLocal(Vec2 screenPoint, const Camera& camera, Vec2& local) const;

 private:
  friend class Node;
  friend class SceneObject;
  Rect() = default;
  void SetField(Vec2& field, Vec2 value);
  /// Returns the point from which `AnchoredPos` is counted, in the parent's coordinates.
  Vec2 AnchorPoint() const;
  Vec2 ParentSize() const;

  Vec2 anchorMin_{0.5f, 0.5f};
  Vec2 anchorMax_{0.5f, 0.5f};
  Vec2 pivot_{0.5f, 0.5f};
  Vec2 anchored_{0, 0};
  Vec2 sizeDelta_{100, 100};
  uint32_t sizeSettings_ = 0;
};

}  // namespace tansy
