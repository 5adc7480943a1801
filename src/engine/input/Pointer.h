#pragma once

#include <optional>
#include <vector>

#include "engine/core/Camera.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// The argument of pointer callbacks. Positions are in pixels of the screen, with y pointing up.
struct PointerEvent {
  Vec2 position{0, 0};
  Vec2 pressPosition{0, 0};
  /// Movement of the finger since the previous frame.
  Vec2 delta{0, 0};
  /// Movement of the mouse wheel, about 0.1 per notch. Only set for OnScroll.
  Vec2 scroll{0, 0};
  int finger = 0;
  bool primary = true;
  /// Whether the touch has become a drag. If the dragged object also handles taps and the drag ends on it, it
  /// is tapped, too, with `dragging` set. Most handlers ignore such a tap.
  bool dragging = false;
  /// The camera that shows the pressed object.
  Ref<Camera> camera;
  /// The topmost object under the press. The component that receives the event may belong to one of its
  /// parents.
  Ref<SceneObject> target;

  /// Returns the finger's position on the rectangle, in the rectangle's units from its pivot. Empty if the
  /// camera looks at the rectangle exactly from the side.
  std::optional<Vec2> PointOn(const Rect& rect) const;
};

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
  int id = 0;
  TouchPhase phase = TouchPhase::Began;
  Vec2 position{0, 0};
  Vec2 delta{0, 0};
  float seconds = 0;
  /// When the touch began, in `Clock::UnscaledTime`.
  double startTime = 0;
};

/// The raw touches of this frame, regardless of what they hit.
class Touches {
 public:
  static const std::vector<Touch>& All();
  static int Count() { return static_cast<int>(All().size()); }
  /// Returns the touch that began or ended last, even if it is over. Another finger may rest on the screen
  /// all the time.
  static const Touch& Newest();
  /// Returns the movement of the mouse wheel since the previous frame, about 0.1 per notch.
  static float WheelMovement();
  /// Sets whether several fingers can touch at the same time. If not, `Touches` and the pointer events ignore
  /// all other fingers while one finger is down. But a finger that only rests on the screen is cancelled when
  /// another one touches it.
  static void SetMultiTouch(bool on);
};

/// The first finger that touches the screen, or the mouse.
class Pointer {
 public:
  static Vec2 Position();
  static bool IsDown();
  /// Whether the finger went down in this frame.
  static bool WentDown();
  static bool WentUp();
  static bool BackPressed();

  /// Returns the interface objects under a pixel, topmost first.
  static std::vector<Ref<SceneObject>> HitAll(Vec2 pixel);
  static bool OverInterface();
  static bool OverInterface(Vec2 pixel) { return !HitAll(pixel).empty(); }
};

}  // namespace tansy
