#pragma once

#include <vector>

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"
#include "engine/input/Pointer.h"

namespace tansy {

/// Follows one finger on the collider of its object. All handlers get the place of the
/// touch in the object's own units. No template of this game has one.
class TouchSimulator : public Component {
 public:
  using Handler = Delegate<Vec2>;

  /// Replaces all four; any may be none.
  void RegisterEventHandler(Handler onTouchBegan, Handler onTouchMoved, Handler onTouchEnded,
                            Handler onLongPressed);

  void DoTouchLogic(const std::vector<Touch>& touches);
  /// The same with the mouse, wherever it is. For whoever calls it once a frame.
  void DoMouseLogic();
  void SetTouchObjPos(Vec2 screenPos);
  void CancelTouch();
  /// Whether the collider there is this object's, and none lies before it.
  bool ColliderTouched(Vec2 screenPos) const;

  void OnActivate() override { _lastTouchIndex = NoFinger; }
  void OnFrame() override { DoTouchLogic(Touches::All()); }

  /// Seconds without a movement that make a long press.
  float _longPressMeasure = 0.6f;
  HAS_MEMBERS(TouchSimulator)

 private:
  static constexpr int NoFinger = -1;
  void Follow(const Touch& touch);
  void Hold(float seconds);
  void Tell(const Handler& handler) const;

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
