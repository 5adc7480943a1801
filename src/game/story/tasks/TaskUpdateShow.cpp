/*
 * Keeps a star count in static state and shows it in a popup. `MergeData` adds to the count and
 * the two JSON methods store and restore it, all without a popup. `OnBegin` copies it into the
 * label, so the count has to be ready by then.
 */
#include "game/story/tasks/TaskUpdateShow.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/story/tasks/TaskInfo.h"

namespace tansy {

COMPONENT(TaskUpdateShow)
DERIVED_MEMBERS_OF(TaskUpdateShow, PopupPanel, contentReduce, contentAdd, contentModify, btn_ok, go_star,
                   text_starNum)

void TaskUpdateShow::OnCreate() {
  PopupPanel::OnCreate();
  *current = this;
  if (btn_ok)
    btn_ok->Clicked.Add(this, [this] {
      OnHideEffectStart();
      OnHideEffectDone();
    });
}

void TaskUpdateShow::OnBegin() {
  text_starNum->SetText("X" + std::to_string(*starNum));
  contentReduce->Object().SetActive(true);
  contentAdd->Object().SetActive(false);
  contentModify->Object().SetActive(false);
}

void TaskUpdateShow::OnDispose() {
  // A newer popup may have taken over `current` in its `OnCreate`; closing the older one must not
  // clear that.
  if (*current == Ref<TaskUpdateShow>(this)) *current = nullptr;
  PopupPanel::OnDispose();
}

void TaskUpdateShow::MergeData(const UserModel* user, const TaskList& reduceTaskList) {
  if (!user) return Log::Error("[TaskUpdateShow][MergeData] user is null");
  // With 2 stars so far, a task in Build worth 3, one in Finish worth 1 and one in another state
  // worth 5 give 6. Repeated calls add up until `ClearData`.
  for (const auto& task : reduceTaskList)
    if (task->status == TaskStatus::Build || task->status == TaskStatus::Finish) *starNum += task->starNum;
  *starNum = std::max(0, *starNum);
}

CustomJSONObject TaskUpdateShow::SerializeToJson() {
  CustomJSONObject json = CustomJSONObject::CreateDict();
  json.Set("taskStarNum", *starNum);
  return json;
}

void TaskUpdateShow::DeserializeFromJson(const UserModel&, const CustomJSONObject& json) {
  *starNum = json.GetInt("taskStarNum", *starNum);
}

void TaskUpdateShow::UpdateJson(CustomJSONObject& json, int dataVersion) {
  if (dataVersion == 3) json.Remove("tasksUpdate");
}

}  // namespace tansy
