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
  /// The object that the bubble follows; null if it was destroyed. A removed bubble keeps its target.
  const Ref<SceneObject>& Target() const { return target; }
  void SetTarget(const Ref<SceneObject>& object) { target = object; }
  /// Whether the target is on the screen and not behind the town's buttons. If not, the bubble is hidden.
  bool IsTargetSeen() const;
  /// Whether the bubble is hidden because other bubbles or buttons take up its place. It appears as soon as
  /// there is room.
  bool WaitsForRoom() const { return waitsForRoom_; }

  /// Shows the bubble if `active` is true; otherwise removes it. Also resets its delay, its remaining time
  /// and its pause.
  void SetActive(bool active);
  /// If `pause` is true, hides the bubble and stops its timers; otherwise continues. Does nothing if the
  /// bubble is not active.
  virtual void PauseOrResume(bool pause);
  /// Removes the bubble after its exit animation. `SetActive(false)` removes it at once.
  virtual void Stop() { HideAnim(); }

  void OnCreate() override;
  void OnFrame() override;

  HAS_MEMBERS(BubbleBase)

 protected:
  static constexpr float Never = -1;

  virtual void UpdateViews();
  virtual void ShowAnim() {}
  virtual void HideAnim() { SetActive(false); }
  /// Plays the entrance animation. `curve` is the name of the template that defines the animation. If the
  /// template is missing, the bubble appears immediately.
  void ComeBy(UIElementEffectCurveTemplateAction& effect, const std::string& curve);
  /// Plays the exit animation, then removes the bubble. `curve` is the name of the template that defines the
  /// animation. If the template is missing, the bubble is removed immediately.
  void GoBy(UIElementEffectCurveTemplateAction& effect, const std::string& curve);

  /// Returns the target's position on the canvas, measured from the canvas's lower left corner. If `below`
  /// isn't 0, returns the position of the point that is `below` units of the map under the target.
  Vec2 TargetScreenPosition(float below = 0) const;
  /// Returns the vector from the middle of the bubble to the target, in units of the canvas.
  Vec2 DirectionToTarget() const;
  /// Whether the middle of the bubble is to the left of the target. Unused by this game.
  bool IsBackgroundImageOnLeftOfTarget() const { return DirectionToTarget().x > 0; }

  Ref<SceneObject> content;
  Ref<Rect> _backgroundImageRectTransform;
  float _delayTime = Never;
  float _showTime = Never;
  bool _usePadding = false;

 private:
  void UpdatePosition();
  void UpdateBackgroundImagePosition();
  /// Returns a position near `wanted` at which the bubble covers no other bubble and no button. Both
  /// positions are those of the bubble's lower left corner. `room` limits where this corner may be.
  Vec2 MakeWay(Vec2 wanted, const Area& room);
  /// Returns the areas of the canvas that the bubble must not cover.
  std::vector<Area> AreasToAvoid() const;

  /// Whether the bubble is kept for reuse when it is removed. If false, it is destroyed.
  bool isCache = true;
  Ref<SceneObject> target;
  Vec2 _offset{0, 0};
  Vec2 _backgroundImagePositionBak{0, 0};
  bool _isActive = false;
  bool _pause = false;
  /// The position of this bubble in the order in which all bubbles appeared. A bubble moves aside for bubbles
  /// with a lower number, which appeared earlier.
  int turn_ = 0;
  /// Offset by which the bubble is moved so that it covers no other bubble and no button. Empty until a free
  /// position is found.
  std::optional<Vec2> offsetAside_;
  bool waitsForRoom_ = false;
  /// Whether the exit animation of the bubble is playing. Other bubbles may cover it then.
  bool leaves_ = false;
};

/// The base class of each kind of bubble, such as `SpeechBubble`. `T` is the derived class.
template <class T>
class Bubble : public BubbleBase {};

}  // namespace tansy
