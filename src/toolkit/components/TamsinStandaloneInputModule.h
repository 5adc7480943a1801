#pragma once

#include <cstdint>
#include <limits>

#include "engine/core/SceneObject.h"
#include "engine/input/Pointer.h"

namespace tansy {

/// Decides which touches the scene hears of, while a scene holds it: with several
/// fingers switched off only the first one counts, and the same object is not tapped
/// twice in quick succession. Raw touches are not concerned. No scene of this game has one.
class TamsinStandaloneInputModule : public Component {
 public:
  bool _multiTouchEnabled = true;
  /// Seconds of real time between two taps on one object, for a single finger.
  float _singleClickInterval = 0.2f;

  /// The frame's pass over the touches.
  void Process();
  void ProcessTouchPress(const Touch& pointerEvent, bool pressed, bool released);
  /// How often the same object has been pressed in quick succession by now: 2 for a double click.
  int ClickCount() const { return _clickCount; }

  void OnActivate() override;
  void OnDeactivate() override;

  HAS_MEMBERS(TamsinStandaloneInputModule)

 private:
  static constexpr int32_t NoFinger = std::numeric_limits<int32_t>::min();
  bool MayTap(SceneObject& object);
  void CountClick(const Ref<SceneObject>& pressed);

  int32_t _lastFingerID = NoFinger;
  Ref<SceneObject> _lastSingleClickObject;
  double _lastSingleClickTime = 0;
  Ref<SceneObject> _lastPress;
  double _lastPressTime = 0;
  int _clickCount = 0;
};

}  // namespace tansy
