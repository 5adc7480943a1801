/*
 * Lets the player tap or drag a bag item out of the strip onto the board. InitItem must run first,
 * because the other methods need the item, the strip's node and the scroll view that it stores. A
 * drag passes through OnDragBegin, OnDragMove and OnDragEnd or OnDragCancel, which share
 * dragCount, moveVertical and hasSetParent. The scroll view receives the start and end of a drag
 * too, since it isn't known at the start whether the drag will scroll. An item that isn't accepted
 * by the board goes back through ReturnStartPos.
 */
#include "game/board/bags/StoreItem.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/input/Pointer.h"
#include "engine/tween/Tween.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/items/Wisher.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/names/Consts.h"

namespace tansy {

COMPONENT(StoreItem)

namespace {

constexpr float Width = 120, Height = 150;

/// Returns whether the player can drag the items in the strip below the board, which shows the storage bag.
/// They can't while a tutorial teaches them to tap these items.
bool MayDrag() { return !UI_TutorManager::IsTutoring() || !*UI_TutorManager::IsTutorialClickStoreItem; }

}  // namespace

void StoreItem::InitItem(int32_t index, std::shared_ptr<MergeItemData> item) {
  curIndex = index;
  mergeItemData = std::move(item);
  // The object must already be in the strip here: its parent becomes the place it returns to after
  // a failed drag, and the scroll view is looked up two levels above that parent.
  parentTrans = GetNode().Parent();
  scrollRect = parentTrans->Parent()->Parent()->Get<ScrollView>();
  if (GetNode().ChildCount() > 0) ShowMarks(GetNode().Child(0));
}

// Adds up to two marks as children of the picture, so that they move and scale with it. They sit
// at x = 40 and x = -40, so both can be shown at once.
void StoreItem::ShowMarks(const Ref<Node>& picture) const {
  if (!mergeItemData || !mergeItemData->IsFree()) return;
  const std::string& name = mergeItemData->PrefabName;
  const auto mark = [&picture](const std::string& templateName, Vec3 place) {
    AssetSystem::Instance().Instantiate(templateName, picture, place, Vec3(0), Vec3(1));
  };
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  // Without a loaded board the mark's name is empty, and nothing is created.
  if (const std::string wanted = board ? Wisher::MarkOf(name, board->LevelName) : ""; !wanted.empty())
    mark(wanted, {40, -40, 0});
  const auto definition = MergeItemDefinition::Find(name);
  if (definition && definition->HasChain() && definition->IsMaxLevel())
    mark(Consts::ItemState_MaxLevel, {-40, -40, 0});
}

void StoreItem::OnTap(PointerEvent& event) {
  const Ref<MergeController> rules = *MergeController::CurrentController;
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  // canClick is false from the start of a drag until its end, so letting go of a dragged item
  // doesn't also count as a tap.
  if (event.dragging || !canClick || !rules || !board) return;
  // Ignores the tap if the item has just left the bag, for instance because an order took it in this frame.
  const std::shared_ptr<MergeItemData> item = mergeItemData;
  if (std::ranges::find(board->storePackList, item) == board->storePackList.end()) return;
  Osprey::IntVector2 cell;
  // Looks for a free cell before the item leaves the bag. If the board is full, the item simply
  // stays where it is.
  if (!rules->TryGetNearEmptyGrid({1, 1}, cell, scrollRect->GetNode().Position())) return;
  rules->RemoveItemFromStore(item);
  rules->CreateItem_ByClickStoreItem(item, GetNode().Position(), cell, true);
  rules->isFromStrip = true;
  AudioManager::PlayEffect(&AudioClipSO::Produce);
}

// Leaves place unchanged when it returns false, so callers must check the result before they use
// the point.
bool StoreItem::FindFinger(const PointerEvent& event, Vec3& place) const {
  const Ref<Rect> plane = parentTrans->Object().GetRect();
  const auto point = event.PointOn(*plane);
  if (point) place = plane->ToWorld(Vec3(*point, 0));
  return point.has_value();
}

void StoreItem::OnDragBegin(PointerEvent& event) {
  if (!MayDrag()) return;
  canClick = false;
  scrollRect->OnDragBegin(event);
  startEventDataPos = Vec3(event.position, 0);
  startWorldPos = GetNode().Position();
  // Keeps the item at the same distance from the finger as when it was grabbed. If the item is at
  // x = 100 and the finger at 130, the offset is -30, and a finger at 200 later puts the item at
  // 170.
  if (Vec3 finger; FindFinger(event, finger)) _offsetPos = startWorldPos - finger;
}

void StoreItem::OnDragMove(PointerEvent& event) {
  const Ref<MergeController> board = *MergeController::CurrentController;
  if (!MayDrag() || !board) return;
  if (dragCount < 2) {
    // The first movement is only counted, the second fixes the direction, and the third is the
    // first that moves anything. A total movement of (5, 12) drags the item, whereas (12, 5)
    // scrolls, unless the whole strip is visible.
    if (++dragCount < 2) return;
    const Vec2 way = glm::abs(event.position - Vec2(startEventDataPos));
    // If the whole strip is visible, there is nothing to scroll.
    moveVertical = way.y > way.x || scrollRect->Content()->Size().x <= scrollRect->ViewSize(Axis::Horizontal);
    return;
  }
  if (!moveVertical) return scrollRect->OnDragMove(event);
  Vec3 finger;
  if (!FindFinger(event, finger)) return;
  // The exchange makes sure that the parent changes only once in each drag.
  if (!std::exchange(hasSetParent, true)) GetNode().SetParent(board->dragPanelTran);
  GetNode().SetPosition(finger + _offsetPos);
  Osprey::IntVector2 cell;
  // The finger, not the centre of the item, selects the cell. OnDragEnd uses the same rule, so the
  // item lands on the cell that was highlighted.
  const bool isOverCell = board->ConvertLocalPositionToGrid(finger, cell);
  if (isOverCell)
    board->MoveAboveMergeItem(mergeItemData, cell);
  else
    board->RefreshMergeAboveEffectClear();
  GetNode().SetLocalScale(isOverCell ? 1.5f : 1);
}

void StoreItem::OnDragEnd(PointerEvent& event) {
  const Ref<MergeController> board = *MergeController::CurrentController;
  if (!MayDrag() || !board) return;
  scrollRect->OnDragEnd(event);
  canClick = true;
  // Resets the counter for the next drag. With fewer than two movements, or if the drag scrolled
  // the strip, the item never left its place and there is nothing to drop.
  if (std::exchange(dragCount, 0) < 2 || !moveVertical) return;
  board->RefreshMergeAboveEffectClear();
  Vec3 finger;
  Osprey::IntVector2 cell;
  if (FindFinger(event, finger) && board->ConvertLocalPositionToGrid(finger, cell) &&
      board->TryMergeItemFromStore(mergeItemData, cell)) {
    board->isFromStrip = true;
    return Object().Destroy();
  }
  ReturnStartPos();
}

void StoreItem::OnDragCancel() {
  scrollRect->OnDragCancel();
  if (const Ref<MergeController> board = *MergeController::CurrentController)
    board->RefreshMergeAboveEffectClear();
  canClick = true;
  dragCount = 0;
  if (hasSetParent) ReturnStartPos();
}

void StoreItem::ReturnStartPos() {
  const Ref<Rect> rect = Object().GetRect();
  rect->SetPosition(startWorldPos);
  rect->SetParent(parentTrans);
  // Restores the item's place among its neighbours, which the change of parent doesn't keep.
  rect->SetIndex(static_cast<size_t>(curIndex));
  rect->SetLocalScale(0);
  // Starts with no width but the full height. Width and scale then grow over the same 0.4 seconds
  // and finish together.
  rect->SetSize({0, Height});
  Tween::Scale(rect, 1, 0.4f);
  Tween::Size(rect, {Width, Height}, 0.4f);
  hasSetParent = false;
}

}  // namespace tansy
