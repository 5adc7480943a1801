/*
 * Starts cut scenes in two ways: a tap on a map object goes to the character's input component,
 * and a behaviour plays a given scene and learns of its end through a shared flag.
 */
#include "game/story/cutscenes/PlayCutsceneBahaviour.h"

#include "game/map/characters/CharacterMovement.h"
#include "game/map/scene/MapManager.h"
#include "game/story/cutscenes/CutscenePoint.h"

namespace tansy {

COMPONENT(CutscenePoint)
COMPONENT(CutsceneSim)
MEMBERS_OF(CutscenePoint, Character, Cutscenes)

void CutscenePoint::OnTap(PointerEvent&) {
  const Ref<MapManager> map = MapManager::Current();
  const Ref<CharacterUserInput> input =
      Character ? Character->Get<CharacterUserInput>() : Ref<CharacterUserInput>();
  if (input && MapManager::IsTap() && !(map && map->IsPause())) input->OnInteractableClick(Object());
}

void PlayCutsceneBahaviour::Execute() {
  if (!cutscene_) return;
  // A new flag for each run, so that a listener left over from an earlier run can't mark this one
  // as done.
  isDone = std::make_shared<bool>(false);
  // Listen before playing, so that a scene that ends during `Play` is noticed too.
  cutscene_->CutsceneFinished.Add(cutscene_.Get(), [done = isDone](Cutscene&) { *done = true; });
  cutscene_->Play();
}

void PlayCutsceneBahaviour::Interrupt() {
  if (cutscene_) cutscene_->Stop();
}

}  // namespace tansy
