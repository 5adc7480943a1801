/*
 * Builds the three pages of the bag panel and keeps them in step with the bags. OnShowUI first
 * trims the storage bag, then creates its cells and subscribes to changes; OnHideUI unsubscribes
 * and destroys those cells. While the panel is open, a change only sets areBagsOld_, and
 * OnLateFrame does the update, so several changes in one frame cost one refresh. Slot backgrounds
 * and the cells of the other two pages are kept and reused. Moving an item to the board goes
 * through TrySetItemToMap, which finds the item's bag and a free cell before it changes anything.
 */
#include "game/board/bags/UIPanel_Store.h"

#include <algorithm>
#include <utility>

#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "game/board/AroundBoard.h"
#include "game/board/bags/ItemBg_Storage.h"
#include "game/board/bags/Item_SpecialStorage.h"
#include "game/board/bags/Item_Storage.h"
#include "game/board/bags/StorageDefinition.h"
#include "game/board/bags/StoreManager.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/time/MyTimer.h"
#include "game/widgets/cells/ShowTag.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

COMPONENT(UIPanel_Store)
DERIVED_MEMBERS_OF(UIPanel_Store, UIPanelBase, trans_ShowArea, toggle_p1, toggle_p2, toggle_p3, trans_p1,
                   scrollRect_normal, BPRewardBg, bpItemGrids, ItemBgGrid, ItemGrid, bpGridActiveRoot,
                   t_LeftTime, btn_BpLockRoot, btn_Close, trans_p2, trans_container, trans_p3, trans_tools)

namespace {

// Final scale of a slot's background. The entrance animation must end at the same value that
// AddBackground and InitGridBg set directly.
constexpr float SlotScale = 0.9f;

// One reached level is enough: with entries for levels 8 and 12, the page opens at level 8. An
// empty table keeps it closed.
bool IsContainerPageOpen() {
  const auto& levels = *MergeLevelDefinition::LevelStoreItemDict;
  return std::ranges::any_of(levels, [](const auto& entry) { return PlayerData::Level() >= entry.first; });
}

}  // namespace

void UIPanel_Store::OnInitUI() {
  UIPanelBase::OnInitUI();
  uiType = UIType::Popup;
  // Creates the existing slots without animation, so that OnShowUI only animates slots added since
  // then.
  InitGridBg(Entrance::Still);
  int32_t page = 0;
  // Each handler captures its own copy of the incremented counter, which gives the tabs pages 1, 2
  // and 3. The tab that is switched off also reports a change, and the handler ignores it.
  for (const Ref<Toggle>& tab : {toggle_p1, toggle_p2, toggle_p3})
    tab->Changed.Add(this, [this, page = ++page](bool isOn) {
      if (isOn) ShowPage(page);
    });
  btn_BpLockRoot->Clicked.Add(this, [] { Around->sellGoldPass(); });
  HideBy(btn_Close);
}

Routine UIPanel_Store::OnShowUI() {
  // Must come before InitItem, which would otherwise create cells for items that are about to go
  // to the reward box.
  StoreManager::Instance().CheckBagItemOutOfGrid();
  InitGridBg(Entrance::PopIn);
  InitItem();
  MergeLevelManager::Instance().BagsChanged.Add(this, &UIPanel_Store::OnBagsChanged);
  passEnd_ = Around->isPassOpen() ? Around->passEnd() : DateTime::Max;
  // Fills in the time at once instead of waiting for the first tick of the timer.
  RefreshLeftTime();
  TimerSystem::Instance()->OnUpdatePerSecond.Add(this, &UIPanel_Store::RefreshLeftTime);

  std::vector<Place> containers, tools;
  for (const auto& [level, name] : *MergeLevelDefinition::LevelStoreItemDict)
    containers.push_back({name, level});
  for (const auto& tool : MergeItemDefinition::GetCanShowListInToolBag()) tools.push_back({tool->PrefabName});
  FillPlaces(containerItemList, trans_container, containers, false);
  FillPlaces(toolsItemList, trans_tools, tools, true);

  toggle_p1->SetOn(true);
  // Called directly as well, so that the first page appears even if the tab was already on and
  // SetOn changes nothing.
  ShowPage(1);
  toggle_p2->Object().SetActive(IsContainerPageOpen());
  toggle_p3->Object().SetActive(!tools.empty());
  // Hides the tabs if only the storage page is available.
  toggle_p1->Object().Parent()->SetActive(IsContainerPageOpen() || !tools.empty());
  co_await UIPanelBase::OnShowUI();
}

Routine UIPanel_Store::OnHideUI() {
  // Waits for the base class to finish hiding the panel before the cells are destroyed, so that
  // they don't vanish early.
  co_await UIPanelBase::OnHideUI();
  TimerSystem::Instance()->OnUpdatePerSecond.Remove(this, &UIPanel_Store::RefreshLeftTime);
  MergeLevelManager::Instance().BagsChanged.Remove(this, &UIPanel_Store::OnBagsChanged);
  // InitItem only appends, so the list has to be empty before the next opening. The exchange
  // empties it before the first cell is destroyed.
  for (const Ref<Item_Storage>& cell : std::exchange(storeItemList, {}))
    if (cell) cell->Object().Destroy();
}

void UIPanel_Store::ShowPage(int32_t page) {
  curPage = page;
  int32_t place = 0;
  for (const Ref<Node>& root : {trans_p1, Ref<Node>(trans_p2), Ref<Node>(trans_p3)})
    root->Object().SetActive(++place == page);
  // These cells are refreshed when their page opens, in addition to the refresh in OnLateFrame
  // after a change to the bags.
  if (page == 2)
    for (const Ref<Item_SpecialStorage>& cell : containerItemList) cell->Refresh();
  if (page == 3)
    for (const Ref<Item_SpecialStorage>& cell : toolsItemList) cell->Refresh();
  // Shows the slots of the gold pass to players above a certain level while the pass is on sale. Players who
  // have the gold pass always see them, since the slots may contain items.
  constexpr int32_t LevelBeforePass = 5;
  // The comparison is strict, so the slots appear from level 6.
  const bool isPassKnown = Around->isPassOpen() && PlayerData::Level() > LevelBeforePass;
  BPRewardBg->Object().SetActive(page == 1 && (Around->hasGoldPass() || isPassKnown));
}

// --- The slots ------------------------------------------------------------------------------------

Ref<ItemBg_Storage> UIPanel_Store::AddBackground() {
  const Ref<SceneObject> object = AssetSystem::Instance().Instantiate(
      Consts::UI_StoreItemBG, ItemBgGrid->GetNode(), Vec3(0), Vec3(0), Vec3(SlotScale));
  const Ref<ItemBg_Storage> background = object->Get<ItemBg_Storage>();
  background->SetParent(this);
  return background;
}

// Brings the backgrounds, the buy cell, the panel's height and the gold pass section up to date
// with the current slot count. It can be called repeatedly, since it creates only the backgrounds
// that are missing.
void UIPanel_Store::InitGridBg(Entrance entrance) {
  for (const Ref<ItemBg_Storage>& background : gridBgList) {
    // Completes backgrounds that an earlier entrance animation may have left hidden or small.
    background->GetNode().SetLocalScale(SlotScale);
    background->Object().SetActive(true);
  }
  const int32_t slots = StoreManager::Instance().commonGridCount;
  std::vector<Ref<SceneObject>> coming;
  while (static_cast<int32_t>(gridBgList.size()) < slots) {
    const Ref<ItemBg_Storage> background = AddBackground();
    background->RefreshGridBg(false);
    if (entrance == Entrance::PopIn) {
      // Inserts the new slot directly after the existing ones and thus before the buy cell. With
      // seven backgrounds in the list, the eighth gets index 7. This has to happen before
      // push_back, which changes the size.
      background->GetNode().SetIndex(gridBgList.size());
      background->GetNode().SetLocalScale(0);
      background->Object().SetActive(false);
      coming.push_back(&background->Object());
    }
    gridBgList.push_back(background);
  }
  if (!coming.empty()) Start(PopIn(coming));

  const bool canBuy = slots < StorageDefinition::MostGrids();
  // The buy cell is created when first needed. Once the last slot is bought it is only hidden, and
  // RefreshBuyGrid is skipped.
  if (canBuy && !buyGrid) buyGrid = AddBackground();
  if (buyGrid) buyGrid->Object().SetActive(canBuy);
  if (canBuy) buyGrid->RefreshBuyGrid();
  ItemGrid->SetLast();
  RefreshAreaHeightByStore();

  const bool isGold = Around->hasGoldPass();
  bpGridActiveRoot->SetActive(isGold);
  btn_BpLockRoot->Object().SetActive(!isGold);
}

// Takes the list by value, because the routine continues after the caller's local list is gone.
// The backgrounds appear one after another, so three new slots take 0.45 seconds.
Routine UIPanel_Store::PopIn(std::vector<Ref<SceneObject>> backgrounds) {
  constexpr float Duration = 0.15f;
  co_await NextFrame();
  for (const Ref<SceneObject>& background : backgrounds) {
    // The object may have been destroyed while the routine was waiting.
    if (!background) continue;
    background->SetActive(true);
    Tween::Scale(background->GetNode(), SlotScale, Duration).Ease(Ease::Linear);
    co_await Seconds(Duration);
  }
}

void UIPanel_Store::RefreshAreaHeightByStore() {
  int32_t last = StoreManager::Instance().commonGridCount;
  // Computes the index of the last visible cell, counted from 0. With 7 slots the buy cell has
  // index 7 and is in row 1. With all 30 slots there is no buy cell, so the last index is 29 in
  // row 5; without this step, an empty row 6 would be added.
  if (last >= StorageDefinition::MostGrids()) --last;
  const auto row = static_cast<float>(last / num);
  const Vec4 padding = ItemBgGrid->Padding();
  const float height = padding.w + AreaBaseHeight + padding.y + ItemBgGrid->CellSize().y * (row + 1) +
                       ItemBgGrid->Spacing().y * (row - 1);
  // Scrolling is enabled exactly when the content reaches the maximum height, at which the pages
  // below stop growing.
  scrollRect_normal->SetScrolls(Axis::Vertical, height >= AreaMaxHeight);
  // All pages have the same height, so that the tabs stay in place.
  for (const Ref<Rect>& page : {trans_ShowArea, trans_p2, trans_p3})
    page->SetSize(Axis::Vertical, std::min(height, AreaMaxHeight));
}

// The count must grow first, because InitGridBg compares it with the number of backgrounds. At the
// limit the count stays the same, and no slot is added.
void UIPanel_Store::UnlockNewGrid() {
  StoreManager::Instance().UnlockStoreGrid();
  InitGridBg(Entrance::PopIn);
}

// --- The items in the slots -----------------------------------------------------------------------

void UIPanel_Store::InitItem() {
  const std::shared_ptr<MergeMapData> board = MergeLevelManager::Instance().CurrentMapData;
  if (!board) return;
  // With the gold pass, the first items go into its slots and the rest into the common ones. If
  // there are five pass slots, item 5 is the first in ItemGrid.
  const size_t passSlots = Around->hasGoldPass() ? bpItemGrids.size() : 0;
  for (size_t i = 0; i < board->storePackList.size(); ++i) {
    const std::shared_ptr<MergeItemData>& item = board->storePackList[i];
    const Ref<SceneObject> object =
        AssetSystem::Instance().Instantiate(Consts::Item_Storage, i < passSlots ? bpItemGrids[i] : ItemGrid);
    if (!object) continue;
    // The picture doesn't catch taps, so that they reach the cell.
    if (const auto picture = AssetSystem::Instance().Instantiate(item->PrefabName, object->GetNode())) {
      picture->GetNode().SetFirst();
      if (const Ref<Image> image = picture->Get<Image>()) image->SetCatchesTaps(false);
    }
    const Ref<Item_Storage> cell = object->Get<Item_Storage>();
    cell->RefreshItem(this, item, cell);
    // Uses the position in the bag, not in storeItemList, which differs if a cell couldn't be
    // created.
    cell->SetIndex(static_cast<int>(i));
    storeItemList.push_back(cell);
  }
  InitItemPos();
}

void UIPanel_Store::OnLateFrame() {
  const std::shared_ptr<MergeMapData> board = MergeLevelManager::Instance().CurrentMapData;
  // Clears the flag before the work starts, so a change reported during the update is handled in a
  // later call.
  if (!std::exchange(areBagsOld_, false) || !board) return;
  for (const auto* const cells : {&containerItemList, &toolsItemList})
    for (const Ref<Item_SpecialStorage>& cell : *cells) cell->Refresh();
  // Has to be read before InitGridBg, which sets this object to the new state. A change of the
  // pass forces a rebuild even if the items are the same, since they move between the two groups
  // of slots.
  const bool areGoldSlotsOld = bpGridActiveRoot->ActiveSelf() != Around->hasGoldPass();
  if (areGoldSlotsOld) InitGridBg(Entrance::Still);
  // The items that the page shows. Leaves out those whose cells are shrinking because the player has just
  // moved them to the board.
  MergeMapData::ItemList shown;
  for (const Ref<Item_Storage>& cell : storeItemList)
    if (cell->canClick) shown.push_back(cell->itemData);
  // Compares the item pointers and their order. After a tap, the item is missing from both lists,
  // so they still match and no cell is rebuilt.
  if (!areGoldSlotsOld && shown == board->storePackList) return;
  std::erase_if(storeItemList, [](const Ref<Item_Storage>& cell) {
    if (!cell->canClick) return false;
    cell->Object().Destroy();
    return true;
  });
  InitItem();
}

void UIPanel_Store::InitItemPos() {
  int32_t place = 0;
  for (const Ref<Item_Storage>& cell : storeItemList) {
    // Cells in the gold pass slots have their own parents and don't take up a place in this grid.
    if (cell->GetNode().Parent() != ItemGrid) continue;
    // For place 7, the column is 2 and the row is 1, which gives x = -345 + 360 = 15 and y = -96 -
    // 180 = -276.
    cell->GetNode().SetLocalPosition(Vec3(static_cast<float>(startX + GridWidth * (place % num)),
                                          static_cast<float>(startY - GridHeight * (place / num)), 0));
    ++place;
  }
}

void UIPanel_Store::FillPlaces(std::vector<Ref<Item_SpecialStorage>>& cells, const Ref<Node>& parent,
                               const std::vector<Place>& places, bool areTools) {
  // Reuses cells from earlier openings. With three cells and two places, two cells get new data
  // and the third is hidden.
  for (size_t i = 0; i < places.size(); ++i) {
    if (i == cells.size())
      cells.push_back(AssetSystem::Instance()
                          .Instantiate(Consts::UI_SpicalStoreItem, parent)
                          ->Get<Item_SpecialStorage>());
    cells[i]->Object().SetActive(true);
    cells[i]->SetData(this, places[i].templateName, places[i].unlockLevel, areTools);
  }
  for (size_t i = places.size(); i < cells.size(); ++i) cells[i]->Object().SetActive(false);
}

bool UIPanel_Store::TrySetItemToMap(const std::shared_ptr<MergeItemData>& item) {
  const Ref<MergeController> rules = *MergeController::CurrentController;
  const std::shared_ptr<MergeMapData> board = MergeLevelManager::Instance().CurrentMapData;
  if (!item || !rules || !board) return false;
  // Finds the bag that contains the item, since each bag has its own function for moving an item to the
  // board.
  const auto isIn = [&item](const MergeMapData::ItemList& bag) {
    return std::ranges::find(bag, item) != bag.end();
  };
  // Stays null if no bag holds the item any more, for instance on a second tap after it has moved.
  const auto leave = isIn(board->storePackList)       ? &MergeController::StorePackUIReturnMap
                     : isIn(board->containerPackList) ? &MergeController::ContainerPackUIReturnMap
                     : isIn(board->toolsPackList)     ? &MergeController::ToolsPackUIReturnMap
                                                      : nullptr;
  Osprey::IntVector2 cell;
  // Both checks come before the move, so a full board leaves the bag unchanged.
  if (!leave || !rules->TryGetNearEmptyGrid({1, 1}, cell, ItemGrid->Position())) return false;
  ((*rules).*leave)(cell, item);
  AudioManager::PlayEffect(&AudioClipSO::Produce);
  return true;
}

bool UIPanel_Store::TrySetSpecialItemToMap(const std::string& templateName) {
  const std::shared_ptr<MergeMapData> board = MergeLevelManager::Instance().CurrentMapData;
  if (!board) return false;
  // Searches the container bag first, and only the first match is tried. The pointer is copied for
  // the call because the loop variable refers to an element of the very list that the move
  // changes.
  for (const MergeMapData::ItemList* const bag : {&board->containerPackList, &board->toolsPackList})
    for (const auto& item : *bag)
      if (item->PrefabName == templateName) return TrySetItemToMap(std::shared_ptr<MergeItemData>(item));
  return false;
}

// --- The time until the battle pass ends ----------------------------------------------------------

void UIPanel_Store::RefreshLeftTime() {
  // Without a running pass there is no end to count down to, so the text is empty and the panel
  // stays open.
  if (passEnd_ == DateTime::Max) return ShowTag(t_LeftTime, "");
  const TimeSpan left = passEnd_ - TimerSystem::ServerUtcNow();
  if (left.TotalSeconds() <= 0) return UISystem::Instance().HideUI(this);
  ShowTag(t_LeftTime, MyTimer::ReturnTextUntilSecond_MaxShowTwo(left));
}

}  // namespace tansy
