#pragma once

#include <optional>

#include "base/Delegate.h"
#include "engine/core/ReferenceFields.h"
#include "engine/ui/controls/Spring.h"

namespace tansy {

/// A view onto content that is larger than itself. The finger moves the content,
/// which glides on and gives way at its ends. Code may move it just as well, by its
/// rectangle or by the position here; whoever moves it last wins.
class ScrollView final : public Component {
 public:
  /// Told the position in the layout pass, when position, content size or view size
  /// changed in whatever way, when the content was given its old size again, and
  /// once after each activation. What handlers create is drawn in the same frame.
  Multicast<Vec2> Changed;
  /// The content came to rest after a drag.
  Multicast<> Stopped;

  Ref<Rect> Content() const { return content_; }
  void SetContent(Ref<Rect> content) { content_ = content; }
  /// What the content is seen through: this object unless the template names another.
  Ref<Rect> Viewport() const { return viewport_ ? viewport_ : GetRect(); }
  bool Scrolls(Axis axis) const { return axis == Axis::Horizontal ? horizontal_ : vertical_; }
  void SetScrolls(Axis axis, bool on) { (axis == Axis::Horizontal ? horizontal_ : vertical_) = on; }
  /// Whether the content glides on after the finger let go.
  void SetInertia(bool on) { inertia_ = on; }

  /// From 0 to 1: 1 is the top, 1 is the right end.
  Vec2 NormalizedPosition() const {
    return {NormalizedPosition(Axis::Horizontal), NormalizedPosition(Axis::Vertical)};
  }
  float NormalizedPosition(Axis axis) const;
  void SetNormalizedPosition(Vec2 position);
  void SetNormalizedPosition(Axis axis, float position);
  /// The same in units: how much of the content lies before the view, above it or
  /// on its left.
  float Scrolled(Axis axis) const;
  void SetScrolled(Axis axis, float units);
  /// How much of the content the view shows.
  float ViewSize(Axis axis) const;
  void StopMoving() { speed_ = moved_ = rest_ = {0, 0}; }
  /// By a finger, or still gliding after one.
  bool IsMoving() const { return dragged_ || isMoving_; }
  /// Nobody holds it, and it moves so fast that a finger could only mean to stop it.
  bool IsGliding() const;
  /// A finger lies on the view.
  bool IsHeld() const;

  /// Scrolls on without ending the drag or the gliding: for content that goes round
  /// in a circle.
  void Shift(Axis axis, float units);

  /// Another component may pass the events of its own drags on.
  void OnDragBegin(PointerEvent& event) override;
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override { dragged_ = false; }
  void OnScroll(PointerEvent& event) override;
  /// What scrolls away with the content can't show that there is more of it: a template that
  /// names no such object would find one of a cell's.
  void OnEditorValidate() override;
  void OnActivate() override;
  void OnDeactivate() override;

  /// By the layout pass: all views glide on, once a frame.
  static void MoveAll(float seconds);
  /// Raises Changed where it is due. False when nobody had to be told.
  static bool TellChanges();

  HAS_MEMBERS(ScrollView)

 private:
  /// Where the content's lower or left end may lie, in the units of its parent.
  struct Range {
    float at = 0;
    float low = 0;
    float high = 0;
    float view = 0;
    float Beyond() const { return at < low ? at - low : at > high ? at - high : 0; }
  };
  /// What Changed watches.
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
  Seen Look() const;
  std::optional<Vec2> FingerOf(const PointerEvent& event) const;
  void MoveBy(Axis axis, float units);
  /// While the player sees it move, the content stands on whole pixels, as letters do:
  /// they would tremble against their buttons otherwise. Gives what is left to go.
  float MoveByPixels(Axis axis, float units);
  void Advance(float seconds);
  void Glide(Axis axis, float seconds);
  Ref<Rect> content_;
  Ref<Rect> viewport_;
  /// Shown while the content goes on below, or on the right: a fade, an arrow.
  Ref<SceneObject> more_;
  bool horizontal_ = false;
  bool vertical_ = true;
  bool inertia_ = true;

  bool dragged_ = false;
  bool isMoving_ = false;
  bool wasMoving_ = false;
  /// Until the player moves it, content that lies beyond an end is put right at once.
  bool isTouched_ = false;
  int finger_ = 0;
  /// The finger, and the content's ends, as the drag began.
  Vec2 grabbed_{0, 0};
  Vec2 grabbedAt_{0, 0};
  Vec2 speed_{0, 0};
  /// What gliding still has to go to the next pixel.
  Vec2 rest_{0, 0};
  /// Where the last frame left the content, and how far this view moved it since:
  /// the rest is someone else's doing.
  Vec2 leftAt_{0, 0};
  Vec2 moved_{0, 0};
  Seen seen_;
};

}  // namespace tansy
