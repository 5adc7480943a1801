/*
 * Keeps the order marks of a cell in line with the item on it. SetGridData stores the position,
 * which a refresh uses to find the item on the current board and to ask the order system for its
 * state. The result goes to the item's view and to both marks of the cell. A tap on a free cell
 * clears the selection.
 */
#include "game/board/view/MergeGrid.h"

#include "engine/core/Node.h"
#include "engine/input/Pointer.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/view/MergeItem.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

COMPONENT(MergeGrid)

void MergeGrid::SetGridData(const MergeGridData& data) {
  gridData = data;
  RefreshTaskCheckIcon(false);
}

void MergeGrid::RefreshTaskCheckIcon(bool hideTemp) {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  if (!board) return;
  // Stays None if the cell is empty or its item is being dragged, so that the calls below hide
  // both marks.
  TaskOrderState state = TaskOrderState::None;
  const auto* const item = board->itemDataDict.Find(gridPos());
  if (item && !hideTemp) TaskOrderSystem::Instance().CheckTaskOrderFinishState(gridPos(), state);
  if (item && (*item)->ItemGO) (*item)->ItemGO->ShowOrderState(state);
  SetActiveTaskFinishPartlyIcon(state == TaskOrderState::PartlyComplete);
  SetActiveTaskFinishIcon(state == TaskOrderState::Completed);
}

void MergeGrid::OnTap(PointerEvent& event) {
  const Ref<MergeController> rules = *MergeController::CurrentController;
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  // A change of the selection would end the player's chance to undo a sale.
  if (event.dragging || !rules || rules->IsRevoking() || !board || board->itemDataDict.Has(gridPos()) ||
      UI_TutorManager::IsTutoring())
    return;
  rules->SetCurrentSelectData(nullptr);
}

// Creates a mark only when it is first needed. The reference leads to the member, so the object is
// kept for later calls, and hiding a mark that was never shown creates nothing.
void MergeGrid::Show(Ref<SceneObject>& mark, const std::string& templateName, bool active) {
  if (!mark && active) {
    mark = AssetSystem::Instance().Instantiate(templateName, GetNode(), Vec3(0), Vec3(0), Vec3(1));
    // Draws the mark below everything else in the cell.
    if (mark) mark->GetNode().SetFirst();
  }
  if (mark) mark->SetActive(active);
}

void MergeGrid::SetActiveTaskFinishPartlyIcon(bool active) {
  Show(_TaskFinishPartlyIconBg, "ItemState_TaskFinishPartly", active);
}

void MergeGrid::SetActiveTaskFinishIcon(bool active) {
  Show(_TaskFinishIconBg, "ItemState_TaskFinish", active);
}

}  // namespace tansy
