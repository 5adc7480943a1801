/*
 * Decides what happens when an item is dropped on a cell, from the board or from the bag. A drop
 * from the board is checked, packed into a `Drop` and offered to the handlers in a fixed order
 * until one returns true, with `Swap` as the last resort. Returning true means that the drop is
 * settled, which includes a refusal that sends the item back. Merges from the board and the bag
 * meet in `MergeInto`, which writes the result over the target's cell, opens boxes beside it and
 * adds extra items. Replaced items keep their views until the handlers release them or start a
 * closing animation.
 */
#include "game/board/rules/MergeController.h"

#include <algorithm>
#include <utility>

#include "base/Random.h"
#include "engine/core/Node.h"
#include "game/board/items/MergeItemChain.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/record/MergeMapData.h"
#include "game/board/rules/UIMergeBase.h"
#include "game/board/view/MergeItem.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/audio/VibrateSystem.h"
#include "game/shell/names/EventActionConsts.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

using Category = MergeItemCategoryType;
using Osprey::EventManager::EventManager;

/// The data of a drop: the player has dropped `item`, which came from the cell `origin`, on the cell `end`,
/// where `target` is.
struct MergeController::Drop {
  ItemRef item;
  Cell origin;
  ItemRef target;
  Cell end;

  // Needs a definition, which `TryMergeItem` checks for both items before it calls a handler.
  Category ItemCategory() const { return item->Definition->CategoryType; }
  bool IsOnPiggyBank() const { return target->PrefabName.find("PiggyBank_") != std::string::npos; }
};

namespace {

constexpr const char* HighestLevelTerm = "Obj/code/Text3";
constexpr const char* LowestLevelTerm = "Obj/code/Text2";

// An item is alike to itself, so callers must rule out that both arguments are the same item.
bool AreAlike(const MergeItemData& one, const MergeItemData& other) {
  return one.PrefabName == other.PrefabName && one.CanMerge() && other.CanMerge();
}

/// Returns the name of the item into which two items of this kind merge; empty if they can't merge.
std::string OutputOf(const MergeItemData& item) {
  if (!item.Definition) return "";
  // The definition is looked up before anything is changed, so callers can give up on an empty
  // name with the board still intact.
  const std::string output = MergeRewardItem::GetRandomName(item.Definition->MergeOutputPrefab);
  return MergeItemDefinition::Find(output) ? output : "";
}

bool Wants(const MergeItemData& guest, const MergeItemData& dish) {
  return guest.canSwallow && guest.CanSwallowItem(dish.PrefabName);
}

/// Feeds the item `dish` to the item `guest`, which wants to eat it. The caller must have removed `dish` from
/// its cell or bag.
void Eat(const std::shared_ptr<MergeItemData>& guest, const std::shared_ptr<MergeItemData>& dish) {
  // The data changes first, and each animation is skipped if its item has no view. The result for
  // the guest is the same either way.
  guest->SwallowMergeItem(dish->PrefabName);
  if (dish->ItemGO) dish->ItemGO->PlayTween_BeSwallow();
  if (guest->ItemGO) guest->ItemGO->PlayTween_Devour(dish->PrefabName);
}

void PlayMergeSound(const MergeItemData& item) {
  if (const AudioClipData* const sound = AudioManager::audioClipSO().ReturnMergeSound(item.Definition->Level))
    if (const auto audio = AudioManager::Instance()) audio->PlayEffect(*sound);
}

}  // namespace

// Serves for moves as well as for refusals: once the item has been put on another cell, this
// brings its view there.
void MergeController::ReturnToCell(const ItemRef& item, bool showSelect) {
  if (item->ItemGO) item->ItemGO->ReturnToSelfGridPos(showSelect);
}

void MergeController::TryMergeItem(Ref<MergeItem> draggingItem, Cell end) {
  if (!draggingItem || !draggingItem->ItemData) return;
  const ItemRef item = draggingItem->ItemData;
  // If the item was used up or sold while it was dragged, only removes its view.
  if (ItemAt(item->GridPos) != item) return AssetSystem::Instance().UnspawnMergeItem(draggingItem, false);
  TryMergeItem(item, end);
}

// The order of the checks matters. The handlers rely on a target with a definition and on an item
// that is still on its cell, and they don't test this again.
void MergeController::TryMergeItem(ItemRef dragged, Cell end) {
  const auto board = Board();
  if (!board || !dragged || !dragged->Definition || ItemAt(dragged->GridPos) != dragged) return;
  const Drop drop{dragged, dragged->GridPos, ItemAt(end), end};
  // Without the first test, an item dropped on its own cell would be its own target and would
  // merge with itself.
  if (end == drop.origin || !board->gridDataDict.Has(end)) return ReturnToCell(dragged);
  if (!drop.target) {
    // Clears the old cell before filling the new one, so the item isn't listed on two cells.
    board->ChangeItemData(drop.origin, nullptr, false);
    board->ChangeItemData(end, dragged, true);
    return ReturnToCell(dragged);
  }
  if (!drop.target->Definition) return ReturnToCell(dragged);
  // The view of the target may still be loading. Makes one now and sends the dragged item back, so
  // the player can repeat the drop. The pending load in `CreateItem_InGridDirectly` then finds
  // that the item has a view and returns its own.
  if (mapRoot && !drop.target->ItemGO) {
    CreateItem_WithData(drop.target);
    return ReturnToCell(dragged);
  }
  if (drop.target->ItemGO && !drop.target->ItemGO->Interactable()) return ReturnToCell(dragged);

  // An item in a bubble can be moved to another cell, but not merged or used, since the player hasn't paid
  // for it yet.
  const bool isUsed = !dragged->IsInBubble && (Merge(drop) || Split(drop) || Feed(drop) || Unlock(drop) ||
                                               Upgrade(drop) || Downgrade(drop));
  // `Swap` is also the only handler that an item in a bubble gets to. A handler that has refused a
  // drop prevents the swap: two alike items at the end of their chain stay where they are.
  const bool isDone = isUsed || Swap(drop);
  if (!isDone) ReturnToCell(dragged);
}

// A "Joker" merges with any target that passes the two checks, and the result comes from the
// target's definition. If there is no result, the item goes back and the drop still counts as
// settled.
bool MergeController::Merge(const Drop& drop) {
  const bool isJoker =
      drop.item->PrefabName == "Joker" && drop.target->Definition->CanUseTool && drop.target->CanMerge();
  if (!isJoker && !AreAlike(*drop.item, *drop.target)) return false;
  const std::string output = OutputOf(*drop.target);
  if (output.empty()) {
    ReturnToCell(drop.item);
    return true;
  }
  VibrateSystem::Haptic(HapticTypes::Selection);
  // Frees the origin before `MergeInto` runs, so that extra items can land there.
  Board()->ChangeItemData(drop.origin, nullptr, true);
  ++mergeNum;
  MergeInto(drop.target, output, drop.end, PlaceOf(drop.target));
  // Only the views are left to release. The origin has been cleared, and the new item has replaced
  // the target in the board data.
  ReleaseView(drop.item);
  ReleaseView(drop.target);
  EventManager::ExecuteEvent(EventActionConsts::MergeEvent_Merge, drop.item->PrefabName);
  return true;
}

// Produces the result of a merge from a single item. It doesn't take the merged items out of their
// cells or release their views, but it does overwrite what is on `end`. Returns false, with
// nothing changed, if the item has no result.
bool MergeController::MergeTwoItem(ItemRef itemData, Cell end, Vec3 endGridWorldPos) {
  const auto board = Board();
  if (!board || !itemData || !board->gridDataDict.Has(end)) return false;
  const std::string output = OutputOf(*itemData);
  if (output.empty()) return false;
  MergeInto(itemData, output, end, endGridWorldPos);
  return true;
}

// Needs a definition and a name that `OutputOf` has accepted. The result takes `end` first, so the
// extra items that follow have to look for other cells.
void MergeController::MergeInto(const ItemRef& itemData, const std::string& output, Cell end,
                                Vec3 endGridWorldPos) {
  const MergeItemDefinition& definition = *itemData->Definition;
  PlayMergeSound(*itemData);
  CreateItem_InGridDirectly(output, end, true);
  OpenNearBox(end);
  // Each entry is created `num` times. Once the board is full, the remaining ones are dropped
  // without a tip.
  for (const MergeRewardItem& extra : definition.fixedSpawnList)
    for (int32_t i = 0; i < extra.num; ++i) FlyNear(extra.name, end, endGridWorldPos);
  // `BubbleEqul` works as a chance in percent: 25 lets about one merge in four create a second
  // result, and 0 none. The second one comes in a bubble that lasts `DieTime` seconds. During a
  // tutorial there are no such items.
  if (!UI_TutorManager::IsTutoring() && definition.BubbleEqul > 0 &&
      Random::Real(0, 100) <= definition.BubbleEqul)
    FlyNear(definition.MergeOutputPrefab, end, endGridWorldPos, definition.DieTime);
  if (definition.MergeOutputPrefab == "ConA_4") UI_TutorManager::RunOnce("FirstObtainContainer");
  CheckNewOrderOnGetNewItem(definition.MergeOutputPrefab);
  TryKillMergeTween(itemData);
}

// If no cell is free, the item isn't created and the player isn't told.
void MergeController::FlyNear(const std::string& prefabName, Cell start, Vec3 fromWorldPos,
                              int32_t inbubbleSecond) {
  Cell cell;
  if (TryGetNearEmptyGrid(start, cell))
    CreateItem_FlyToGrid(prefabName, fromWorldPos, cell, inbubbleSecond, /*isLocked=*/false,
                         /*selected=*/false, /*deafaultJump=*/false);
}

// Looks up `lower` only to find out whether the split is possible before the board changes.
// `SplitItem` looks it up again for its own callers. If a condition fails, the drop passes on to
// the next handlers and may end as a swap.
bool MergeController::Split(const Drop& drop) {
  MergeItemDefinition::DefinitionRef lower;
  if (drop.item->PrefabName != "Splitter" || !drop.target->Definition->CanUseTool ||
      !drop.target->CanSplitBySplitter() || !drop.target->Definition->TryGetLowerLevelItemInChain(lower))
    return false;
  VibrateSystem::Haptic(HapticTypes::Selection);
  // Frees the cell of the splitter first, which leaves room for the second piece even on a board
  // that was full.
  Board()->ChangeItemData(drop.origin, nullptr, true);
  SplitItem(drop.target, drop.end, PlaceOf(drop.target));
  ReleaseView(drop.item);
  ReleaseView(drop.target);
  return true;
}

// Turns one item into two of the next lower kind: the first replaces it on `end`, and the second
// flies to a free cell nearby. The view of the old item is left to the caller.
void MergeController::SplitItem(const ItemRef& itemData, Cell end, Vec3 endGridWorldPos) {
  MergeItemDefinition::DefinitionRef lower;
  if (!itemData || !itemData->Definition || !itemData->Definition->TryGetLowerLevelItemInChain(lower)) return;
  PlayMergeSound(*itemData);
  if (CreateItem_InGridDirectly(lower->PrefabName, end, true))
    FlyNear(lower->PrefabName, end, endGridWorldPos);
}

bool MergeController::Feed(const Drop& drop) {
  if (!Wants(*drop.target, *drop.item)) return false;
  SetCurrentSelectData(nullptr);
  // Removes `item` and feeds it to `target` in the same frame. The board is saved at the end of the frame, so
  // a saved game never contains the dish twice or loses it.
  Board()->ChangeItemData(drop.origin, nullptr, false);
  Eat(drop.target, drop.item);
  // The cell was cleared with `false`, so the change is announced here, when the guest has already
  // eaten.
  Board()->TellCellsChanged();
  return true;
}

// The target stays on its cell and only loses its lock; just the dropped item is used up. Targets
// in a box or a bubble are left to the later handlers.
bool MergeController::Unlock(const Drop& drop) {
  if (drop.ItemCategory() != Category::clean || !drop.target->IsLocked || drop.target->IsInBox ||
      drop.target->IsInBubble)
    return false;
  drop.target->SetData_OpenPack();
  SetCurrentSelectData(nullptr);
  OpenNearBox(drop.end);
  TakeFromBoard(drop.item);
  return true;
}

// At the end of a chain, the tip is shown and the drop counts as settled, so the item returns
// instead of swapping with the target. A piggy bank isn't settled here and can still be swapped.
bool MergeController::Upgrade(const Drop& drop) {
  if (drop.ItemCategory() != Category::universal || drop.IsOnPiggyBank()) return false;
  MergeItemDefinition::DefinitionRef next;
  if (!drop.target->CanMerge() || !MergeItemChain::GetAfterChainItem(drop.target->Definition, next)) {
    ShowTip(HighestLevelTerm, PlaceOf(drop.end));
    ReturnToCell(drop.item);
    return true;
  }
  CreateItem_InGridDirectly(next->PrefabName, drop.end, true);
  OpenNearBox(drop.end);
  TakeFromBoard(drop.item);
  // The view of a locked target stays to show the lock opening, although its item has already been
  // replaced. Other targets lose their view at once.
  if (drop.target->IsLocked && drop.target->ItemGO)
    drop.target->ItemGO->ShowLockedOpenEffect(true);
  else
    ReleaseView(drop.target);
  return true;
}

// Gives two items of the previous kind for one target. If there is no previous kind, or it can't
// be merged, the tip is shown and nothing is used up.
bool MergeController::Downgrade(const Drop& drop) {
  if (drop.ItemCategory() != Category::splitUp || drop.IsOnPiggyBank() || !drop.target->IsFree())
    return false;
  MergeItemDefinition::DefinitionRef before;
  if (!MergeItemChain::GetBeforeChainItem(drop.target->Definition, before) || !before->CanMerge) {
    ShowTip(LowestLevelTerm, PlaceOf(drop.end));
    ReturnToCell(drop.item);
    return true;
  }
  CreateItem_InGridDirectly(before->PrefabName, drop.end, true);
  // Must come before `FlyNear`, so that the cell of the used item is available for the second
  // piece.
  TakeFromBoard(drop.item);
  FlyNear(before->PrefabName, drop.end, PlaceOf(drop.target));
  ReleaseView(drop.target);
  return true;
}

// Prefers to push the target aside over sending it to the origin. For a drop from (2, 5) on (4, 5)
// with (3, 5) free, the target moves to (3, 5). If no cell beside (4, 5) is free, it goes to (2,
// 5).
bool MergeController::Swap(const Drop& drop) {
  if (drop.target->IsInBox || drop.target->IsLocked) return false;
  const auto board = Board();
  board->ChangeItemData(drop.origin, nullptr, false);
  // The dropped item must be on `end` before the search below. The search tries `end` first and
  // would otherwise return it for the target as well.
  board->ChangeItemData(drop.end, drop.item, false);
  Cell free;
  board->ChangeItemData(TryGetEmptyGridAround(drop.end, free, true) ? free : drop.origin, drop.target, true);
  ReturnToCell(drop.item);
  ReturnToCell(drop.target, false);
  return true;
}

// Opens boxes on the four sides, not on the diagonals. Sides beyond the edge need no check,
// because `ItemAt` returns null for them. A box stays closed while the player's level is below its
// `OpenBoxLimit`.
void MergeController::OpenNearBox(Cell cell) {
  bool isFirst = true;
  for (const Cell side : {Cell{cell.x + 1, cell.y}, Cell{cell.x - 1, cell.y}, Cell{cell.x, cell.y + 1},
                          Cell{cell.x, cell.y - 1}}) {
    const ItemRef item = ItemAt(side);
    if (!item || !item->IsInBox || PlayerData::Level() < item->OpenBoxLimit) continue;
    item->SetData_OpenBox(false);
    // However many boxes open, the sound is played once.
    if (std::exchange(isFirst, false)) AudioManager::PlayEffect(&AudioClipSO::Break_Box);
  }
}

// Places the item on an empty cell, merges it or swaps it with the target. Each false result
// leaves both the bag and the board as they were.
bool MergeController::TryMergeItemFromStore(ItemRef stored, Cell end) {
  const auto board = Board();
  if (!board || !stored || !stored->Definition || !board->gridDataDict.Has(end)) return false;
  const auto slot = std::ranges::find(board->storePackList, stored);
  if (slot == board->storePackList.end()) return false;
  const ItemRef target = ItemAt(end);
  if (!target) {
    RemoveItemFromStore(stored);
    return CreateItem_ByClickStoreItem(stored, PlaceOf(end), end, false);
  }
  // Alike items without a result count as not mergeable and go on to the swap, unlike in a drop
  // from the board.
  const std::string output = AreAlike(*stored, *target) ? OutputOf(*stored) : "";
  if (!output.empty()) {
    RemoveItemFromStore(stored);
    MergeInto(stored, output, end, PlaceOf(end));
    ReleaseView(target);
    EventManager::ExecuteEvent(EventActionConsts::MergeEvent_Merge, target->PrefabName);
    RefreshMergeAboveEffectClear();
    return true;
  }
  // A locked `target`, or one in a bubble, can't go into the bag. Orders accept all items from the bag, so
  // the player could hand it in without paying for it.
  if (!target->IsFree()) return false;
  // Swaps the two items: `target` takes the slot of `stored` in the bag, so this works even if the bag is
  // full.
  *slot = target;
  CreateItem_ByClickStoreItem(stored, PlaceOf(end), end, false);
  ReleaseView(target);
  // The slot was written directly and not through a method of the board data, so the change of the
  // bag is announced here.
  MergeLevelManager::Instance().BagsChanged.Raise();
  return true;
}

// Previews a drop while the item is still dragged, and changes no items. The effect marks a merge
// or a feeding, not a mere swap.
void MergeController::MoveAboveMergeItem(Ref<MergeItem> draggingItem) {
  if (!draggingItem || !draggingItem->ItemData || !draggingItem->ItemData->CanMerge()) return;
  const ItemRef item = draggingItem->ItemData;
  Cell cell;
  ConvertLocalPositionToGrid(draggingItem->GetNode().Position(), cell);
  const ItemRef target = ItemAt(cell);
  if (!target) return RefreshMergeAboveEffectClear();
  // Over its own cell, the item would match itself, so the first test excludes that.
  const bool fits = (target != item && AreAlike(*item, *target)) || Wants(*target, *item);
  if (uiMergeBase) uiMergeBase->RefreshMergeAboveEffect(fits, PlaceOf(target));
}

// The preview for an item from the bag. Feeding isn't considered, since `TryMergeItemFromStore`
// doesn't feed. Over a box, the effect is cleared.
void MergeController::MoveAboveMergeItem(const ItemRef& stored, Cell end) {
  if (!stored) return;
  const ItemRef target = ItemAt(end);
  if (!target || target->IsInBox) return RefreshMergeAboveEffectClear();
  const bool isAlike = target->PrefabName == stored->PrefabName && target->CanMerge();
  if (uiMergeBase) uiMergeBase->RefreshMergeAboveEffect(isAlike, PlaceOf(target));
}

void MergeController::RefreshMergeAboveEffectClear() {
  if (uiMergeBase) uiMergeBase->RefreshMergeAboveEffect(false, Vec3(0));
}

}  // namespace tansy
