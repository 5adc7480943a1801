#pragma once

#include <functional>
#include <vector>

#include "base/Delegate.h"
#include "engine/input/Pointer.h"

namespace tansy {

/// A map object under a pixel. Nearer ones are hit first.
struct WorldHit {
  Ref<SceneObject> object;
  float depth = 0;
};

/// Turns touches into the pointer callbacks of components. What is hit decides
/// who is told: the nearest object upwards with a component that has the
/// callback, and there every such component in order. An object that can't take
/// the event now still keeps it from those above.
class PointerEvents {
 public:
  /// May keep a tap from the object that would be told of it.
  using TapFilter = std::function<bool(SceneObject& tapped)>;
  /// Each touch of the frame, by the input pass.
  static void Follow(const Touch& touch, const TapFilter& mayTap = nullptr);
  static void Scroll(Vec2 pixel, Vec2 movement);
  /// Told of each tap, right before the tapped object is.
  static Multicast<SceneObject&>& Tapping();
  /// What a touch at this pixel would meet, whoever is then told of it.
  static Ref<SceneObject> HitAt(Vec2 pixel);

  /// Asked for what lies under a pixel where no interface is, as the map's
  /// camera sees it, beside the BoxColliders. Set by whoever keeps other shapes.
  static void SetWorldHits(std::function<std::vector<WorldHit>(const Camera& camera, Vec2 pixel)> provider);
  /// The answer, nearest first.
  static std::vector<WorldHit> WorldHitsAt(const Camera& camera, Vec2 pixel);

  /// The lifecycle tells that a component, or all below an object, takes part no
  /// more: a drag of it is cancelled inside the call.
  static void Leave(Component& component);
  static void Leave(const SceneObject& branch);
};

}  // namespace tansy
