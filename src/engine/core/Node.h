#pragma once

#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Affine.h"

namespace tansy {

/// Whether an object that changes its parent keeps its place in the world, or
/// its place relative to its parent.
enum class Keep { Local, World };

/// Where a scene object stands, and among whom. Every object has exactly one,
/// as its first component. Positions are in the parent's units; y is up.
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
  /// Degrees around x, y and z, each from 0 up to 360. Turns apply z first, then x, then y.
  static Quaternion FromEuler(Vec3 degrees);
  Vec3 LocalEuler() const;
  void SetLocalEuler(Vec3 degrees);
  Vec3 Euler() const;
  void SetEuler(Vec3 degrees);

  Vec3 LocalScale() const { return scale_; }
  void SetLocalScale(Vec3 scale);
  void SetLocalScale(float scale) { SetLocalScale(Vec3(scale, scale, scale)); }
  /// The scale of the whole chain of parents; approximate where those are turned.
  Vec3 WorldScale() const;

  Vec3 Forward() const { return Rotation() * Vec3(0, 0, 1); }
  Vec3 Up() const { return Rotation() * Vec3(0, 1, 0); }
  /// The smallest turn that brings the up direction there.
  void SetUp(Vec3 direction);
  void LookAlong(Vec3 direction, Vec3 up = {0, 1, 0});

  /// A point given in this node's units, in the world, and back.
  Vec3 ToWorld(Vec3 local) const;
  Vec3 ToLocal(Vec3 world) const;
  /// The same in the plane x-y, for drawing and hits.
  const Affine& PlaneToWorld() const { return Placed().plane; }

  /// Where a node's steps to the right, up and forward lead, and where its origin lies.
  struct Place {
    Vec3 right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1}, origin{0, 0, 0};
    Affine Plane() const { return {Vec2(right), Vec2(up), Vec2(origin)}; }
  };
  /// This node's place while its parent has that one. Counted from any node above, it
  /// stays exactly the same while the whole branch moves.
  Place PlaceBelow(const Place& parent) const;

  /// None for a root.
  Ref<Node> Parent() const;
  void SetParent(Ref<Node> parent, Keep keep = Keep::World);
  /// Children that were marked for destruction are not counted.
  size_t ChildCount() const { return children_.size(); }
  Ref<Node> Child(size_t index) const;
  /// A copy of the list, so that the walk may add, move and destroy.
  std::vector<Ref<Node>> Children() const;
  /// Marks them all, as SceneObject::Destroy does.
  void DestroyChildren();
  size_t Index() const;
  void SetFirst() { SetIndex(0); }
  void SetLast() { SetIndex(static_cast<size_t>(-1)); }
  /// Past the end means last.
  void SetIndex(size_t index);
  bool IsChildOf(const Node& other) const;

  /// A direct or deeper child by name or "a/b" path; finds inactive ones too.
  Ref<Node> FindChild(std::string_view path) const;

  // For walks that neither add nor destroy.
  const std::vector<Node*>& ChildList() const { return children_; }
  Node* ParentPointer() const { return parent_; }

  /// Something changed here that layouts look at: a size, a child, a text. Notes the
  /// layout round on the way up, so that only the layouts there have to work.
  void LayoutChanged() const {
    lastLayoutChange_ = layoutRound_;
    for (const Node* node = this; node && node->layoutChange_ != layoutRound_; node = node->parent_)
      node->layoutChange_ = layoutRound_;
  }
  /// The round of the last change here or below, and anywhere.
  uint32_t LayoutChange() const { return layoutChange_; }
  static uint32_t LastLayoutChange() { return lastLayoutChange_; }
  /// Changes count for the new round from now on.
  static uint32_t NextLayoutRound() { return ++layoutRound_; }
  /// How often a child of this node came, went, took another place or was switched.
  uint32_t ChildChanges() const { return childChanges_; }

 protected:
  Node() = default;
  void PlaceChanged();

  /// Place and, for an interface node, rectangle of another node.
  void CopyPlace(const Node& other);

  bool isRect_ = false;
  /// For an interface node, x and y follow from the rectangle.
  Vec3 position_{0, 0, 0};

 private:
  friend class SceneObject;
  friend class Lifecycle;
  struct World {
    Place place;
    Affine plane;
  };
  const World& Placed() const;
  /// Null for a root. A parent that is gone raises an error: what is put there would be lost.
  static Node* Needed(const Ref<Node>& parent);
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
};

enum class Axis { Horizontal, Vertical };

/// The node of an interface object: a rectangle that hangs on its parent's. Its
/// corners follow the parent's by the anchors (shares of the parent's size), its
/// place is that of the pivot. Local position and anchored position are two
/// views of one value.
class Rect final : public Node {
 public:
  Vec2 AnchorMin() const { return anchorMin_; }
  Vec2 AnchorMax() const { return anchorMax_; }
  void SetAnchorMin(Vec2 anchor) { Change(anchorMin_, anchor); }
  void SetAnchorMax(Vec2 anchor) { Change(anchorMax_, anchor); }
  void SetAnchors(Vec2 min, Vec2 max) {
    SetAnchorMin(min);
    SetAnchorMax(max);
  }
  Vec2 Pivot() const { return pivot_; }
  void SetPivot(Vec2 pivot) { Change(pivot_, pivot); }

  Vec2 AnchoredPos() const { return anchored_; }
  void SetAnchoredPos(Vec2 position) { Change(anchored_, position); }
  Vec3 AnchoredPos3() const { return {anchored_, position_.z}; }
  void SetAnchoredPos3(Vec3 position);

  /// The size minus the span of the anchors.
  Vec2 SizeDelta() const { return sizeDelta_; }
  void SetSizeDelta(Vec2 delta) {
    ++sizeSettings_;
    Change(sizeDelta_, delta);
  }
  /// From the lower-left anchor to the lower-left corner, and from the upper-right to the upper-right.
  Vec2 OffsetMin() const { return anchored_ - sizeDelta_ * pivot_; }
  Vec2 OffsetMax() const { return anchored_ + sizeDelta_ * (Vec2(1, 1) - pivot_); }
  void SetOffsetMin(Vec2 offset);
  void SetOffsetMax(Vec2 offset);

  Vec2 Size() const;
  /// How often the size was set, to the same value too.
  uint32_t SizeSettings() const { return sizeSettings_; }
  /// Keeps the anchors.
  void SetSize(Axis axis, float value);
  void SetSize(Vec2 size) {
    SetSize(Axis::Horizontal, size.x);
    SetSize(Axis::Vertical, size.y);
  }
  /// The rectangle in its own units: the pivot is the origin.
  Area LocalArea() const;
  /// Lower left, upper left, upper right, lower right.
  std::array<Vec3, 4> WorldCorners() const;
  /// Fills the parent with these margins.
  void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0);

  /// The point of a screen pixel on this rectangle's plane, as that camera sees
  /// it. False when the camera looks along the plane.
  bool ScreenToPlane(Vec2 screenPoint, const Camera& camera, Vec3& world) const;
  bool ScreenToLocal(Vec2 screenPoint, const Camera& camera, Vec2& local) const;

 private:
  friend class Node;
  friend class SceneObject;
  Rect() = default;
  void Change(Vec2& field, Vec2 value);
  /// The parent's point that the anchored position counts from.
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
