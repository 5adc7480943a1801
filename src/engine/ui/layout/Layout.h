#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// The size that an object requests along one axis.
struct SizeWish {
  float smallest = 0;
  float preferred = 0;
  /// The object's weight when free space is distributed: 2 gets twice as much of it as 1, and 0 gets none.
  float flexible = 0;
};

/// Base of the components that take part in the layout pass: groups place their
/// children, fitters resize their own object. The pass runs before drawing, and only
/// if something has changed that matters to a layout. It computes widths first, then
/// heights, and repeats until nothing moves, so that groups and fitters can be nested.
class Layout : public Component {
 public:
  /// Computes the size that the object requests. Called for children before the groups around them.
  virtual void Measure(Axis /*axis*/) {}
  /// Places or resizes objects along the horizontal axis. Called for parents before their children.
  virtual void SetLayoutHorizontal() {}
  /// Places or resizes objects along the vertical axis. Called for parents before their children.
  virtual void SetLayoutVertical() {}

  /// Lays out this object and all active objects below it immediately, even if this object is hidden.
  void RebuildNow() { RebuildNow(Object()); }
  static void RebuildNow(const SceneObject& branch);
  /// Lays out all active objects whose layout has changed since the last pass.
  static void RunPendingLayouts();
  /// Makes the size of this object correct, even if it is hidden. Unlike `RebuildNow`, this also lays out the
  /// parents, since the size may depend on them.
  static void SettleFor(const SceneObject& object);

  /// Returns the size that the object requests, as its text or image,
  /// layout group and layout element determine it.
  static SizeWish WishOf(const SceneObject& object, Axis axis);

  /// Disables the container's layout groups, so that other code can place its children. The container then
  /// requests the size `room` for itself. Does nothing if the container has no layout group.
  static void PlaceByHand(SceneObject& container, Vec2 room);

 protected:
  /// Sets the size along one axis, unless it has that size already.
  static void Resize(Rect& rect, Axis axis, float size);

 private:
  bool IsAffected(uint32_t since);

  Vec2 seenSize_{-1, -1};
};

/// Changes the size that its object requests. Without this component, the object's text, image or layout
/// group determines that size. A value of -1 changes nothing.
class LayoutElement final : public Component {
 public:
  Vec2 Smallest() const { return smallest_; }
  void SetSmallest(Axis axis, float size) { Set(smallest_, axis, size); }
  Vec2 Preferred() const { return preferred_; }
  void SetPreferred(Axis axis, float size) { Set(preferred_, axis, size); }
  Vec2 Flexible() const { return flexible_; }
  void SetFlexible(Axis axis, float share) { Set(flexible_, axis, share); }
  /// The most that the object requests, such as for a list that grows up to this size and then scrolls.
  Vec2 Largest() const { return largest_; }
  /// An object below this one whose requested size replaces that of this object. For example, a button can
  /// request the size of its label, and a scroll view that of its content. Templates call it "follows".
  Ref<Rect> SizeSource() const { return follows_; }
  /// Width and height that are added to the requested size of `SizeSource`. Templates call them "around".
  Vec2 AddedSize() const { return around_; }
  /// Whether layout groups ignore the object: they neither place it nor reserve space for it.
  bool IsIgnored() const { return ignored_; }
  void SetIgnored(bool on);

  HAS_MEMBERS(LayoutElement)

 private:
  void Set(Vec2& sizes, Axis axis, float size);

  Vec2 smallest_{-1, -1};
  Vec2 preferred_{-1, -1};
  Vec2 flexible_{-1, -1};
  Vec2 largest_{-1, -1};
  Ref<Rect> follows_;
  Vec2 around_{0, 0};
  bool ignored_ = false;
};

enum class Fit { None, Smallest, Preferred };
ENUM_NAMES(Fit, None, Smallest, Preferred)

/// Resizes its object to the size that the object requests, for example to that of its text or of its
/// children.
class SizeFitter final : public Layout {
 public:
  void SetFit(Fit horizontal, Fit vertical);

  void SetLayoutHorizontal() override { Apply(horizontal_, Axis::Horizontal); }
  void SetLayoutVertical() override { Apply(vertical_, Axis::Vertical); }

  HAS_MEMBERS(SizeFitter)

 private:
  void Apply(Fit fit, Axis axis);

  Fit horizontal_ = Fit::None;
  Fit vertical_ = Fit::None;
};

}  // namespace tansy
