#pragma once

#include <vector>

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"
#include "engine/input/Pointer.h"

namespace tansy {

/// Follows a finger that touches the collider of its object. All handlers get the position of the touch in
/// the object's local coordinates. Unused by this game.
class TouchSimulator : public Component {
 public:
  using Handler = Delegate<Vec2>;

  /// Sets the four handlers, and replaces the previous ones. Any of them may be empty.
  void RegisterEventHandler(Handler onTouchBegan, Handler onTouchMoved, Handler onTouchEnded,
                            Handler onLongPressed);

  void DoTouchLogic(const std::vector<Touch>& touches);
  /// Follows the mouse instead of a finger, even outside the collider. Must be called in every frame.
  void DoMouseLogic();
  void SetTouchObjPos(Vec2 screenPos);
  void CancelTouch();
  /// Returns whether this object has the frontmost collider at the position.
  bool ColliderTouched(Vec2 screenPos) const;

  void OnActivate() override { _lastTouchIndex = NoFinger; }
  void OnFrame() override { DoTouchLogic(Touches::All()); }

  /// Seconds without movement after which a touch counts as a long press.
  float _longPressMeasure = 0.6f;
  HAS_MEMBERS(TouchSimulator)

 private:
  static constexpr int NoFinger = -1;
  void ProcessTouch(const Touch& touch);
  void CountPressTime(float seconds);
  void CallHandler(const Handler& handler) const;

  float _longPressTime = 0;
  Handler _onTouchBegan;
  Handler _onTouchMoved;
  Handler _onTouchEnded;
  Handler _onLongPressed;
  Vec2 _lastTouchPos{0, 0};
  int _lastTouchIndex = NoFinger;
  bool mouseDown = false;
  Vec2 preMousePosition{0, 0};
};

}  // namespace tansy
