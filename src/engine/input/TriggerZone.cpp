#include "engine/input/TriggerZone.h"

#include <algorithm>

#include "engine/core/Lifecycle.h"
#include "engine/core/Scene.h"

namespace tansy {

COMPONENT(TriggerZone)

namespace {

bool Meet(const Area& a, const Area& b) {
  return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top();
}

}  // namespace

void TriggerZone::OnFixedStep() {
  const Ref<BoxCollider> own = Get<BoxCollider>();
  if (!own || !own->IsActive()) return inside_.clear();
  const Area area = own->WorldArea();
  std::vector<Ref<BoxCollider>> entered, inside;
  for (const Ref<BoxCollider>& other : Scene::FindAll<BoxCollider>()) {
    if (other == own || !Meet(other->WorldArea(), area)) continue;
    inside.push_back(other);
    if (std::ranges::find(inside_, other) == inside_.end()) entered.push_back(other);
  }
  inside_ = std::move(inside);
  for (const Ref<BoxCollider>& other : entered)
    for (const Ref<Component>& listener : Object().All())
      if (listener && other && listener->IsActive())
        Lifecycle::Guard(*listener, "OnTriggerEnter", [&] { listener->OnTriggerEnter(*other); });
}

}  // namespace tansy
