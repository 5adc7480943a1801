#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

class UIElementEffectCurveTemplateAction;

/// The base of the bubbles over characters on the map. A bubble follows its target across the screen. It
/// appears after a delay and can disappear after a time.
class BubbleBase : public Component {
 public:
  /// The object that the bubble follows. Null if the bubble is free for another target.
  const Ref<SceneObject>& Target() const { return target; }
  void SetTarget(const Ref<SceneObject>& object) { target = object; }
  /// Whether the target is on the screen and not behind the town's buttons. Otherwise the bubble is hidden.
  bool IsTargetSeen() const;
  /// Whether the bubble is hidden because other bubbles or buttons take up its place. It appears as soon as
  /// there is room.
  bool WaitsForRoom() const { return waitsForRoom_; }

  /// Shows or removes the bubble, and resets its times and its pause. A removed bubble is kept for reuse
  /// unless `isCache` is false.
  void SetActive(bool active);
  /// Hides the bubble and stops its times while paused. Does nothing if the bubble is not active.
  virtual void PauseOrResume(bool pause);
  virtual void Stop() { HideAnim(); }

  void OnCreate() override;
  void OnFrame() override;

  HAS_MEMBERS(BubbleBase)

 protected:
  static constexpr float Never = -1;

  virtual void UpdateViews();
  virtual void ShowAnim() {}
  virtual void HideAnim() { SetActive(false); }
  // Animate the bubble's entrance and exit by a curve template. If the template is missing, the bubble
  // appears or disappears at once.
  void ComeBy(UIElementEffectCurveTemplateAction& effect, const std::string& curve);
  void GoBy(UIElementEffectCurveTemplateAction& effect, const std::string& curve);

  /// Returns the position on the canvas of the point `below` units under the target, measured from the
  /// canvas's lower left corner.
  Vec2 TargetScreenPosition(float below = 0) const;
  /// Returns the vector from the middle of the background to the target.
  Vec2 DirectionToTarget() const;

  Ref<SceneObject> content;
  Ref<Rect> _backgroundImageRectTransform;
  float _delayTime = Never;
  float _showTime = Never;
  bool _usePadding = false;

 private:
  void UpdatePosition();
  void UpdateBackgroundImagePosition();
  /// Returns a position near `wanted` at which the bubble covers no other bubble and no button. Positions are
  /// those of its lower left corner; `room` limits them.
  Vec2 MakeWay(Vec2 wanted, const Area& room);
  /// Returns the areas of the canvas that the bubble must not cover.
  std::vector<Area> Taken() const;

  /// Whether the bubble is kept for reuse when it is removed. If false, it is destroyed.
  bool isCache = true;
  Ref<SceneObject> target;
  Vec2 _offset{0, 0};
  Vec2 _backgroundImagePositionBak{0, 0};
  bool _isActive = false;
  bool _pause = false;
  /// The order in which the bubbles appeared. A bubble makes way for those with a lower number.
  int turn_ = 0;
  /// Offset from the place where the bubble would hang if nothing else were there. Empty until a place is
  /// found.
  std::optional<Vec2> aside_;
  bool waitsForRoom_ = false;
  /// Whether the exit is running. Other bubbles can then take the place.
  bool leaves_ = false;
};

/// The base class of one kind of bubble.
template <class T>
class Bubble : public BubbleBase {};

}  // namespace tansy
