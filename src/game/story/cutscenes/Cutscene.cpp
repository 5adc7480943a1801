#include "game/story/cutscenes/Cutscene.h"

#include "base/Log.h"
#include "engine/sequencer/StageItems.h"
#include "game/map/scene/MapManager.h"
#include "game/story/cutscenes/CutscenePoint.h"

namespace tansy {

COMPONENT(Cutscene)
DERIVED_MEMBERS_OF(Cutscene, Timeline, mapPointIds, resetCharactorAnim,
                   resetMapCameraOrthographicByMoveAction, StartAni)

void Cutscene::OnFinished() {
  // After a cut scene, characters act at its map points, which are places in the town. `LockMapPoints`
  // replaces the map points of the previous cut scene. Don't call it for the cut scenes of a `CutscenePoint`:
  // they have no map points, and the previous ones would be lost.
  const Ref<MapManager> map = MapManager::Current();
  if (map && !Object().GetInParents<CutscenePoint>()) map->LockMapPoints(mapPointIds);
  CutsceneFinished.Raise(*this);
}

void Cutscene::ChangeTaskCompleteAnimation(int variant) const {
  const Ref<AnimatorCrossFadeEvent> event =
      StartAni ? StartAni->Get<AnimatorCrossFadeEvent>() : Ref<AnimatorCrossFadeEvent>();
  if (!event) return Log::Info("没找到 (" + Object().Path() + " has no AnimatorCrossFadeEvent in StartAni)");
  const std::string who = event->state.substr(0, event->state.rfind('_'));
  event->state = who + (variant == 2 ? "_Celebrate02" : "_Celebrate01");
}

}  // namespace tansy
