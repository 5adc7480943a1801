/*
 * Shows one task of a dungeon with a single button: complete the task if its needs are met, or go
 * to its board if not. `OnInitUI` connects both buttons, and their handlers read `taskItem`, which
 * `Draw` takes from the request each time the panel is shown.
 */
#include "game/tasks/lists/UIPanel_AreaDungeonTask.h"

#include "engine/assets/Texts.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/TaskNeeds.h"
#include "game/tasks/lists/UIPanelData_AreaDungeonTask.h"

namespace tansy {

COMPONENT(UIPanel_AreaDungeonTask)
DERIVED_MEMBERS_OF(UIPanel_AreaDungeonTask, UIPanelBase, text_Title, text_Des, btn_Show, t_Show, btn_Goto,
                   t_Goto)

void UIPanel_AreaDungeonTask::OnInitUI() {
  UIPanelBase::OnInitUI();
  btn_Show->Clicked.Add(this, [this] {
    // If `CompleteTask` returns false, the panel stays open.
    if (taskItem && GameManager::Instance()->User->CompleteTask(*taskItem, Vec3(0), false))
      UISystem::Instance().HideUI(this);
  });
  btn_Goto->Clicked.Add(this, [this] {
    if (taskItem) GoToBoardOf(*taskItem);
    UISystem::Instance().HideUI(this);
  });
}

Routine UIPanel_AreaDungeonTask::OnShowUI() {
  co_await UIPanelBase::OnShowUI();
  Draw();
  co_await NextFrame();
}

void UIPanel_AreaDungeonTask::Draw() {
  if (const auto request = RequestAs<UIPanelData_AreaDungeonTask>()) taskItem = request->taskItem;
  text_Title->SetText(Texts::Get("Obj/Main/Tasks/Title"));
  t_Show->SetText(Texts::Get(Terms::DoIt));
  t_Goto->SetText(Texts::Get(Terms::ToTheBoard));
  if (taskItem) text_Des->SetText(Texts::Get(taskItem->taskDescribe));
  // Without a task this is false, so `btn_Goto` is shown, and tapping it merely closes the panel.
  const bool isReady = taskItem && ProgressOf(NeedsOf(*taskItem)) == TaskProgress::Ready;
  btn_Show->Object().SetActive(isReady);
  btn_Goto->Object().SetActive(!isReady);
}

}  // namespace tansy
