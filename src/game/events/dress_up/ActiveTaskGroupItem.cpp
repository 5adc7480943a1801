/*
 * Puts the header of the dress-up event at the top of the list of all tasks, with the event's open
 * tasks as rows in it. `DressUpHead` registers `RefreshHead`, which finds or creates the header
 * and hides it while the event is closed. For an open event, `Refresh` then fills in the texts and
 * the progress, and `ShowTasks` the rows.
 */
#include "game/events/dress_up/ActiveTaskGroupItem.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "game/events/dress_up/DressUpActiveManager.h"
#include "game/events/dress_up/UI_DressUpActiveTask_Item.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/tasks/lists/UIPanel_AllTask.h"
#include "game/widgets/cells/MakeCell.h"

namespace tansy {

COMPONENT(ActiveTaskGroupItem)
MEMBERS_OF(ActiveTaskGroupItem, MainLineBg, t_MainLineName, t_MainLineDescription, s_progress, t_FinishCount,
           trans_group)
COMPONENT(ActiveTaskGroupItem_Christmas)
DERIVED_MEMBERS_OF(ActiveTaskGroupItem_Christmas, ActiveTaskGroupItem)

namespace {

/// Shows the header of the dress-up event at the top of the list of all tasks, or hides it if the event is
/// closed. Returns whether the header is shown.
bool RefreshHead(UIPanel_AllTask& list) {
  DressUpActiveManager& event = DressUpActiveManager::Instance();
  const bool isOpen = event.GetIsOpenDressUPActive();
  // Has to find a header that an earlier call has hidden too, or a second one would be created
  // when the event opens again.
  auto head = list.taskGrid->Object().GetInChildren<ActiveTaskGroupItem>(Search::All);
  if (isOpen && !head && event.ActiveType == DressUpActiveManager::DressUpActiveType::christmas)
    if (const auto made = AssetSystem::Instance().Instantiate("ActiveTaskGroupItem_Christmas", list.taskGrid))
      head = made->Get<ActiveTaskGroupItem>();
  if (!head) return false;
  head->Object().SetActive(isOpen);
  if (!isOpen) return false;
  head->GetNode().SetFirst();
  head->Refresh(event.ActiveType, true);
  head->ShowTasks(list);
  return true;
}

const AddTaskListHead DressUpHead({.refresh = RefreshHead});

}  // namespace

void ActiveTaskGroupItem::ShowTasks(UIPanel_AllTask& list) {
  size_t rows = 0;
  for (const auto& task : DressUpActiveManager::Instance().NowOpenTask)
    if (const auto row = TakeCell(rows_, rows, trans_group)) row->Refresh(task, &list);
  // Hides the rows left over from a longer list: with 5 rows and 3 tasks, those at index 3 and 4.
  for (; rows < rows_.size(); ++rows) rows_[rows]->Object().SetActive(false);
}

void ActiveTaskGroupItem::Refresh(DressUpActiveDefinition::DressUpActiveType type, bool /*Unlocked*/) {
  MainLineBg->SetActive(true);
  if (type != DressUpActiveDefinition::DressUpActiveType::christmas) return;
  t_MainLineName->SetText(Texts::Get("Obj/Xmas/Title"));
  t_MainLineDescription->SetText(Texts::Get("Obj/Task/Describe/Xmas"));
  s_progress->SetValue(DressUpActiveManager::Instance().RoundShare());
  // Reads the share back from the bar, so that both show the same value. A share of 0.25 becomes
  // "25%".
  t_FinishCount->SetText(Format("{0:#0}%", s_progress->Value() * 100));
}

}  // namespace tansy
