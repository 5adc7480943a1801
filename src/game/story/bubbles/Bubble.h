#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

class UIElementEffectCurveTemplateAction;

/// Something that hangs over the head of somebody on the map, and follows him over the screen. It
/// waits for its delay, shows for its time, and keeps inside the screen if it shall.
class BubbleBase : public Component {
 public:
  /// Whom it follows; one without a target is free.
  const Ref<SceneObject>& Target() const { return target; }
  void SetTarget(const Ref<SceneObject>& object) { target = object; }
  /// Words of somebody outside the picture would only hang at its edge.
  bool IsTargetSeen() const;
  /// Others talk or buttons lie where it would hang. It shows as soon as there is room.
  bool WaitsForRoom() const { return waitsForRoom_; }

  /// In use. Forgets its times and its pause.
  void SetActive(bool active);
  /// While it pauses it can't be seen.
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
  // For bubbles whose content comes and goes by a curve. Without it the bubble is simply there, or gone.
  void ComeBy(UIElementEffectCurveTemplateAction& effect, const std::string& curve);
  void GoBy(UIElementEffectCurveTemplateAction& effect, const std::string& curve);

  /// On the canvas, from its lower left corner; or of what lies so far below it on the map.
  Vec2 TargetScreenPosition(float below = 0) const;
  /// From the middle of the background.
  Vec2 DirectionToTarget() const;

  Ref<SceneObject> content;
  Ref<Rect> _backgroundImageRectTransform;
  float _delayTime = Never;
  float _showTime = Never;
  bool _usePadding = false;

 private:
  void UpdatePosition();
  void UpdateBackgroundImagePosition();
  /// Moves a little aside for whatever is there already. `wanted` and `room` are of its lower left corner.
  Vec2 MakeWay(Vec2 wanted, const Area& room);
  /// Where it can't hang, on the canvas.
  std::vector<Area> Taken() const;

  /// Stays for the next one when it hides.
  bool isCache = true;
  Ref<SceneObject> target;
  Vec2 _offset{0, 0};
  Vec2 _backgroundImagePositionBak{0, 0};
  bool _isActive = false;
  bool _pause = false;
  /// Whoever came later makes way.
  int turn_ = 0;
  /// From where it would hang if nothing else were there.
  std::optional<Vec2> aside_;
  bool waitsForRoom_ = false;
  /// Its place is free again.
  bool leaves_ = false;
};

/// The base of one kind of bubble.
template <class T>
class Bubble : public BubbleBase {};

}  // namespace tansy
