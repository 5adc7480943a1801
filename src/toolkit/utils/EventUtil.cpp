/*
 * Answers questions about the pointer by asking the input system what lies under it.
 */
#include "toolkit/utils/EventUtil.h"

#include "engine/input/PointerEvents.h"

namespace tansy {

bool EventUtil::IsPointerOverEventSystem() { return Pointer::OverInterface(); }

bool EventUtil::CheckMouseHit2D(Ref<SceneObject> go) {
  const Ref<Camera> camera = Camera::Main();
  if (!go || !camera) return false;
  const std::vector<WorldHit> hits = PointerEvents::WorldHitsAt(*camera, Pointer::Position());
  // Only the first hit counts, so an object that is covered by another one gives false.
  return !hits.empty() && hits.front().object == go;
}

}  // namespace tansy
