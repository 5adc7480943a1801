// The part of `MergeController` that finds free cells and puts items on them.

#include "game/board/rules/MergeController.h"

#include <cmath>

#include "engine/assets/Texts.h"
#include "engine/core/Node.h"
#include "engine/core/SceneObject.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/UIMergeBase.h"
#include "game/board/view/MergeGrid.h"
#include "game/board/view/MergeItem.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/popups/TextTipSystem.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

namespace {

// Does nothing while there is no `GameManager`, so creating an item doesn't depend on one.
void Discover(const std::string& templateName) {
  if (const Ref<GameManager> game = GameManager::Instance()) game->TryNewDiscoveryItem(templateName);
}

}  // namespace

std::shared_ptr<MergeMapData> MergeController::Board() {
  return MergeLevelManager::Instance().CurrentMapData;
}

// Returns null if there is no board as well as if the cell holds no item. Other methods compare
// the result with an item they already hold, to check that it is still on the board at its
// `GridPos`.
MergeController::ItemRef MergeController::ItemAt(Cell cell) {
  const auto board = Board();
  const ItemRef* const item = board ? board->itemDataDict.Find(cell) : nullptr;
  return item ? *item : nullptr;
}

// A cell that isn't in `gridDataDict` isn't free. The searches below can therefore test
// coordinates beyond the edge of the board without a range check of their own.
bool MergeController::IsFreeCell(Cell cell) {
  const auto board = Board();
  return board && board->gridDataDict.Has(cell) && !board->itemDataDict.Has(cell);
}

Vec3 MergeController::PlaceOf(Cell cell) {
  const auto board = Board();
  const MergeGridData* const grid = board ? board->gridDataDict.Find(cell) : nullptr;
  return grid && grid->GridGO ? grid->GridGO->GetNode().Position() : Vec3(0);
}

// Prefers the position of the view, which can differ from that of the cell while the item is
// dragged or flies. Without a view, the position of the cell stands in. `item` must not be null.
Vec3 MergeController::PlaceOf(const ItemRef& item) {
  return item->ItemGO ? item->ItemGO->GetNode().Position() : PlaceOf(item->GridPos);
}

void MergeController::ShowTip(const std::string& term, Vec3 worldPos) {
  TextTipSystem::Instance().ShowTip(worldPos + Vec3(0, 0.1f, 0), Texts::Get(term), TextTipColorType::Yellow);
}

// Cells count from 1, columns to the right and rows downwards, and the origin of `mapRoot` lies
// 3.5 cells from the left edge and 4.5 from the top. With a `gridWidth` of 100, the local point
// (0, 0) gives `right` = 350 and `down` = 450, which round up to the cell (4, 5). If the point is
// off the board, `cell` is left at its default value.
bool MergeController::ConvertLocalPositionToGrid(Vec3 worldPos, Cell& cell) const {
  cell = {};
  if (!mapRoot) return false;
  const Vec3 point = mapRoot->ToLocal(worldPos);
  const auto side = static_cast<float>(gridWidth);
  const float right = point.x + 3.5f * side;
  const float down = 4.5f * side - point.y;
  // Zero must be refused too: `ceil` would turn it into column or row 0, which doesn't exist. A
  // point on the line between two cells belongs to the left or upper one.
  if (right <= 0 || down <= 0) return false;
  const Cell found{static_cast<int>(std::ceil(right / side)), static_cast<int>(std::ceil(down / side))};
  if (found.x > gridXCount || found.y > gridYCount) return false;
  cell = found;
  return true;
}

// Tries `start` itself first. For the start (4, 5), the first square then covers columns 3 to 4
// and rows 4 to 5, beginning with (3, 4). The search goes on until `reach` exceeds both dimensions
// of the board or `widest`. On a board 7 cells wide, a start in column 1 needs a `reach` of 7 to
// get to column 7.
bool MergeController::TryGetNearEmptyGrid(Cell start, Cell& cell) const {
  constexpr int widest = 19;
  cell = start;
  if (IsFreeCell(start)) return true;
  // Searches growing squares around `start`. They aren't centred: each extends one cell further to the left
  // and up than to the right and down.
  for (int reach = 1; reach <= widest && (reach <= gridXCount || reach <= gridYCount); ++reach)
    for (int x = start.x - reach; x < start.x + reach; ++x)
      for (int y = start.y - reach; y < start.y + reach; ++y)
        if (IsFreeCell({x, y})) {
          cell = {x, y};
          return true;
        }
  // Clears the start value, so a caller can't mistake the occupied `start` for a result.
  cell = {};
  return false;
}

bool MergeController::TryGetNearEmptyGrid(Cell start, Cell& cell, bool showTips) const {
  return showTips ? TryGetNearEmptyGrid(start, cell, PlaceOf(start)) : TryGetNearEmptyGrid(start, cell);
}

// Shows the tip only after the whole search has failed. Callers that want to fail silently use the
// overload without a position.
bool MergeController::TryGetNearEmptyGrid(Cell start, Cell& cell, Vec3 showTextPos) const {
  if (TryGetNearEmptyGrid(start, cell)) return true;
  ShowTip("Script/Board_Full", showTextPos);
  return false;
}

// Looks no further than the direct neighbours, in a centred square of 3 by 3. With `bySide`, the
// diagonal ones are left out: around (4, 5) it tries (3, 5), (4, 4), (4, 6) and (5, 5), in this
// order.
bool MergeController::TryGetEmptyGridAround(Cell start, Cell& cell, bool bySide) const {
  cell = start;
  if (IsFreeCell(start)) return true;
  for (int x = start.x - 1; x <= start.x + 1; ++x)
    for (int y = start.y - 1; y <= start.y + 1; ++y)
      if ((!bySide || x == start.x || y == start.y) && IsFreeCell({x, y})) {
        cell = {x, y};
        return true;
      }
  cell = {};
  return false;
}

// Places the view before activating it, so that it doesn't first appear where it was before.
// `view` and `item` must not be null.
void MergeController::InitView(Ref<MergeItem> view, const ItemRef& item, Vec3 worldPos) {
  view->GetNode().SetPosition(worldPos);
  view->Object().SetActive(true);
  view->InitItemInfo(uiMergeBase, this, item);
}

// Returns an empty reference if there is no `mapRoot` or no view could be spawned. Callers treat
// that as an item that exists only in the board data, not as a failure.
Ref<MergeItem> MergeController::MakeView(const ItemRef& item, Vec3 worldPos) {
  if (!mapRoot) return {};
  const Ref<MergeItem> view = AssetSystem::Instance().SpawnMergeItem(item->PrefabName, mapRoot);
  if (view) InitView(view, item, worldPos);
  return view;
}

// Detaches the view from the item before handing it back, so the item never refers to a view that
// has been given up. The local reference keeps hold of the view in between. An item without a view
// is accepted.
void MergeController::ReleaseView(const ItemRef& item, bool cycle) {
  const Ref<MergeItem> view = item->ItemGO;
  item->SetData_ItemGO({});
  if (view) AssetSystem::Instance().UnspawnMergeItem(view, cycle);
}

// Unlike `PlaceOf`, doesn't fall back to the cell: without a view, the result is the zero vector.
Vec3 MergeController::PlaceOfView(const MergeItemData& item) const {
  return item.ItemGO ? item.ItemGO->GetNode().Position() : Vec3(0);
}

// Leaves the item in the board data. Only its view and, if it was selected, the selection go.
void MergeController::RemoveView(const ItemRef& item) {
  if (currentSelectItemData == item) SetCurrentSelectData(nullptr);
  ReleaseView(item);
}

Vec3 MergeController::PlaceOfBags() const { return storeTrans ? storeTrans->Position() : Vec3(0); }

// Clears the cell only if this very item is still on it. If another item has taken the cell in the
// meantime, that one stays, and only the view of `item` is released.
void MergeController::TakeFromBoard(const ItemRef& item) {
  if (ItemAt(item->GridPos) == item) Board()->ChangeItemData(item->GridPos, nullptr, true);
  ReleaseView(item);
}

// Replaces whatever is on `cell` without releasing the old item's view, which is left to the
// caller. Returns true as soon as the item is in the board data, even if it has no view. With
// `showEffect`, the item also becomes the selected one.
bool MergeController::CreateItem_InGridDirectly(const std::string& prefabName, Cell cell, bool showEffect) {
  const auto board = Board();
  if (prefabName.empty() || !board || !board->gridDataDict.Has(cell)) return false;
  const ItemRef item = MergeItemData::Create(MergeRewardItem::GetRandomName(prefabName), cell);
  if (!item) return false;
  // The data must be on the board before a view is requested, because the callback below looks the
  // item up there. `Discover` gets the name from the item, since `GetRandomName` may have picked a
  // different one from `prefabName`.
  board->ChangeItemData(cell, item, true);
  Discover(item->PrefabName);
  if (!showEffect) {
    if (mapRoot)
      AssetSystem::Instance().SpawnMergeItemAsync(
          item->PrefabName, mapRoot, [self = Ref<MergeController>(this), item](Ref<MergeItem> view) {
            // Uses the new view only if the item is still on the board and has no other view. Both may have
            // changed while the template was loading.
            if (self && ItemAt(item->GridPos) == item && !item->ItemGO)
              self->InitView(view, item, PlaceOf(item->GridPos));
            else
              AssetSystem::Instance().UnspawnMergeItem(view, false);
          });
    return true;
  }
  const Ref<MergeItem> view = MakeView(item, PlaceOf(cell));
  SetCurrentSelectData(item);
  if (!view) return true;
  view->PlayTween_CreateByScale();
  ShowWithTween_BoxSelected(PlaceOf(cell), nullptr, false, 0.15f);
  if (uiMergeBase) uiMergeBase->PlayMergeEffect(view->spriteRootTran);
  return true;
}

// The item occupies `toGrid` at once and only its view flies there, so a search for a free cell
// during the flight already skips this cell. An `inbubbleSecond` below 1 means no bubble; 30 sets
// the end of the bubble to 30 seconds from now, in UTC.
bool MergeController::CreateItem_FlyToGrid(const std::string& prefabName, Vec3 fromWorldPos, Cell toGrid,
                                           int32_t inbubbleSecond, bool isLocked, bool selected,
                                           bool deafaultJump) {
  const auto board = Board();
  if (!board || !board->gridDataDict.Has(toGrid)) return false;
  const ItemRef item = MergeItemData::Create(prefabName, toGrid);
  if (!item) return false;
  // Lock and bubble are set before the item goes on the board and gets its view, so both start
  // from its final state.
  item->IsLocked = isLocked;
  if (inbubbleSecond >= 1) {
    item->IsInBubble = true;
    item->bubbleDieTime = Osprey::Timer::TimerSystem::UtcNow().AddSeconds(inbubbleSecond);
  }
  board->ChangeItemData(toGrid, item, true);
  if (selected) {
    SetCurrentSelectData(item);
    ShowWithTween_BoxSelected(PlaceOf(toGrid), nullptr, false, 0.3f);
  }
  if (const Ref<MergeItem> view = MakeView(item, fromWorldPos))
    view->PlayTween_CreateByFly(PlaceOf(toGrid), deafaultJump);
  CheckNewOrderOnGetNewItem(prefabName);
  Discover(prefabName);
  return true;
}

// Makes only the view. The board data isn't changed, so this suits an item that is already on its
// cell.
Ref<MergeItem> MergeController::CreateItem_WithData(const ItemRef& item) {
  if (!item || item->PrefabName.empty()) return {};
  return MakeView(item, PlaceOf(item->GridPos));
}

// Puts an existing item on the board without taking it out of the bag, which the caller must do.
// `endWorldPos` is where the view is made, and with `showFlight` it travels from there to the
// cell.
bool MergeController::CreateItem_ByClickStoreItem(ItemRef item, Vec3 endWorldPos, Cell cell,
                                                  bool showFlight) {
  const auto board = Board();
  if (!board || !item || !item->Definition || !board->gridDataDict.Has(cell)) return false;
  board->ChangeItemData(cell, item, true);
  const Ref<MergeItem> view = MakeView(item, endWorldPos);
  SetCurrentSelectData(item);
  if (!view) return true;
  // Runs when the animation ends. The controller or the view may be gone by then, so both are
  // checked first.
  const auto arrive = [self = Ref<MergeController>(this), view, cell] {
    if (!self || !view) return;
    // Doesn't show the frame if the player has already selected another item, or none.
    if (view->ItemData == self->currentSelectItemData)
      self->ShowWithTween_BoxSelected(PlaceOf(cell), nullptr, false, 0.15f);
    view->RefreshBagToMapEffet();
  };
  if (showFlight)
    view->PlayTween_FlyingFromStore(endWorldPos, PlaceOf(cell), arrive);
  else
    view->PlayTween_Flying(endWorldPos, arrive, 1);
  return true;
}

// `takeOut` selects the bag to take the item from. If the cell isn't free, the method returns
// before touching the bag, so the item stays there. Otherwise it leaves the bag before it enters
// the cell and is never listed in both.
void MergeController::ReturnToBoard(Cell cell, ItemRef item, void (MergeMapData::*takeOut)(const ItemRef&)) {
  if (!item || !IsFreeCell(cell)) return;
  const auto board = Board();
  ((*board).*takeOut)(item);
  board->ChangeItemData(cell, item, true);
  const Ref<MergeItem> view = MakeView(item, PlaceOf(cell));
  SetCurrentSelectData(item);
  if (!view) return;
  view->PlayTween_CreateByScale();
  ShowWithTween_BoxSelected(PlaceOf(cell), nullptr, false, 0.15f);
  view->RefreshBagToMapEffet();
}

void MergeController::StorePackUIReturnMap(Cell cell, ItemRef item) {
  ReturnToBoard(cell, item, &MergeMapData::RemoveStorePackList);
}
void MergeController::ContainerPackUIReturnMap(Cell cell, ItemRef item) {
  ReturnToBoard(cell, item, &MergeMapData::RemoveContainerPackList);
}
void MergeController::ToolsPackUIReturnMap(Cell cell, ItemRef item) {
  ReturnToBoard(cell, item, &MergeMapData::RemoveToolsPackList);
}

void MergeController::RemoveItemFromStore(ItemRef item) {
  if (const auto board = Board()) board->RemoveStorePackList(item);
}

// `slot` becomes -1 if there is no board.
void MergeController::RemoveItemFromStore(ItemRef item, int32_t& slot) {
  const auto board = Board();
  slot = board ? board->RemoveStorePackListWithCount(item) : -1;
}

}  // namespace tansy
