#include "game/story/events/EventCutsceneTrigger.h"

#include <algorithm>
#include <functional>

#include "game/map/scene/MapManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/events/EventConfig.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "toolkit/utils/SingleObject.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::SaveData::SaveUtils;

COMPONENT(EventCutsceneTrigger)

namespace {

/// Key under which the id of an event is saved until its cut scene has ended.
constexpr const char* UnseenEventKey = "Story_UnseenEvent";
/// Key under which the id of a task is saved while its cut scene plays.
constexpr const char* UnseenTaskKey = "Story_UnseenTask";

}  // namespace

Ref<EventCutsceneTrigger> EventCutsceneTrigger::Current() {
  return SingleObject::Get<EventCutsceneTrigger>();
}

std::string EventCutsceneTrigger::UnseenTask() { return SaveUtils::GetString(UnseenTaskKey); }

void EventCutsceneTrigger::OnBegin() {
  // If the map was loaded without the rest of the game, there is no saved game to read.
  const Ref<GameManager> game = GameManager::Instance();
  if (!game || !game->User) return;
  const auto note = [](const Ref<Cutscene>& scene, CutsceneStartType type) {
    if (type == CutsceneStartType::Task) SaveUtils::SetString(UnseenTaskKey, scene->Name());
  };
  const auto forget = [](const Ref<Cutscene>&, CutsceneStartType type) {
    if (type == CutsceneStartType::Task) SaveUtils::DeleteKey(UnseenTaskKey);
  };
  EventManager::RegisterEvent<Ref<Cutscene>, CutsceneStartType>(CutsceneManager::CutsceneStartEvent,
                                                                {this, note});
  EventManager::RegisterEvent<Ref<Cutscene>, CutsceneStartType>(CutsceneManager::CutsceneFinishEvent,
                                                                {this, forget});
  eventCutsceneName = SaveUtils::GetString(UnseenEventKey);
  isMissed_ = !eventCutsceneName.empty() || !UnseenTask().empty();
  if (isMissed_) Start(PlayMissedCutscene());
}

void EventCutsceneTrigger::OnComplete(const std::string& taskName) {
  UserModel& user = *GameManager::Instance()->User;
  std::vector<EventConfig::ItemRef> due = EventConfig::Current().GetAllEventsMayTriggerdBy(taskName);
  std::erase_if(due, [&user](const EventConfig::ItemRef& event) {
    return user.IsEventPlayed(event->id) || !user.IsActive(event->conditions);
  });
  const auto task = TaskConfig::Current().GetItem(taskName);
  if (due.size() != 1 || !task) return;
  eventCutsceneName = due.front()->id;
  SaveUtils::SetString(UnseenEventKey, eventCutsceneName);
  EventManager::ExecuteEvent(TriggerEvent, eventCutsceneName);
  Start(PlayAfterTaskCutscene(task->eBuildCutsceneId.empty() ? task->sBuildCutsceneId
                                                             : task->eBuildCutsceneId));
}

Routine EventCutsceneTrigger::PlayAfterTaskCutscene(std::string taskCutsceneName) {
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  while (scenes && !scenes->Has(taskCutsceneName)) co_await NextFrame();
  if (!scenes) co_return;
  taskScene_ = scenes->Get(taskCutsceneName);
  taskScene_->CutsceneFinished.Add(this, &EventCutsceneTrigger::OnCutsceneFinished);
}

void EventCutsceneTrigger::OnCutsceneFinished(Cutscene&) { eventRoutine_ = Start(PlayEventCutscene()); }

Routine EventCutsceneTrigger::PlayEventCutscene() {
  co_await NextFrame();
  const auto event = EventConfig::Current().GetConfigItem(eventCutsceneName);
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  // Check again that the tasks of the event are finished. The task's cut scene may have ended because another
  // saved game was loaded, in which the tasks are unfinished.
  const Ref<Cutscene> scene = event && scenes && GameManager::Instance()->User->IsActive(event->conditions)
                                  ? scenes->Play(eventCutsceneName, CutsceneStartType::Event, true)
                                  : Ref<Cutscene>();
  if (scene)
    scene->CutsceneFinished.Add(this, [](Cutscene&) { SaveUtils::DeleteKey(UnseenEventKey); });
  else
    SaveUtils::DeleteKey(UnseenEventKey);
}

Routine EventCutsceneTrigger::PlayMissedCutscene() {
  // Wait until the main character has appeared, which sets `HasInit`, and until no panel covers the town.
  // Don't wait for requests in the queue of panels, because they wait for this cut scene.
  co_await Until([] { return UISystem::Instance().HasInit && !UISystem::Instance().HasUIInShow(); });
  const std::string id = UnseenTask();
  const Ref<GameManager> game = GameManager::Instance();
  // The saved game may have been replaced in the meantime by one in which the task is unfinished.
  if (const auto task = TaskConfig::Current().GetItem(id); task && game->User->IsFinished(id)) {
    // The player already has the rewards, but hasn't seen them fly.
    if (const auto screen = game->uIPanel_LevelSelect)
      screen->AddCutsceneFinishFlyItem(task->rewardItemList());
    game->User->WaitExitUIAndPlayCutscene(id);
    while (CutsceneManager::Current() && CutsceneManager::Current()->Has(id)) co_await NextFrame();
  }
  SaveUtils::DeleteKey(UnseenTaskKey);
  co_await PlayEventCutscene();
  // The rewards fly shortly after the last cut scene. Until then, waiting panels would cover them.
  co_await Until([] { return !MapManager::IsBlocked(); });
  co_await Seconds(0.3f);
  const std::function<bool()> haveLanded = [game] { return !game->AreRewardsFlying(); };
  co_await Until(haveLanded);
  isMissed_ = false;
}

}  // namespace tansy
