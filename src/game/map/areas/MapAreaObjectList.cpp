/*
 * Tints a set of objects while a story task is unfinished and gives them back their own colours
 * when the task's event arrives. `InitRenderList` has to run before the first `SetLock`, which
 * mixes from the colours stored there.
 */
#include "game/map/areas/MapAreaObjectList.h"

#include <algorithm>

#include "base/Numbers.h"
#include "engine/core/SceneObject.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/tasks/TaskInfo.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

using osprey::game::TaskInfo;

COMPONENT(MapAreaObjectList)
MEMBERS_OF(MapAreaObjectList, ObjectList, LockColor, TaskId)

void MapAreaObjectList::OnBegin() {
  InitRenderList();
  isLocked_ = !TaskId.empty() && !GameManager::Instance()->User->IsFinished(TaskId);
  if (!isLocked_) return;
  SetLock(1);
  Osprey::EventManager::EventManager::RegisterEvent(TaskInfo::FinishTaskEvent, this,
                                                    &MapAreaObjectList::OnTaskFinished);
}

void MapAreaObjectList::OnTaskFinished(const std::string& taskId) {
  if (!isLocked_ || taskId != TaskId) return;
  isLocked_ = false;
  SetLock(0);
}

// Call this only while the objects show their own colours, as a tint would be stored as the own
// colour. A part reached through two listed objects, such as a parent and its child, is stored
// once.
void MapAreaObjectList::InitRenderList() {
  renderers_.clear();
  for (const Ref<SceneObject>& object : ObjectList) {
    if (!object) continue;
    for (const Ref<Drawable>& part : object->AllInChildren<Drawable>(Search::All))
      if (std::ranges::find(renderers_, part, &std::pair<Ref<Drawable>, Color>::first) == renderers_.end())
        renderers_.emplace_back(part, part->GetColor());
  }
}

void MapAreaObjectList::SetLock(float share) {
  share = ToShare(share);
  // With an own value of 1 and a locked value of 0.6, a share of 0.5 gives 0.8.
  const auto mix = [share](float own, float locked) { return own + (locked - own) * share; };
  for (const auto& [part, own] : renderers_)
    if (part)
      part->SetColor({mix(own.r, LockColor.r), mix(own.g, LockColor.g), mix(own.b, LockColor.b),
                      mix(own.a, LockColor.a)});
}

// The stored colours stay untouched, so `ReSetColor` can still undo this.
void MapAreaObjectList::SetColor(Color color) {
  for (const auto& [part, own] : renderers_)
    if (part) part->SetColor(color);
}

}  // namespace tansy
