#pragma once

#include <cstdint>
#include <limits>

#include "engine/core/SceneObject.h"
#include "engine/input/Pointer.h"

namespace tansy {

/// Decides which touches reach the objects of the scene. If `_multiTouchEnabled` is false, only the first
/// finger counts, and an object can't be tapped twice in quick succession. Code that reads `Touches` still
/// gets all fingers. Unused by this game.
class TamsinStandaloneInputModule : public Component {
 public:
  bool _multiTouchEnabled = true;
  /// The shortest time between two taps on an object, in seconds of real time. Only used if
  /// `_multiTouchEnabled` is false.
  float _singleClickInterval = 0.2f;

  /// Handles the touches of the current frame.
  void Process();
  void ProcessTouchPress(const Touch& pointerEvent, bool pressed, bool released);
  /// Returns how often the same object has been pressed in quick succession, such as 2 for a double click.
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
