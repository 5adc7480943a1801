/*
 * Binds a view to an item and releases it again, so that one view can serve several items in turn.
 * `InitItemInfo` stores the item, listens to its `Changed` event and refreshes the marks.
 * `BeforeUnspawn` undoes this before the view goes back to the pool: it stops listening, ends the
 * drag and the animations, and resets the picture.
 */
#include "game/board/view/MergeItem.h"

#include <algorithm>

#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/rules/UIMergeBase.h"
#include "game/board/view/MergeGrid.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

COMPONENT(MergeItem)

void MergeItem::OnCreate() {
  // Makes the area that reacts to touches as large as the cell, although the picture is smaller.
  constexpr float cell = 150;
  // The node is scaled by `localScale`, so the size is divided by it first: 150 / 1.1 is about
  // 136.4, which appears as 150 again.
  Object().MakeRect().SetSize(Vec2(cell / localScale));
  Object().Add<Image>()->SetAlpha(0);
}

void MergeItem::InitItemInfo(Ref<UIMergeBase> mergeUI, Ref<MergeController> mergeSystem,
                             const std::shared_ptr<MergeItemData>& data) {
  if (!data || !data->Definition) return;
  uiMergeBase = mergeUI;
  mergeController = mergeSystem;
  SetEnabled(true);
  SetTouchable(true);
  IsCanMove = canSpawn = true;
  // The view may still listen to its former item, whose changes would otherwise go on refreshing
  // it.
  if (ItemData) ItemData->Changed.Remove(this, &MergeItem::OnItemChanged);
  ItemData = data;
  data->SetData_ItemGO(this);
  data->Changed.Add(this, &MergeItem::OnItemChanged);
  GetNode().SetLocalScale(localScale);
  RefreshAllStates();
  RefreshDoubleEnergyIcon();
  Start(WaitToRefreshAllStates());
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  const MergeGridData* const cell = board ? board->gridDataDict.Find(data->GridPos) : nullptr;
  if (cell && cell->GridGO) cell->GridGO->RefreshTaskCheckIcon(false);
}

bool MergeItem::IsTaskItem() const { return _TaskCheckWidget && _TaskCheckWidget->ActiveInScene(); }

int32_t MergeItem::GetItemSiblingIndexByPos() const {
  constexpr int32_t columns = 7;
  // Positions on the board start at 1, the index at 0: the cell (3, 2) gives (2 - 1) * 7 + 3 - 1 =
  // 9.
  return ItemData ? (ItemData->GridPos.y - 1) * columns + ItemData->GridPos.x - 1 : 0;
}

std::vector<std::shared_ptr<MergeItemData>> MergeItem::aroundItemData() const {
  return ItemData ? ItemData->CalculateAroundGridItem() : std::vector<std::shared_ptr<MergeItemData>>();
}

// A negative index would turn into a huge number when cast to `size_t`, so it counts as 0.
void MergeItem::SetItemSibling(int32_t index) { GetNode().SetIndex(static_cast<size_t>(std::max(index, 0))); }

void MergeItem::SetItemSibling(const std::string& s) {
  if (s == "First") GetNode().SetFirst();
  if (s == "Last") GetNode().SetLast();
}

void MergeItem::RemoveView() { AssetSystem::Instance().UnspawnMergeItem(this, false); }

void MergeItem::BeforeUnspawn() {
  EndDrag();
  if (ItemData) ItemData->Changed.Remove(this, &MergeItem::OnItemChanged);
  StopPlayAllTween();
  Tween::StopAll(Ref<Component>(GetNode()));
  showingBorkeEffect = false;
  // Hides these effects before the view returns to the pool. Otherwise, they would play again when the view
  // is reused.
  for (const Ref<SceneObject>& effect :
       {_BoxBrokeEffect, _BubbleBrokeEffect, _ClearCDEffect, fromBagToMapEffect, devour})
    if (effect) effect->SetActive(false);
  if (ground_) ground_->GetNode().SetLocalPosition(Vec3(0));
  ResetAnimation(MergeItemTweenType::Select);
}

}  // namespace tansy
