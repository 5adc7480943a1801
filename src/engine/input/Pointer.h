#pragma once

#include <optional>
#include <vector>

#include "engine/core/Camera.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// What a pointer callback is told. Positions are pixels of the screen, y up.
struct PointerEvent {
  Vec2 position{0, 0};
  Vec2 pressPosition{0, 0};
  /// Movement since the last event of this finger.
  Vec2 delta{0, 0};
  /// For OnScroll: about 0.1 for one notch of the wheel.
  Vec2 scroll{0, 0};
  int finger = 0;
  bool primary = true;
  /// The finger has moved away from where it pressed. A tap that ends a drag of the same
  /// object comes with this set; most handlers then leave it alone.
  bool dragging = false;
  /// The camera that saw the press.
  Ref<Camera> camera;
  /// What was pressed, before anyone looked upwards for a receiver.
  Ref<SceneObject> target;

  /// Where the finger is on that rectangle, in its units from its pivot. None when the
  /// camera looks along it.
  std::optional<Vec2> PointOn(const Rect& rect) const;
};

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
  int id = 0;
  TouchPhase phase = TouchPhase::Began;
  Vec2 position{0, 0};
  Vec2 delta{0, 0};
  float seconds = 0;
};

/// The raw touches of this frame, whatever the fingers hit.
class Touches {
 public:
  static const std::vector<Touch>& All();
  static int Count() { return static_cast<int>(All().size()); }
  /// The wheel's movement in this frame, about 0.1 a notch.
  static float Wheel();
  /// Off: only the first finger counts, here and in the events.
  static void SetMultiTouch(bool on);
};

/// The first finger, or the mouse.
class Pointer {
 public:
  static Vec2 Position();
  static bool IsDown();
  /// In this frame.
  static bool WentDown();
  static bool WentUp();
  static bool BackPressed();

  /// The interface objects under a pixel, topmost first.
  static std::vector<Ref<SceneObject>> HitAll(Vec2 pixel);
  static bool OverInterface();
  static bool OverInterface(Vec2 pixel) { return !HitAll(pixel).empty(); }
};

}  // namespace tansy
