#include "game/story/tasks/TaskInfo.h"

#include <algorithm>

#include "base/Format.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/characters/CharacterInfoUserModel.h"
#include "game/story/events/EventCutsceneTrigger.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"
#include "toolkit/binding/ModelBinder.h"

namespace tansy::osprey::game {

using Osprey::EventManager::EventManager;

void TaskInfo::SetStatus(TaskStatus value, bool triggerEvent) {
  status = value;
  if (value == TaskStatus::Finish)
    for (const std::string& waiting : TaskConfig::Current().GetEffectItems(id))
      user->GetTaskInfo(waiting)->AmendmentActiveStatus(triggerEvent);
  if (!triggerEvent || !user->IsCurrUser()) return;

  if (value == TaskStatus::Finish) {
    if (const Ref<EventCutsceneTrigger> events = EventCutsceneTrigger::Current()) events->OnComplete(id);
    const auto task = TaskConfig::Current().GetItem(id);
    const auto characters = user->GetDataModel<CharacterInfoUserModel>();
    if (task && characters) {
      characters->UnlockCharactors(task->UnLockCharactors);
      characters->UnlockFunFacts(task->UnlockFunFacts);
    }
    EventManager::ExecuteEvent(FinishTaskEvent, id);
  } else if (value == TaskStatus::Active) {
    EventManager::ExecuteEvent(NewTaskEvent, id);
  }
  if (const Ref<GameManager> manager = GameManager::Instance())
    manager->MarkUpdateMapResouceAssetsDownloaderByCurrUser();
  ModelBinder::OnPropChanged(ModelPropKey::UserTask, id);
}

void TaskInfo::AmendmentActiveStatus(bool triggerEvent) {
  const auto task = TaskConfig::Current().GetItem(id);
  if (status > TaskStatus::Active || !task) return;
  const auto isFinished = [this](const std::string& before) {
    return user->GetTaskInfo(before)->status == TaskStatus::Finish;
  };
  const std::vector<std::string>& before = task->activeTaskArr;
  if (before.empty()) {
    // The task `old` was replaced by a task whose id ends with "_New". Players who had already begun `old`
    // keep it, and the new task stays closed for them. For all other players, `old` stays closed.
    static const std::string old = "T_Area1_10010";
    if (id == old || (id == old + "_New" && user->GetTaskInfo(old)->status >= TaskStatus::Build))
      return SetStatus(TaskStatus::Unactive, false);
  } else if (task->activeType == ActiveType::Or ? std::none_of(before.begin(), before.end(), isFinished)
                                                : !std::all_of(before.begin(), before.end(), isFinished)) {
    return;
  }
  SetStatus(TaskStatus::Active, triggerEvent);
}

CustomJSONObject TaskInfo::SerializeToJson() const {
  CustomJSONObject json = CustomJSONObject::CreateDict();
  json.Set("status", static_cast<int32_t>(status));
  return json;
}

void TaskInfo::DeserializeFromJson(const CustomJSONObject& json) {
  const auto saved = static_cast<TaskStatus>(json.GetInt("status", static_cast<int32_t>(status)));
  // Use the higher status, so that loading never sets a task back. A status above `Finish` comes from a later
  // version of the game, and is kept.
  SetStatus(std::max(saved, status), false);
}

std::string TaskInfo::ToString() const {
  return Format("[TaskInfo: Id={0}, TaskStatus={1}, sBuildTime={2}]", id, EnumText(status), sBuildTime);
}

}  // namespace tansy::osprey::game
