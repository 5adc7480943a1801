/*
 * Opens the tutorial overlay over an object of the town and goes on when the player taps that
 * object; gives up if there is no map or no such object.
 */
#include "game/story/tutorials/UI_TutorClickAreaUI.h"

#include "game/lessons/UI_TutorManager.h"
#include "game/map/scene/MapManager.h"

namespace tansy {

RECORD_TYPE(UI_TutorAtomBaseData, UI_TutorClickAreaUI)

void UI_TutorClickAreaUI::OnBeginTutor(UI_TutorLayer& layer) {
  const Ref<MapManager> map = MapManager::Current();
  const Ref<Node> target = map ? map->GetNode().FindChild(ControlPath_) : Ref<Node>();
  if (!target) return UI_TutorManager::GiveUp("the town has no \"" + ControlPath_ + "\"");
  const Ref<MapCamera> camera = map->mapCamera();
  const float farther = camera ? camera->CurrOrthographicSizePercent() : 0;
  // If `farther` is 0.4, the factor is 1 - 0.6 = 0.4, so a hole of 100 becomes 40.
  Open(layer, {.target = PlaceOf(target->Object()),
               .size = MaskImageSize_ * (1 - 1.5f * farther),
               .delay = mDelayTouchVaildTime_});
  ShowDialog(layer);
  ListenForTap(target->Object(), UI_TutorManager::GoOnFromHere());
}

}  // namespace tansy
