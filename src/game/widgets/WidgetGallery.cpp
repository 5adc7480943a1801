/*
 * Sets up a scene for looking at widgets: it forces map buttons to show, gives each toggle view
 * its window's cell count, and connects buttons to the bars and the black screen by name. It also
 * gives the cutscene manager, if there is one, a current cutscene.
 */
#include "game/widgets/WidgetGallery.h"

#include "engine/ui/controls/Button.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/widgets/bars/MapButtonEntry.h"
#include "game/widgets/inputs/ToggleView.h"
#include "game/widgets/overlays/BlackBar.h"
#include "game/widgets/overlays/BlackScreen.h"

namespace tansy {

COMPONENT(WidgetGallery)

void WidgetGallery::OnBegin() {
  for (const Ref<MapButtonEntry>& entry : Object().AllInChildren<MapButtonEntry>()) entry->ForceShow();
  for (const Ref<ToggleView>& dots : Object().AllInChildren<ToggleView>())
    dots->RefreshToggles(dots->autoScrollWindow, dots->autoScrollWindow->CellCount());
  // The name must match exactly; other buttons get nothing from this loop. The overlay is looked
  // up at each click, not here.
  for (const Ref<Button>& button : Object().AllInChildren<Button>())
    for (const auto& [name, show] : std::initializer_list<std::pair<std::string_view, void (*)()>>{
             {"Bars", [] { BlackBar::Current()->Show(); }},
             {"No bars", [] { BlackBar::Current()->Hide(); }},
             {"Close", [] { BlackScreen::Current()->ZoomIn(); }},
             {"Open", [] { BlackScreen::Current()->ZoomOut(); }}})
      if (button->Name() == name) button->Clicked.Add(Delegate<>(show));
  // The bars only come while the player has to watch something.
  if (const Ref<CutsceneManager> story = Get<CutsceneManager>())
    story->currBlockCutscene = GetOrAdd<Cutscene>();
}

}  // namespace tansy
