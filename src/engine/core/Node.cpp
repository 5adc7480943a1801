/*
 * Computes where nodes are in the world and keeps the tree of parents and children. Each node
 * stores its rotation, scale and position relative to its parent; the world transform follows from
 * these on demand and is cached until a setter calls `PlaceChanged`, which clears it for the whole
 * branch. Rectangles derive x and y from their anchors and the parent's size, so they feed into
 * the same calculation through `LocalPosition`. Changing the parent rewires the sibling lists
 * first and lets `Lifecycle` update activity last.
 */
#include "engine/core/Node.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <utility>

#include "engine/core/Lifecycle.h"
#include "engine/core/Scene.h"

namespace tansy {

// --- Placement ---------------------------------------------------------------

Node::Place Node::PlaceBelow(const Place& parent) const {
  // Expresses a vector given in the parent's units in the units of `parent`. With a parent scaled
  // to 2 along x, a child at x = 3 lies 6 units from the parent's origin.
  const auto turned = [&parent](Vec3 v) {
    return parent.right * v.x + parent.up * v.y + parent.forward * v.z;
  };
  return {turned(rotation_ * Vec3(scale_.x, 0, 0)), turned(rotation_ * Vec3(0, scale_.y, 0)),
          turned(rotation_ * Vec3(0, 0, scale_.z)), parent.origin + turned(LocalPosition())};
}

// Recurses up to the nearest ancestor with a cached transform and fills the caches on the way
// back. A root is placed below the default `Place`, which changes nothing.
const Node::World& Node::GetWorld() const {
  if (placed_) return world_;
  world_.place = PlaceBelow(parent_ ? parent_->GetWorld().place : Place());
  world_.plane = world_.place.Plane();
  placed_ = true;
  return world_;
}

void Node::PlaceChanged() {
  // The node itself looks the same at its new place, but its parent does not.
  if (parent_) parent_->LookChanged();
  ForgetWorld();
}

void Node::ForgetWorld() {
  // Computing a child's world transform also computes that of its parent. So if this node has no cached world
  // transform, its children have none either, and there is nothing to clear.
  if (!placed_) return;
  placed_ = false;
  for (Node* child : children_) child->ForgetWorld();
}

Vec3 Node::LocalPosition() const {
  if (!isRect_) return position_;
  const Rect& rect = static_cast<const Rect&>(*this);
  return Vec3(rect.AnchorPoint() + rect.AnchoredPos(), position_.z);
}

void Node::SetLocalPosition(Vec3 position) {
  // Both comparisons are needed for a rectangle. With a parent 100 wide, its pivot at 0.5 and both
  // anchors at 0, setting x = 10 stores 60 in `anchored_`. Once the parent is 200 wide, setting 10
  // again leaves `position_` equal, but `anchored_` must become 110.
  bool hasMoved = std::exchange(position_, position) != position;
  if (isRect_) {
    Rect& rect = static_cast<Rect&>(*this);
    const Vec2 anchored = Vec2(position) - rect.AnchorPoint();
    hasMoved |= std::exchange(rect.anchored_, anchored) != anchored;
  }
  if (hasMoved) PlaceChanged();
}

Vec3 Node::Position() const { return GetWorld().place.origin; }
void Node::SetPosition(Vec3 position) { SetLocalPosition(parent_ ? parent_->ToLocal(position) : position); }

void Node::SetLocalRotation(Quaternion rotation) {
  rotation = glm::normalize(rotation);
  if (std::exchange(rotation_, rotation) != rotation) PlaceChanged();
}

Quaternion Node::Rotation() const { return parent_ ? parent_->Rotation() * rotation_ : rotation_; }
void Node::SetRotation(Quaternion rotation) {
  // The world rotation is the parent's times the local one, so the parent's inverse goes on the
  // left.
  SetLocalRotation(parent_ ? glm::inverse(parent_->Rotation()) * rotation : rotation);
}

Quaternion Node::FromEuler(Vec3 degrees) {
  const Vec3 half = glm::radians(degrees) * 0.5f;
  // The constructor takes w first, then x, y and z.
  const Quaternion x(std::cos(half.x), std::sin(half.x), 0, 0);
  const Quaternion y(std::cos(half.y), 0, std::sin(half.y), 0);
  const Quaternion z(std::cos(half.z), 0, 0, std::sin(half.z));
  return y * x * z;
}

namespace {

// Inverts `FromEuler`, but may return other angles for the same rotation, because `asin` limits x
// to -90 to 90 degrees before the shift below. For example, (100, 0, 0) comes back as (80, 180,
// 180).
Vec3 ToEuler(const Quaternion& q) {
  const float sine = 2 * (q.w * q.x - q.y * q.z);
  Vec3 angles;
  if (std::abs(sine) > 0.99999f) {
    // When the node looks straight up or down, y and z turn around the same axis, so y gets the whole angle.
    angles = {std::copysign(glm::half_pi<float>(), sine), 2 * std::atan2(q.y, q.w), 0};
  } else {
    angles = {std::asin(sine), std::atan2(2 * (q.w * q.y + q.x * q.z), 1 - 2 * (q.x * q.x + q.y * q.y)),
              std::atan2(2 * (q.w * q.z + q.x * q.y), 1 - 2 * (q.x * q.x + q.z * q.z))};
  }
  Vec3 degrees = glm::degrees(angles);
  for (int i = 0; i < 3; ++i) {
    // Drop tiny angles before the shift: -0.000001 + 360 would round to 360 in a float, which is
    // outside the promised range. Larger negative angles wrap, such as -90 to 270.
    if (std::abs(degrees[i]) < 1e-5f) degrees[i] = 0;
    if (degrees[i] < 0) degrees[i] += 360;
  }
  return degrees;
}

}  // namespace

Vec3 Node::LocalEuler() const { return ToEuler(rotation_); }
void Node::SetLocalEuler(Vec3 degrees) { SetLocalRotation(FromEuler(degrees)); }
Vec3 Node::Euler() const { return ToEuler(Rotation()); }
void Node::SetEuler(Vec3 degrees) { SetRotation(FromEuler(degrees)); }

void Node::SetLocalScale(Vec3 scale) {
  if (std::exchange(scale_, scale) != scale) PlaceChanged();
}

// Lengths have no sign, so an axis with scale -1 reads as 1.
Vec3 Node::WorldScale() const {
  const Place& world = GetWorld().place;
  return {glm::length(world.right), glm::length(world.up), glm::length(world.forward)};
}

void Node::SetUp(Vec3 direction) {
  // The turn from the old to the new up direction is in world space, so it is multiplied from the
  // left. A zero direction can't be normalized and leaves the node as it is.
  if (glm::length(direction) > 0) SetRotation(Quaternion(Up(), glm::normalize(direction)) * Rotation());
}

void Node::LookAlong(Vec3 direction, Vec3 up) {
  if (glm::length(direction) > 0) SetRotation(glm::quatLookAtLH(glm::normalize(direction), up));
}

Vec3 Node::ToWorld(Vec3 local) const {
  const Place& world = GetWorld().place;
  return world.origin + world.right * local.x + world.up * local.y + world.forward * local.z;
}

Vec3 Node::ToLocal(Vec3 point) const {
  const Place& world = GetWorld().place;
  const glm::mat3 axes(world.right, world.up, world.forward);
  // A node scaled to 0 has no inverse, so every point maps to its origin.
  if (std::abs(glm::determinant(axes)) < 1e-30f) return {0, 0, 0};
  return glm::inverse(axes) * (point - world.origin);
}

void Node::CopyPlace(const Node& other) {
  if (other.isRect_) {
    const Rect& from = static_cast<const Rect&>(other);
    Rect& to = Object().MakeRect();
    to.anchorMin_ = from.anchorMin_;
    to.anchorMax_ = from.anchorMax_;
    to.pivot_ = from.pivot_;
    to.anchored_ = from.anchored_;
    to.sizeDelta_ = from.sizeDelta_;
  }
  // Even if `other` has no rectangle, this node may have one. SetLocalPosition moves the rectangle, too;
  // setting `position_` would not.
  if (other.isRect_)
    position_ = other.position_;
  else
    SetLocalPosition(other.position_);
  rotation_ = other.rotation_;
  scale_ = other.scale_;
  PlaceChanged();
}

// --- Hierarchy ---------------------------------------------------------------

std::vector<Node*>& Node::Siblings() const { return parent_ ? parent_->children_ : Scene::RootNodes(); }

Ref<Node> Node::Parent() const { return parent_; }

Node* Node::ResolveParent(const Ref<Node>& parent) { return parent.Id() ? &*parent : nullptr; }

// Leaves the node untouched if the parent stays the same, even if `keep` differs. A cycle is
// refused before anything changes, since loops that follow `parent_` upwards would never end in
// one.
void Node::SetParent(Ref<Node> parent, Keep keep) {
  Node* const target = ResolveParent(parent);
  // An object that is being disposed keeps its parent, and is freed together with it.
  if (target == parent_ || Object().disposed_) return;
  if (target && (target == this || target->IsChildOf(*this)))
    throw ArgumentError("An object can't become a child of its own branch.");
  // Read the world transform while the old parent is still set; afterwards it would be computed
  // from the new one.
  const Vec3 position = Position();
  const Quaternion rotation = Rotation();
  const Vec3 scale = WorldScale();
  SceneObject& object = Object();
  const bool wasDestroyed = object.IsDestroyed();

  // A node with `destroyed_` set is in no sibling list, so it is neither removed nor added here.
  // `SiblingsChanged` runs once for the old parent and once for the new one.
  if (!object.destroyed_) std::erase(Siblings(), this);
  SiblingsChanged();
  parent_ = target;
  if (!object.destroyed_) Siblings().push_back(this);
  SiblingsChanged();
  if (target && target->isRect_) object.MakeRect();
  PlaceChanged();
  if (keep == Keep::World) {
    SetRotation(rotation);
    const Vec3 above = target ? target->WorldScale() : Vec3(1, 1, 1);
    Vec3 local;
    // A world scale of 2 below a parent with scale 4 needs a local scale of 0.5. Below a parent
    // scaled to 0, no local scale can restore it, so 0 is used.
    for (int i = 0; i < 3; ++i) local[i] = above[i] != 0 ? scale[i] / above[i] : 0;
    SetLocalScale(local);
    SetPosition(position);
  }
  // The new parent can change whether the object counts as destroyed. If it did before and no
  // longer does, the branch is listed again; in the opposite case it is taken off the lists.
  // `UpdateActive` comes last because its callbacks may look at the finished hierarchy.
  if (wasDestroyed != object.IsDestroyed()) Lifecycle::ListBranch(object, wasDestroyed);
  Lifecycle::UpdateActive(object);
}

Ref<Node> Node::Child(size_t index) const {
  if (index >= children_.size()) throw RangeError("An object has no child " + std::to_string(index) + ".");
  return children_[index];
}

std::vector<Ref<Node>> Node::Children() const { return {children_.begin(), children_.end()}; }

void Node::DestroyChildren() {
  for (const Ref<Node>& child : Children())
    if (child) child->Object().Destroy();
}

// Returns the number of siblings if the node is not in the list, as `std::find` then yields the
// end.
size_t Node::Index() const {
  const std::vector<Node*>& siblings = Siblings();
  return static_cast<size_t>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Node::SetIndex(size_t index) {
  std::vector<Node*>& siblings = Siblings();
  const auto place = std::find(siblings.begin(), siblings.end(), this);
  if (place == siblings.end()) return;
  siblings.erase(place);
  // The size is read after the removal, so in a list of three the largest index is 2, which is
  // also where `SetLast` ends up.
  siblings.insert(siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size())), this);
  SiblingsChanged();
}

bool Node::IsChildOf(const Node& other) const {
  for (const Node* node = parent_; node; node = node->parent_)
    if (node == &other) return true;
  return false;
}

// Takes one name off the path per turn and follows the first child with that name, without going
// back. If two children are called "a" and only the second has a "b", "a/b" finds nothing.
Ref<Node> Node::FindChild(std::string_view path) const {
  const Node* node = this;
  while (!path.empty()) {
    const size_t end = std::min(path.find('/'), path.size());
    const std::string_view name = path.substr(0, end);
    path.remove_prefix(std::min(end + 1, path.size()));
    const auto child = std::find_if(node->children_.begin(), node->children_.end(),
                                    [name](const Node* one) { return one->Object().Name() == name; });
    if (child == node->children_.end()) return {};
    node = *child;
  }
  return node == this ? Ref<Node>() : Ref<Node>(const_cast<Node*>(node));
}

// --- Rectangles --------------------------------------------------------------

void Rect::SetField(Vec2& field, Vec2 value) {
  if (field == value) return;
  field = value;
  // Also clears the children's cached transforms, which depend on this rectangle's size and pivot.
  // Moving it alone does not affect layouts, so `anchored_` is excluded below.
  PlaceChanged();
  if (&field != &anchored_) LayoutChanged();
}

Vec2 Rect::ParentSize() const {
  const Ref<Rect> parent = ParentPointer() ? ParentPointer()->Object().GetRect() : Ref<Rect>();
  return parent ? parent->Size() : Vec2(0, 0);
}

// Example: in a parent 200 wide with pivot 0.5, anchors at 0 and 1 and an own pivot of 0.25 give a
// share of 0.25, so the point lies at (0.25 - 0.5) * 200 = -50.
Vec2 Rect::AnchorPoint() const {
  const Ref<Rect> parent = ParentPointer() ? ParentPointer()->Object().GetRect() : Ref<Rect>();
  if (!parent) return {0, 0};
  const Vec2 share = anchorMin_ + (anchorMax_ - anchorMin_) * pivot_;
  return (share - parent->pivot_) * parent->Size();
}

Vec2 Rect::Size() const {
  // Equal anchors make the size independent of the parent, which ends the walk up the tree. With
  // anchors 0 and 1, a parent of 200 and a delta of -20, the result is 180.
  if (anchorMin_ == anchorMax_) return sizeDelta_;
  return sizeDelta_ + (anchorMax_ - anchorMin_) * ParentSize();
}

void Rect::SetAnchoredPos3(Vec3 position) {
  position_.z = position.z;
  anchored_ = Vec2(position);
  PlaceChanged();
}

// Moves the lower-left corner and keeps the upper-right one. With pivot 0.5, a change of 10
// shrinks the size by 10 and moves the pivot by 5. `change` must be computed first, because
// `OffsetMin` depends on both fields set here.
void Rect::SetOffsetMin(Vec2 offset) {
  const Vec2 change = offset - OffsetMin();
  SetSizeDelta(sizeDelta_ - change);
  SetAnchoredPos(anchored_ + change * (Vec2(1, 1) - pivot_));
}

void Rect::SetOffsetMax(Vec2 offset) {
  const Vec2 change = offset - OffsetMax();
  SetSizeDelta(sizeDelta_ + change);
  SetAnchoredPos(anchored_ + change * pivot_);
}

void Rect::SetSize(Axis axis, float value) {
  const int i = axis == Axis::Horizontal ? 0 : 1;
  Vec2 delta = sizeDelta_;
  // Solves `Size` for the delta: a width of 150 with anchors 0 and 1 in a parent of 200 needs -50.
  delta[i] = value - (anchorMax_[i] - anchorMin_[i]) * ParentSize()[i];
  SetSizeDelta(delta);
}

Area Rect::LocalArea() const {
  const Vec2 size = Size();
  return {-pivot_.x * size.x, -pivot_.y * size.y, size.x, size.y};
}

std::array<Vec3, 4> Rect::WorldCorners() const {
  const Area area = LocalArea();
  return {ToWorld({area.x, area.y, 0}), ToWorld({area.x, area.Top(), 0}),
          ToWorld({area.Right(), area.Top(), 0}), ToWorld({area.Right(), area.y, 0})};
}

void Rect::Stretch(float left, float bottom, float right, float top) {
  SetAnchors({0, 0}, {1, 1});
  SetSizeDelta({-left - right, -bottom - top});
  // Places the pivot so that both margins come out right. With pivot 0.5, left 10 and right 30,
  // the delta is -40 and the position -10, so the offsets are 10 and -30.
  SetAnchoredPos({left * (1 - pivot_.x) - right * pivot_.x, bottom * (1 - pivot_.y) - top * pivot_.y});
}

}  // namespace tansy
