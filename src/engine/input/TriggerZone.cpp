/*
 * Reports each overlap once, when it begins: a zone compares the boxes that overlap its own box
 * now with those it found at its last check. The areas come from a list gathered once per frame
 * and shared by the zones.
 */
#include "engine/input/TriggerZone.h"

#include <algorithm>
#include <utility>

#include "base/RunState.h"
#include "engine/core/Clock.h"
#include "engine/core/Lifecycle.h"
#include "engine/core/Scene.h"

namespace tansy {

COMPONENT(TriggerZone)

namespace {

// Boxes that merely touch don't meet: if one spans 0 to 2 and the other 2 to 4, then 2 < 2 is
// false.
bool Meet(const Area& a, const Area& b) {
  return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top();
}

/// The area of each BoxCollider in this frame, computed once for all TriggerZones.
struct Boxes {
  int64_t frame = -1;
  std::vector<std::pair<Ref<BoxCollider>, Area>> places;
};
const std::vector<std::pair<Ref<BoxCollider>, Area>>& PlacesOfBoxes() {
  static RunState<Boxes> boxes;
  // The exchange stores the current frame and returns the stored one, so only the first call in a
  // frame gathers the areas.
  if (std::exchange(boxes->frame, Clock::Frame()) == Clock::Frame()) return boxes->places;
  boxes->places.clear();
  for (const Ref<BoxCollider>& box : Scene::FindAll<BoxCollider>())
    boxes->places.emplace_back(box, box->WorldArea());
  return boxes->places;
}

}  // namespace

void TriggerZone::OnFrame() {
  // Even a running person takes longer than this to pass through a box.
  constexpr int64_t FramesBetweenChecks = 3;
  if (Clock::Frame() % FramesBetweenChecks != 0) return;
  const Ref<BoxCollider> own = Get<BoxCollider>();
  // After this clearing, boxes that still overlap count as entered again once the own box is back.
  if (!own || !own->IsActive()) return inside_.clear();
  const Area area = own->WorldArea();
  std::vector<Ref<BoxCollider>> entered, inside;
  for (const auto& [other, place] : PlacesOfBoxes()) {
    if (!Meet(place, area) || !other || other == own) continue;
    inside.push_back(other);
    if (std::ranges::find(inside_, other) == inside_.end()) entered.push_back(other);
  }
  // Store the new state before calling listeners. If one deactivates this zone, the clearing in
  // OnDeactivate must not be overwritten afterwards.
  inside_ = std::move(inside);
  for (const Ref<BoxCollider>& other : entered)
    for (const Ref<Component>& listener : Object().All())
      if (listener && other && listener->IsActive())
        Lifecycle::CallGuarded(*listener, "OnTriggerEnter", [&] { listener->OnTriggerEnter(*other); });
}

}  // namespace tansy
