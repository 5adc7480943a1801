/*
 * Turns events of the game into hints and cut scenes. `OnCreate` groups the triggers and
 * completion notes by event key; the event handlers build the same kind of key from their own
 * parameter through `UpdateTutorialIds`. A trigger found there may call `Play`, and the tutorial
 * calls back through `StartATutorial` and `FinishATutorial`. These raise further moments, so
 * `UpdateTutorialIds` can run inside itself and tutorials can form a chain.
 */
#include "game/story/tutorials/TutorialManager.h"

#include "base/Log.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/map/scene/BraeEnvController.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/screen/PopupPanel.h"
#include "game/story/tutorials/Tutorial.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"
#include "toolkit/utils/SingleObject.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Moment = TutorialManagerTiggerEventType;

COMPONENT(TutorialManager)
COMPONENT(TutorialTrigger)
COMPONENT(TutorialId)
MEMBERS_OF(TutorialManager, tutorialIdsHolder, tutorialTriggersHolder)

// --- Triggers and completed tutorials -----------------------------------------------------

bool TutorialTrigger::CanTrigger() const { return IsSatisfy(GameManager::Instance()->User.get()); }

void TutorialTrigger::Trigger() const {
  Log::Info("TutorialTrigger trigger");
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  // Both may be set; the cut scene is started first. Without a cutscene manager, only that part is
  // left out.
  if (!triggerCutsceneId.empty() && scenes) scenes->Play(triggerCutsceneId, CutsceneStartType::Tutor, true);
  if (!triggerTutorialName.empty()) TutorialManager::Current()->Play(triggerTutorialName);
}

bool TutorialTrigger::TryTrigger() const {
  // True means that the conditions were met, even if both names are empty and nothing was played.
  // `UpdateTutorialIds` stops at such a trigger too.
  if (!CanTrigger()) return false;
  Trigger();
  return true;
}

void TutorialId::TryComplete() const { GameManager::Instance()->User->AddCompletedTutorialId(id); }

// --- The manager --------------------------------------------------------------------------

Ref<TutorialManager> TutorialManager::Current() { return SingleObject::Get<TutorialManager>(); }

bool TutorialManager::IsGuiding() {
  const Ref<TutorialManager> hints = Current();
  return UI_TutorManager::IsTutoring() || (hints && hints->Tutorial());
}

void TutorialManager::OnCreate() {
  if (tutorialIdsHolder)
    for (const Ref<TutorialId>& note : tutorialIdsHolder->AllInChildren<TutorialId>(Search::All))
      if (note->completeEventInfo.eventType != Moment::None)
        _tutorialIds[note->completeEventInfo.Key()].push_back(note);
  // Triggers with the same key stay in the order in which they are found, and that order decides
  // which is tried first. Those for None are left out, as no handler here reports that moment.
  if (tutorialTriggersHolder)
    for (const Ref<TutorialTrigger>& trigger :
         tutorialTriggersHolder->AllInChildren<TutorialTrigger>(Search::All))
      if (trigger->triggerEventInfo.eventType != Moment::None)
        _tutorialTriggers[trigger->triggerEventInfo.Key()].push_back(trigger);

  EventManager::RegisterEvent(CutsceneManager::CutsceneFinishEvent, this,
                              &TutorialManager::OnCutsceneFinished);
  EventManager::RegisterEvent(BraeEnvController::StatusUpdateEvent, this, &TutorialManager::OnStatusUpdated);
  EventManager::RegisterEvent(BraeEnvController::InitFinishedEvent, this, &TutorialManager::OnMapReady);
  EventManager::RegisterEvent(BraeEnvController::MapChangeFinishedEvent, this,
                              &TutorialManager::OnMapChanged);
  EventManager::RegisterEvent(PopupPanel::ShowFinishedEvent, this, &TutorialManager::OnPanelShown);
  EventManager::RegisterEvent(PopupPanel::ShowStartEvent, this, &TutorialManager::OnPanelComes);
}

// The key is "BraeEnvControllerInitFinish_", so only entries with an empty `stringParam` match.
void TutorialManager::OnMapReady() { UpdateTutorialIds(Moment::BraeEnvControllerInitFinish, ""); }

void TutorialManager::OnMapChanged() {
  UpdateTutorialIds(Moment::MapChangeFinished, EnumText(GameManager::Instance()->User->CurrentMap()));
}

void TutorialManager::OnPanelShown(const std::string& panel) {
  UpdateTutorialIds(Moment::UIViewShowDone, panel);
}
void TutorialManager::OnPanelComes(const std::string& panel) {
  UpdateTutorialIds(Moment::UIViewShowStart, panel);
}

void TutorialManager::OnCutsceneFinished(Ref<Cutscene> scene, CutsceneStartType /*type*/) {
  UpdateTutorialIds(Moment::CutsceneFinished, scene->Name());
}

void TutorialManager::OnStatusUpdated(BraeEnvStatus status) {
  UpdateTutorialIds(Moment::BraeEvnControllerUpdated, EnumText(status));
}

void TutorialManager::UpdateTutorialIds(Moment type, const std::string& param) {
  // The end of a cut scene called "Intro" gives "CutsceneFinished_Intro". The match is exact.
  const std::string key = TutorialManagerEventInfo{type, param}.Key();
  // Triggers come before notes, so the ids completed at this moment aren't recorded yet when the
  // conditions are tested. One call runs at most one trigger from the list; later ones aren't even
  // tested.
  if (const auto found = _tutorialTriggers.find(key); found != _tutorialTriggers.end())
    for (const Ref<TutorialTrigger>& trigger : found->second)
      if (trigger && trigger->TryTrigger()) break;
  if (const auto found = _tutorialIds.find(key); found != _tutorialIds.end())
    for (const Ref<TutorialId>& note : found->second)
      if (note) note->TryComplete();
}

Ref<tansy::Tutorial> TutorialManager::Play(const std::string& name) {
  Log::Info("TutorialManager called  name = " + name);
  if (name.empty()) return {};
  const Ref<SceneObject> object = AssetSystem::Instance().Instantiate("Tutorials/" + name, GetNode());
  const Ref<tansy::Tutorial> tutorial = object ? object->Get<tansy::Tutorial>() : Ref<tansy::Tutorial>();
  if (!tutorial) return {};
  // Name the object after the tutorial, without the folder "Tutorials/". Triggers and cut scenes refer to the
  // tutorial by this name.
  object->SetName(name);
  // This raises events and looks up triggers by `Name()`, so the name has to be set by now.
  tutorial->Play();
  return tutorial;
}

void TutorialManager::StartATutorial(tansy::Tutorial& tutorial) {
  // Set first, so that listeners of the start event already see the tutorial through `Tutorial()`.
  _tutorial = tutorial;
  EventManager::ExecuteEvent(TutorialStartEvent, tutorial.Name());
  UpdateTutorialIds(Moment::TutorialStart, tutorial.Name());
}

void TutorialManager::FinishATutorial(tansy::Tutorial& tutorial) {
  Log::Info("FinishATuorial called!!!");
  // Copy both before `RemoveTutorial` destroys the object that holds them.
  const std::string name = tutorial.Name(), next = tutorial.readyTutorialName;
  // Remove it before raising the event, so that listeners no longer see it as running.
  RemoveTutorial(tutorial);
  EventManager::ExecuteEvent(TutorialFinishEvent, name);
  UpdateTutorialIds(Moment::TutorialFinishd, name);
  // Comes last: if a trigger has just started another tutorial, this one takes its place in
  // `_tutorial`.
  if (!next.empty()) Play(next);
}

void TutorialManager::RemoveTutorial(tansy::Tutorial& tutorial) {
  // Another tutorial may have replaced this one in the meantime; that one must stay registered.
  if (_tutorial == &tutorial) {
    _lastTutorialId = tutorial.Name();
    _tutorial = nullptr;
  }
  tutorial.Object().Destroy();
}

}  // namespace tansy
