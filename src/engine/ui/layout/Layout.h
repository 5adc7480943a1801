#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// What an object asks for along one axis.
struct SizeWish {
  float smallest = 0;
  float preferred = 0;
  /// Its share of the room that is left over.
  float flexible = 0;
};

/// Takes part in the layout pass: groups place their children, fitters size their
/// own object. The pass runs before drawing, and only when something changed that
/// a layout looks at. It settles widths first, then heights, again and again until
/// nothing moves any more, so that a group around a fitter ends up right.
class Layout : public Component {
 public:
  /// Children are measured before the groups around them.
  virtual void Measure(Axis /*axis*/) {}
  /// Objects above are done before those below.
  virtual void SetLayoutHorizontal() {}
  virtual void SetLayoutVertical() {}

  /// Lays out this object and all below it at once, hidden or not; its sizes are
  /// right afterwards.
  void RebuildNow() { RebuildNow(Object()); }
  static void RebuildNow(const SceneObject& branch);
  /// Lays out what has changed since the last pass.
  static void Settle();
  /// The same for the sake of one object: its sizes are right afterwards, hidden or not.
  static void SettleFor(const SceneObject& object);

  /// What the object's texts, images, groups and layout element ask for together.
  static SizeWish WishOf(const SceneObject& object, Axis axis);

  /// For code that places the children of a container itself: a group on it lets go of
  /// them, and the container asks for this much room. Without a group it does nothing.
  static void PlaceByHand(SceneObject& container, Vec2 room);

 protected:
  /// Sets the size along one axis when it isn't that already.
  static void Resize(Rect& rect, Axis axis, float size);

 private:
  bool IsAffected(uint32_t since);

  Vec2 seenSize_{-1, -1};
};

/// Says itself what the object asks for, whatever its texts and images would. -1
/// leaves it to them, or to what stands inside.
class LayoutElement final : public Component {
 public:
  Vec2 Smallest() const { return smallest_; }
  void SetSmallest(Axis axis, float size) { Set(smallest_, axis, size); }
  Vec2 Preferred() const { return preferred_; }
  void SetPreferred(Axis axis, float size) { Set(preferred_, axis, size); }
  Vec2 Flexible() const { return flexible_; }
  void SetFlexible(Axis axis, float share) { Set(flexible_, axis, share); }
  /// The object asks for no more than this: a list that grows up to here, then scrolls.
  Vec2 Largest() const { return largest_; }
  /// An object below whose wishes hold for this one, with so much room around it: a
  /// button's label, or what a view scrolls.
  Ref<Rect> Follows() const { return follows_; }
  Vec2 Around() const { return around_; }
  /// The groups above leave the object where it is, and no room for it.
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

/// Gives its own object the size that it asks for.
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
