#include "game/story/events/EventCutsceneTrigger.h"

#include <algorithm>

#include "game/shell/manager/GameManager.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/events/EventConfig.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"
#include "toolkit/utils/SingleObject.h"

namespace tansy {

using Osprey::EventManager::EventManager;

COMPONENT(EventCutsceneTrigger)

Ref<EventCutsceneTrigger> EventCutsceneTrigger::Current() {
  return SingleObject::Get<EventCutsceneTrigger>();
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

void EventCutsceneTrigger::OnCutsceneFinished(Cutscene&) { Start(PlayEventCutscene()); }

Routine EventCutsceneTrigger::PlayEventCutscene() {
  co_await NextFrame();
  const auto event = EventConfig::Current().GetConfigItem(eventCutsceneName);
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  // A restored game may have ended the task's scene, and not be that far yet.
  if (event && scenes && GameManager::Instance()->User->IsActive(event->conditions))
    scenes->Play(eventCutsceneName, CutsceneStartType::Event, true);
}

}  // namespace tansy
