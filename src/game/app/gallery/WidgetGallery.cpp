#include "game/app/gallery/WidgetGallery.h"

#include "engine/ui/controls/Button.h"
#include "game/map/buttons/MapButtonEntry.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/screen/BlackBar.h"
#include "game/story/screen/GoldPropertyView.h"
#include "game/story/screen/PopupPanel.h"
#include "game/story/screen/StarPropertyView.h"
#include "game/story/screen/UserInfo.h"
#include "game/widgets/behaviours/ConnectingServerCanvas.h"
#include "game/widgets/inputs/ToggleView.h"
#include "game/widgets/overlays/BlackScreen.h"
#include "game/widgets/overlays/Casino.h"

namespace tansy {

COMPONENT(WidgetGallery)

namespace {

Ref<PopupPanel> Popup() { return Scene::Find("Gallery")->AllInChildren<PopupPanel>(Search::All).front(); }

void ShowPopup() {
  Popup()->OnShowEffectStart();
  Popup()->OnShowEffectDone();
}
void HidePopup() {
  Popup()->OnHideEffectStart();
  Popup()->OnHideEffectDone();
}

/// Shows sample amounts on the counters of the top bar without giving the player anything. A counter
/// subtracts the amount whose icons are still flying to it. This function sets that amount to a negative
/// number, so the counter shows more than the player has.
void FillTopBar(const SceneObject& scene) {
  if (const Ref<UserInfo> bar = UserInfo::Current()) bar->SetBase(std::make_shared<UserInfoParams>(true));
  for (const Ref<GoldPropertyView>& coins : scene.AllInChildren<GoldPropertyView>()) {
    coins->AddDelayInfo(/*delay=*/0, -1250, /*notSure=*/true);
    coins->AddDelayInfo(0.2f, 0);
  }
  for (const Ref<StarPropertyView>& stars : scene.AllInChildren<StarPropertyView>()) {
    stars->AddDelayInfo(/*delay=*/0, -12, /*notSure=*/true);
    stars->Decrease(3);
  }
}

}  // namespace

void WidgetGallery::OnBegin() {
  FillTopBar(Object());
  for (const Ref<MapButtonEntry>& entry : Object().AllInChildren<MapButtonEntry>()) entry->ForceShow();
  for (const Ref<ToggleView>& dots : Object().AllInChildren<ToggleView>())
    dots->RefreshToggles(dots->autoScrollWindow, dots->autoScrollWindow->CellCount());
  for (const Ref<Button>& button : Object().AllInChildren<Button>(Search::All))
    for (const auto& [name, show] : std::initializer_list<std::pair<std::string_view, void (*)()>>{
             {"Bars", [] { BlackBar::Current()->Show(); }},
             {"No bars", [] { BlackBar::Current()->Hide(); }},
             {"Close", [] { BlackScreen::Current()->ZoomIn(); }},
             {"Open", [] { BlackScreen::Current()->ZoomOut(); }},
             {"Connect", [] { ConnectingServerCanvas::instance()->Show(); }},
             {"Connected", [] { ConnectingServerCanvas::instance()->Hide(); }},
             {"Casino", [] { Casino::Current()->Show(); }},
             {"Popup", ShowPopup},
             {"Hide", HidePopup}})
      if (button->Name() == name) button->Clicked.Add(Delegate<>(show));
  // Make the button "Bars" work: the dark bars only appear during a cut scene that pauses the town, so
  // pretend that such a scene is playing.
  if (const Ref<CutsceneManager> story = Get<CutsceneManager>())
    story->currBlockCutscene = GetOrAdd<Cutscene>();
}

}  // namespace tansy
