/*
 * Hides an object through its canvas group, so that it stays active while invisible.
 */
#include "sdk/foundation/ui/layered/AUIHideable.h"

#include "engine/core/SceneObject.h"

namespace tansy::Osprey::UI2 {

MEMBERS_OF(AUIHideable, blocksRaycasts, isVisible)

CanvasGroup& AUIHideable::CanvasGroup() {
  if (!cachedCanvasGroup) cachedCanvasGroup = GetOrAdd<tansy::CanvasGroup>();
  return *cachedCanvasGroup;
}

bool AUIHideable::SetViewVisibility(bool state) {
  CanvasGroup().SetAlpha(state ? 1 : 0);
  CanvasGroup().SetInteractable(state && blocksRaycasts);
  CanvasGroup().SetBlocksHits(state && blocksRaycasts);
  // Compares the old state with the new one while replacing it.
  return std::exchange(isVisible, state) != state;
}

}  // namespace tansy::Osprey::UI2
