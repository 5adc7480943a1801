// The part of `MergeItem` that reacts to the player's taps, drags and drops.

#include "game/board/view/MergeItem.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/assets/Texts.h"
#include "engine/core/SceneObject.h"
#include "engine/input/Pointer.h"
#include "engine/input/PointerEvents.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/rules/UIMergeBase.h"
#include "game/board/view/MergeGrid.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/popups/TextTipSystem.h"

namespace tansy {

using Tutorial = UI_TutorManager;

namespace {

constexpr const char* BagIsFullTerm = "Obj/code/Backpack/Text1";

// These two categories get a pause in `OnTap` between the tap that selects them and the tap that
// uses them.
bool IsHelper(const MergeItemData& item) {
  const MergeItemCategoryType category = item.Definition->CategoryType;
  return category == MergeItemCategoryType::booster || category == MergeItemCategoryType::timeBoster;
}

}  // namespace

// Looks up the item's own cell on the current map and compares the entry with `ItemData`. The
// result is false once the cell is empty or taken by something else, so handlers call this before
// they touch the board on behalf of the view.
bool MergeItem::IsOnBoard() const {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  const auto* const there = board && ItemData ? board->itemDataDict.Find(ItemData->GridPos) : nullptr;
  return there && *there == ItemData;
}

// Asked when a drag begins and again at the drop, since the answer can change while the item is in
// the player's hand. During a tutorial, the item must also lie on the cell where the taught drag
// starts.
bool MergeItem::CanBeDragged() const {
  return mergeController && ItemData && ItemData->Definition && !ItemData->IsLocked && !ItemData->IsInBox &&
         ItemData->Definition->CanMove && IsCanMove &&
         (!Tutorial::IsTutoring() || ItemData->GridPos == *Tutorial::curMergeDragStartPos);
}

void MergeItem::ShowTip(const std::string& text) const {
  TextTipSystem::Instance().ShowTip(spriteRootTran->Position(), text, TextTipColorType::Yellow);
}

void MergeItem::OnTap(PointerEvent& event) {
  if (event.dragging || !mergeController || !ItemData || !ItemData->Definition) return;
  if (Tutorial::IsTutoring() && ItemData->GridPos != *Tutorial::curMergeClickPos) return;
  // An item in a box is never selected. The tap at most shows the number that `OpenBoxLimit`
  // holds, and nothing at all if that is 0 or less.
  if (ItemData->IsInBox) {
    if (ItemData->OpenBoxLimit > 0) ShowTip(Format(Texts::Get("Script/Map_Unlock"), ItemData->OpenBoxLimit));
    return;
  }
  // Tells the player that the item is locked, but still selects it, since they can unlock it for gems in the
  // info bar.
  if (ItemData->IsLocked) ShowTip(Texts::Get("Script/ItemLocked"));
  if (!IsOnBoard()) return Log::Error("[OnTap] prefab is null:" + ItemData->PrefabName);
  PlayTween_Selected();
  mergeController->ResetTipCountDown();
  mergeController->TryStopTutorTips();
  // An item that can't be selected still plays its animation, but the tap clears the previous
  // selection, so the frame and the selected data go together.
  if (!ItemData->Definition->CanSelect) {
    mergeController->HideWithTween_BoxSelected();
    return mergeController->SetCurrentSelectData(nullptr);
  }
  mergeController->ShowWithTween_BoxSelected(GetNode().Position(), nullptr, /*needFirstShrink=*/true,
                                             /*delay=*/0);
  // Compares cell and prefab name instead of the objects, so the item still counts as selected if
  // the controller holds another data object that describes it.
  const auto selected = mergeController->currentSelectItemData;
  if (selected && selected->GridPos == ItemData->GridPos && selected->PrefabName == ItemData->PrefabName) {
    // A second tap on the selected item uses it. For a helper this has to wait until `useRest_`,
    // begun by the selecting tap, is over. Until then, a quick double tap just leaves it selected.
    if (!IsHelper(*ItemData) || useRest_.IsOver()) mergeController->OnClickSelectItem(ItemData);
    return;
  }
  useRest_.Begin();
  AudioManager::PlayEffect(&AudioClipSO::Tap_Eliminate);
  mergeController->SetCurrentSelectData(ItemData);
}

void MergeItem::OnDragBegin(PointerEvent& /*event*/) {
  // `CurDraggingPos` is (0, 0) while nothing is dragged, so a second drag can't begin until
  // `EndDrag` has reset it.
  if (!CanBeDragged() || *CurDraggingPos != Osprey::IntVector2()) return;
  if (!IsOnBoard()) return Log::Error("[OnDragBegin] prefab is null:" + ItemData->PrefabName);
  // From here on this view owns the drag. The move, cancel and end handlers check this flag, and
  // without it they leave the shared drag state alone.
  isDragged_ = true;
  Lift();
  *CurDraggingPos = ItemData->GridPos;
  // Needs no null check, since `IsOnBoard` has just found the item on this map.
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  // Tells the cell that its item is in the air. `ReturnToSelfGridPos` makes the matching call with
  // false once the item has landed.
  if (const MergeGridData* const cell = board->gridDataDict.Find(ItemData->GridPos); cell && cell->GridGO)
    cell->GridGO->RefreshTaskCheckIcon(true);
  if (mergeController->dragPanelTran) GetNode().SetParent(mergeController->dragPanelTran);
  mergeController->ResetTipCountDown();
  mergeController->hasItemDragging = true;
  mergeController->HideWithTween_BoxSelected();
  mergeController->SetCurrentSelectData(ItemData);
  mergeController->TryStopTutorTips();
}

void MergeItem::FollowFinger(const PointerEvent& event) {
  // Moves the item to the point of the board that is under the finger.
  const Ref<Rect> plane = spriteRootTran->Object().GetRect();
  // If the pointer has no point on the plane, the item stays where it was.
  if (const auto point = event.PointOn(*plane)) GetNode().SetPosition(plane->ToWorld(Vec3(*point, 0)));
}

void MergeItem::OnDragMove(PointerEvent& event) {
  // The item stays where it is, so the finger drags nothing. It may be the thumb that holds the phone.
  if (!isDragged_) return PointerEvents::CancelDrags(*this);
  if (!mergeController) return;
  FollowFinger(event);
  mergeController->MoveAboveMergeItem(this);
  // The changed size shows the player that letting go here would put the item into the bag.
  // `EndDrag` restores the normal size.
  GetNode().SetLocalScale(IsOverStore() ? storeScale : localScale);
}

// Shared by drop and cancel. It resets the drag state but doesn't move the view, so the caller
// must then send it back, merge it or remove it. The view's own state comes first, so that it is
// reset even without a controller.
void MergeItem::EndDrag() {
  if (!isDragged_) return;
  isDragged_ = false;
  *CurDraggingPos = {};
  GetNode().SetLocalScale(localScale);
  if (!mergeController) return;
  mergeController->hasItemDragging = false;
  mergeController->RefreshMergeAboveEffectClear();
}

void MergeItem::OnDragCancel() {
  if (!isDragged_) return;
  EndDrag();
  // The item may have left the board while it was dragged. If the board is closing, it removes the view
  // itself.
  if (Object().ActiveInScene() && !IsOnBoard()) return RemoveView();
  ReturnToSelfGridPos(true);
}

void MergeItem::OnDragEnd(PointerEvent& event) {
  if (!isDragged_) return;
  if (!mergeController) return EndDrag();
  FollowFinger(event);
  // Depends on the view's position, so it is read before the view gets another parent.
  const bool isOverStore = IsOverStore();
  EndDrag();
  // The item may have left the board while it was dragged, for instance because its time was over.
  if (!IsOnBoard()) return RemoveView();
  if (mergeController->mapRoot) GetNode().SetParent(mergeController->mapRoot);
  Osprey::IntVector2 cell;
  if (!CanBeDragged()) return ReturnToSelfGridPos(true);
  // While a tutorial runs, the player can only drop the item on the cell `taughtCell`. If this is (0, 0),
  // they have to drop it on the storage bag.
  const bool isTaught = Tutorial::IsTutoring();
  const Osprey::IntVector2 taughtCell = *Tutorial::curMergeDragEndPos;
  // The board takes precedence over the bag: a drop that hits a cell never reaches the bag check.
  // If the tutorial teaches cell (3, 2), a drop on (3, 3) flies back and the tutorial stays at its
  // step.
  if (mergeController->ConvertLocalPositionToGrid(GetNode().Position(), cell)) {
    if (isTaught && cell != taughtCell) return ReturnToSelfGridPos(true);
    if (isTaught) Tutorial::GoNextTutor();
    return mergeController->TryMergeItem(this, cell);
  }
  if (isOverStore && (!isTaught || taughtCell == Osprey::IntVector2())) return PutIntoBag();
  ReturnToSelfGridPos(true);
}

bool MergeItem::IsOverStore() const {
  constexpr float halfWidth = 1.5f, halfHeight = 0.4f;
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  if (!board || board->LevelType != MergeLevelType::mainLine || !mergeController->storeTrans ||
      ItemData->IsInBubble)
    return false;
  // Measures from the centre of the bag to the item's position, whatever the item's size. An item
  // 1.2 to the side and 0.3 above is over the bag, one 0.5 above is not.
  const Vec3 away = glm::abs(GetNode().Position() - mergeController->storeTrans->Position());
  return away.x <= halfWidth && away.y <= halfHeight;
}

int32_t MergeItem::SlotBelow() const {
  const Ref<Node> content = mergeController->storeTrans->FindChild("Scroll View/Viewport/Content");
  if (!content) return -1;
  const auto slots = content->Children();
  const auto slot = std::ranges::find_if(
      slots, [x = GetNode().Position().x](const Ref<Node>& one) { return one->Position().x > x; });
  return slot == slots.end() ? -1 : static_cast<int32_t>(slot - slots.begin());
}

void MergeItem::PutIntoBag() {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  const int32_t slot = SlotBelow();
  // The special lists are tried first, and `slot` matters just for the ordinary bag. That one can
  // refuse the item, in which case the board is left unchanged and the item flies back.
  if (IsCanStoreContainer()) {
    board->AddToContainerPackList(ItemData);
  } else if (IsCanStoreTool()) {
    board->AddToToolsPackList(ItemData);
  } else if (board->AddToStorePackList(ItemData, slot)) {
    if (Tutorial::IsTutoring()) Tutorial::GoNextTutor();
  } else {
    if (Tutorial::IsTutoring())
      Tutorial::GiveUp("the bag is full");
    else
      ShowTip(Texts::Get(BagIsFullTerm));
    return ReturnToSelfGridPos(true);
  }
  const Ref<MergeController> rules = mergeController;
  rules->SetCurrentSelectData(nullptr);
  // Empties the cell after the item has been stored, so it is never in neither place. The view
  // goes last, since its `ItemData` still supplies the cell.
  board->ChangeItemData(ItemData->GridPos, nullptr, true);
  RemoveView();
}

bool MergeItem::IsCanStoreContainer() const {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  const Ref<GameManager> game = GameManager::Instance();
  if (!board || !ItemData || !game || !game->playerData) return false;
  const auto isAlike = [&](const auto& item) { return item->PrefabName == ItemData->PrefabName; };
  // The first entry with this prefab name decides. If it is listed for level 12, a player at level
  // 11 gets false, and one at level 12 gets true unless `containerPackList` already has such an
  // item.
  for (const auto& [level, name] : *MergeLevelDefinition::LevelStoreItemDict)
    if (name == ItemData->PrefabName)
      return game->playerData->CurrentExpLevel >= level &&
             std::ranges::none_of(board->containerPackList, isAlike);
  return false;
}

bool MergeItem::IsCanStoreTool() const { return ItemData && MergeController::IsTool(*ItemData); }

}  // namespace tansy
