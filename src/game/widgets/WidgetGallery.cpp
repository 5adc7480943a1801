#include "game/widgets/WidgetGallery.h"

#include "game/widgets/bars/MapButtonEntry.h"
#include "game/widgets/inputs/ToggleView.h"

namespace tansy {

COMPONENT(WidgetGallery)

void WidgetGallery::OnBegin() {
  for (const Ref<MapButtonEntry>& entry : Object().AllInChildren<MapButtonEntry>()) entry->ForceShow();
  for (const Ref<ToggleView>& dots : Object().AllInChildren<ToggleView>())
    dots->RefreshToggles(dots->autoScrollWindow, dots->autoScrollWindow->CellCount());
}

}  // namespace tansy
