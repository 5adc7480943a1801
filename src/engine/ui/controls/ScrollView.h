#pragma once

#include <optional>

#include "base/Delegate.h"
#include "engine/core/ReferenceFields.h"
#include "engine/ui/controls/Spring.h"

namespace tansy {

/// A view that scrolls content larger than itself. The player drags the content, which glides on and can be
/// pulled a little beyond its ends. Code can also scroll it, with the functions of this class or by moving
/// the content's rectangle.
class ScrollView final : public Component {
 public:
  /// Raised with the normalized position when the content has moved, or when the size of the content or of
  /// the view has changed. Also raised after each activation. Objects that a listener creates are drawn in
  /// the same frame.
  Multicast<Vec2> Changed;
  /// Raised when the content comes to rest after the player has scrolled it.
  Multicast<> Stopped;

  Ref<Rect> Content() const { return content_; }
  void SetContent(Ref<Rect> content) { content_ = content; }
  /// Returns the rectangle in which the content is visible. This is the rectangle of the ScrollView's own
  /// object, unless the template sets another one.
  Ref<Rect> Viewport() const { return viewport_ ? viewport_ : GetRect(); }
  bool Scrolls(Axis axis) const { return axis == Axis::Horizontal ? horizontal_ : vertical_; }
  void SetScrolls(Axis axis, bool on) { (axis == Axis::Horizontal ? horizontal_ : vertical_) = on; }
  /// Sets whether the content glides on after the finger has let go.
  void SetInertia(bool on) { inertia_ = on; }

  /// Returns how far the content is scrolled, from 0 to 1. x is 1 at the right end, y is 1 at the top.
  Vec2 NormalizedPosition() const {
    return {NormalizedPosition(Axis::Horizontal), NormalizedPosition(Axis::Vertical)};
  }
  float NormalizedPosition(Axis axis) const;
  void SetNormalizedPosition(Vec2 position);
  void SetNormalizedPosition(Axis axis, float position);
  /// Returns how many units of the content are hidden above the view, or to the left of it.
  float Scrolled(Axis axis) const;
  void SetScrolled(Axis axis, float units);
  /// Returns the length of the view along an axis, in units.
  float ViewSize(Axis axis) const;
  void StopMoving() { speed_ = dragDistance_ = roundingRest_ = {0, 0}; }
  /// Whether the player is dragging the content, or it still glides.
  bool IsMoving() const { return dragged_ || isMoving_; }
  /// Whether the content glides so fast that a touch is meant to stop it, and not to tap something.
  bool IsGliding() const;
  /// Whether a finger rests on the view.
  bool IsHeld() const;

  /// Increases `Scrolled` by `units` without ending a drag or the gliding. Used by lists that loop, to return
  /// to the middle of their content unnoticed.
  void Shift(Axis axis, float units);

  /// Drag callbacks. Other components may also call them, to forward their own drag events.
  void OnDragBegin(PointerEvent& event) override;
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override { dragged_ = false; }
  void OnScroll(PointerEvent& event) override;
  /// Clears `more_` if that object lies inside the content, because it then belongs to something else. If the
  /// template doesn't set `more_`, the engine uses any object below this one that is called "More".
  void OnEditorValidate() override;
  void OnActivate() override;
  void OnDeactivate() override;

  /// Moves the content of all views that glide. Called by the layout pass once per frame.
  static void MoveAll(float seconds);
  /// Raises `Changed` on all views that have changed, and `Stopped` on all views that have come to rest.
  /// Returns whether there were any such views.
  static bool RaiseChanges();

  HAS_MEMBERS(ScrollView)

 private:
  /// The position of the content along one axis: `at` is its lower or left end, and `low` and `high` are the
  /// limits for `at`. `view` is the length of the view. All are in the units of the content's parent.
  struct Range {
    float at = 0;
    float low = 0;
    float high = 0;
    float view = 0;
    float Overshoot() const { return at < low ? at - low : at > high ? at - high : 0; }
  };
  /// The state of the view when `Changed` was last raised. `Changed` is raised again when any of these values
  /// differs. `sizeSettings` counts how often the content's size was set, so that setting the same size again
  /// also raises `Changed`.
  struct Seen {
    uint64_t content = 0;
    Vec2 position{0, 0};
    Vec2 contentSize{0, 0};
    Vec2 viewSize{0, 0};
    uint32_t sizeSettings = 0;
    friend bool operator==(const Seen&, const Seen&) = default;
  };

  bool HasContent() const { return content_ && content_->ParentPointer() && Viewport(); }
  void ShowMore() const;
  bool IsReady() const { return IsActive() && HasContent(); }
  Range RangeOf(Axis axis) const;
  Seen CurrentState() const;
  std::optional<Vec2> FingerOf(const PointerEvent& event) const;
  void MoveBy(Axis axis, float units);
  /// Moves the content by `units`, rounded to whole pixels, and returns the distance that is left over.
  /// Letters are always drawn on whole pixels, so they would shake if the content moved by less.
  float MoveByPixels(Axis axis, float units);
  void Advance(float seconds);
  void Glide(Axis axis, float seconds);
  Ref<Rect> content_;
  Ref<Rect> viewport_;
  /// An object that is shown while there is more content below or on the right, such as a fade or an arrow.
  Ref<SceneObject> more_;
  bool horizontal_ = false;
  bool vertical_ = true;
  bool inertia_ = true;

  bool dragged_ = false;
  bool isMoving_ = false;
  bool wasMoving_ = false;
  /// Whether the player has moved the content since activation. Until then, content beyond an end is moved
  /// back immediately instead of gradually.
  bool isTouched_ = false;
  int finger_ = 0;
  /// The position of the finger when the drag began.
  Vec2 dragStart_{0, 0};
  /// The position of the content's lower left corner when the drag began.
  Vec2 contentAtDragStart_{0, 0};
  Vec2 speed_{0, 0};
  /// The distance that gliding has not covered yet because of the rounding to whole pixels.
  Vec2 roundingRest_{0, 0};
  /// The position of the content after the last frame. If other code has moved it since then, gliding stops.
  Vec2 lastPosition_{0, 0};
  /// How far the player has dragged the content since the last frame. Determines the speed of the gliding.
  Vec2 dragDistance_{0, 0};
  Seen seen_;
};

}  // namespace tansy
