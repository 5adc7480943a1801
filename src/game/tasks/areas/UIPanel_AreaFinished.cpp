/*
 * Remembers that all tasks of an area are finished, and celebrates the area once its panel opens.
 * When a task is done, a callback saves the id of its area under `WaitingKey` if the area is now
 * complete. `WaitingArea` reads the id back and tests the area again, and `OnShowUI` deletes the
 * key. The picture and the scene's name come from the request, not from the saved id.
 */
#include "game/tasks/areas/UIPanel_AreaFinished.h"

#include <algorithm>
#include <utility>

#include "engine/assets/Texts.h"
#include "game/map/areas/AreaConfig.h"
#include "game/shell/assets/ImageSpritesContainer.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/tasks/AtTaskDone.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/areas/UIPanelData_AreaFinished.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

COMPONENT(UIPanel_AreaFinished)
DERIVED_MEMBERS_OF(UIPanel_AreaFinished, UIPanelBase, text_Title, text_Continue, text_Scene, text_Finished,
                   btn_Close, btn_Continue, img_Scene, spritesContainer)

namespace {

// Compares the number of the area's finished tasks with the number of its configured ones, so 11
// of 12 isn't enough. A null area, an area without configured tasks and one without `showAtlas`
// give false; `WaitingArea` relies on this when it reads `area->id`.
bool IsFinished(const AreaConfig::AreaRef& area) {
  const auto* const tasks = area ? TaskConfig::Current().tasksOfOneMapDic.Find(area->id) : nullptr;
  return tasks && area->showAtlas &&
         GameManager::Instance()->User->GetTasks(area->id, {TaskStatus::Finish}).size() == tasks->size();
}

const AtTaskDone FinishedArea({.turn = 50, .take = [](const TaskItem& task) {
                                 const AreaConfig::AreaRef area = AreaConfig::Current().GetItem(task.areaId);
                                 if (IsFinished(area))
                                   SaveUtils::SetString(UIPanel_AreaFinished::WaitingKey, area->id);
                               }});

}  // namespace

std::string UIPanel_AreaFinished::WaitingArea() {
  // The player's progress may have been replaced since then, for example from the cloud. If the
  // area is unfinished again, it isn't celebrated.
  const AreaConfig::AreaRef area = AreaConfig::Current().GetItem(SaveUtils::GetString(WaitingKey));
  return IsFinished(area) ? area->id : "";
}

void UIPanel_AreaFinished::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  HideBy(btn_Continue);
}

Routine UIPanel_AreaFinished::OnShowUI() {
  co_await UIPanelBase::OnShowUI();
  hasCome_ = true;
  // The key is deleted only after the base class has shown the panel, so the area stays waiting if
  // the game closes earlier.
  SaveUtils::DeleteKey(WaitingKey);
  text_Title->SetText(Texts::Get("Obj/Main/AreaUnlock/Title"));
  text_Continue->SetText(Texts::Get("Obj/Main/AreaUnlock/Button"));
  // Asks each area's own `IsFinished`, not the function above.
  const bool isLast = std::ranges::all_of(AreaConfig::Current().items, [](const AreaConfig::AreaRef& area) {
    return area->IsFinished(*GameManager::Instance()->User);
  });
  text_Finished->SetText(Texts::Get(isLast ? "Obj/Main/AreaUnlock/LastText" : "Obj/Main/AreaUnlock/Text"));
  const auto request = RequestAs<UIPanelData_AreaFinished>();
  if (!request) co_return;
  img_Scene->SetSprite(spritesContainer->GetSprite(request->picName));
  text_Scene->SetText(Texts::Get(request->SceneName));
}

void UIPanel_AreaFinished::OnDeactivate() {
  // The panel is also deactivated once before it is shown. Only the deactivation after it was shown means
  // that it has closed.
  if (std::exchange(hasCome_, false)) CheckNewArea->Raise();
}

}  // namespace tansy
