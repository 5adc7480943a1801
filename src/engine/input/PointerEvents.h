#pragma once

#include <functional>
#include <vector>

#include "base/Delegate.h"
#include "engine/input/Pointer.h"

namespace tansy {

/// An object in the world that lies under a pixel. Objects with a smaller depth are hit first.
struct WorldHit {
  Ref<SceneObject> object;
  float depth = 0;
};

/// Turns touches into the pointer callbacks of components. The receiver is the nearest object, from the hit
/// object upwards, with a component that has the callback. All such components of the receiver are called in
/// order. If the receiver is inactive or not interactable, the event is dropped: its parents don't get it
/// instead.
class PointerEvents {
 public:
  /// How far a finger must move before its touch becomes a drag, in units of the interface. This is 1.5
  /// millimetres on a phone, as far as a thumb slips or rolls during a quick tap.
  static constexpr float DragThreshold = 28;

  /// Returns whether the finger is dragging an object, such as an item or a list.
  static bool IsDragging(int finger);

  /// Returns whether the object may receive the tap.
  using TapFilter = std::function<bool(SceneObject& tapped)>;
  /// Processes a touch. Called by `Input` for each touch of the frame. If `mayTap` is set and returns false
  /// for an object, the object is not tapped.
  static void ProcessTouch(const Touch& touch, const TapFilter& mayTap = nullptr);
  static void Scroll(Vec2 pixel, Vec2 movement);
  /// Raised for each tap that doesn't end a drag, right before the tapped object receives it.
  static Multicast<SceneObject&>& Tapping();
  /// Returns the topmost object under a pixel. If it has no component that handles touches, a touch there is
  /// received by one of its parents.
  static Ref<SceneObject> HitAt(Vec2 pixel);

  /// Sets a function that finds objects of the world under a pixel of the screen. `WorldHitsAt` adds them
  /// to the objects with a BoxCollider that it finds itself.
  static void SetWorldHits(std::function<std::vector<WorldHit>(const Camera& camera, Vec2 pixel)> provider);
  /// Returns the objects of the world under a pixel, nearest first.
  static std::vector<WorldHit> WorldHitsAt(const Camera& camera, Vec2 pixel);

  /// Cancels the component's drags immediately. Called when the component is deactivated or destroyed.
  static void CancelDrags(Component& component);
  /// Cancels the drags of the object and of all objects below it immediately. Called when the object is
  /// marked for destruction.
  static void CancelDrags(const SceneObject& branch);
};

}  // namespace tansy
