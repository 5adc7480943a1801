/*
 * Opens a board on the screen, keeps it running from frame to frame and takes it down again.
 * `SetMergeSystem` comes first, then `InitMapInfo` builds the cells, subscribes to changes,
 * applies the time away and creates the item views. While the board is open, `OnFrame` drives
 * hints, the one-second tick and the reports, and `OnLateFrame` redraws marks that became
 * outdated. The state of buffs is worked out anew from the items on the board, both on opening and
 * whenever a buff arrives or its timer fires. `CleanMap` undoes the opening, and `ShowAnew`
 * repeats it.
 */
#include "game/board/rules/MergeController.h"

#include <algorithm>
#include <cmath>

#include "base/Log.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/Node.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "game/board/AroundBoard.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/UIMergeBase.h"
#include "game/board/view/BubbleItem.h"
#include "game/board/view/MergeGrid.h"
#include "game/board/view/MergeItem.h"
#include "game/orders/customers/TaskOrderFixedDefinition.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/EventActionConsts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "game/shell/tools/ExtensionTool.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

COMPONENT(MergeController)
MEMBERS_OF(MergeController, gridXCount, gridYCount, gridWidth, gridprefabList, dragPanelTran, mapRoot,
           gridRoot, bubbleRoot, storeTrans, rewardBoxTrans, selectBox)

using Category = MergeItemCategoryType;
using Osprey::Timer::TimerSystem;

// Sets both global references to this component. `CleanMap` clears them again, but only if this
// controller is still the current one.
void MergeController::SetMergeSystem(Ref<UIMergeBase> screen) {
  *CurrentController = this;
  *Current = this;
  uiMergeBase = screen;
}

void MergeController::InitMapInfo() {
  currentSelectItemData = nullptr;
  hasItemDragging = false;
  const auto board = Board();
  if (!board) return;
  if (gridprefabList.empty() || !gridRoot || !mapRoot) return Log::Error("Map Resouces Error!");
  BuildCells();
  // Removing each handler before adding it keeps repeated calls, such as those through `ShowAnew`,
  // from subscribing twice.
  board->MarksChanged.Remove(this, &MergeController::OnMarksChanged);
  board->MarksChanged.Add(this, &MergeController::OnMarksChanged);
  MergeLevelManager::Instance().BagsChanged.Remove(this, &MergeController::OnBagDataChange);
  MergeLevelManager::Instance().BagsChanged.Add(this, &MergeController::OnBagDataChange);
  // Has to come before `ApplyTimeAway`. An expired bubble can leave an item with a new view on the
  // board, and this cleanup could destroy that view.
  if (mapRoot->ChildCount() > 0) {
    Log::Error("数据异常，有物体没有被删除！ (old item views were left on the board; they are removed now)");
    mapRoot->DestroyChildren();
  }
  ApplyTimeAway();
  // Creates views for the items that don't have one yet. An item that has just come out of a bubble already
  // has one.
  for (const ItemRef& item : ItemsOnBoard())
    if (!item->ItemGO) CreateItem_WithData(item);
  RefreshMergeItemByChangeItem();
}

void MergeController::BuildCells() {
  // Creates the views of all cells first, and gives them their data afterwards. New views are copied from
  // existing ones. If a view already had data, its copies would show its marks, too.
  std::vector<Ref<MergeGrid>> views;
  for (int n = 0; n < gridXCount * gridYCount; ++n) {
    const std::string name = "Floor_" + std::to_string(n + 1);
    const Ref<Node> there = gridRoot->FindChild(name);
    Ref<MergeGrid> view = there ? there->Get<MergeGrid>() : Ref<MergeGrid>();
    if (!view) {
      // With two templates and seven columns, the templates alternate like a chessboard: the first
      // row starts with template 0, and the second row (n = 7) with template 1.
      const Ref<MergeGrid>& model = gridprefabList[static_cast<size_t>(n) % gridprefabList.size()];
      const Ref<SceneObject> copy = model->Object().Clone(*gridRoot);
      copy->SetName(name);
      view = copy->Get<MergeGrid>();
    }
    // An earlier call may have hidden this cell because the board shown then didn't have it.
    view->Object().SetActive(true);
    views.push_back(view);
  }
  const auto board = Board();
  std::vector<Ref<SceneObject>> spare;
  for (int n = 0; const Ref<MergeGrid>& view : views) {
    // Cells are numbered from 1, row by row. With seven columns, n = 9 gives column 9 % 7 + 1 = 3
    // and row 9 / 7 + 1 = 2. The order of `views` therefore has to match the names `Floor_1`,
    // `Floor_2` and so on.
    const Cell place{n % gridXCount + 1, n / gridXCount + 1};
    ++n;
    if (MergeGridData* const cell = board->gridDataDict.Find(place)) {
      cell->GridGO = view;
      view->SetGridData(*cell);
    } else {
      spare.push_back(&view->Object());
    }
  }
  // Arranges all cells now and then switches the layout group off. The cells that this board doesn't have are
  // hidden below, and an active layout group would close the gaps.
  if (const Ref<LayoutGroup> layout = gridRoot->Get<LayoutGroup>(); layout && layout->Enabled()) {
    ExtensionTool::ForceRebuildLayoutImmediate(layout);
    layout->SetEnabled(false);
  }
  for (const Ref<SceneObject>& cell : spare) cell->SetActive(false);
}

// Without an open board the list is empty, so loops over it do nothing and callers need no check
// of their own.
std::vector<MergeController::ItemRef> MergeController::ItemsOnBoard() {
  std::vector<ItemRef> items;
  if (const auto board = Board())
    for (const auto& [cell, item] : board->itemDataDict) items.push_back(item);
  return items;
}

void MergeController::ApplyTimeAway() {
  const auto board = Board();
  if (!board) return;
  for (const ItemRef& item : ItemsOnBoard())
    if (item->dieEndTime < TimerSystem::ServerUtcNow()) board->ChangeItemData(item->GridPos, nullptr, false);
  // Iterates over a copy, because the loop removes bubbles from the board's own list.
  const std::vector<ItemRef> bubbles = board->bubbleDataList;
  for (const ItemRef& bubble : bubbles)
    if (CreateBubbleItemByLocalData(bubble)) board->RemoveDataFromBubbleList(bubble);
  AddEvent_CreateItem();
  CheckHasNoCDBuff();
  CheckHasExtraOrderRewardBuff();
}

void MergeController::CleanMap() {
  StopTween_BoxSelected();
  currentSelectItemData = nullptr;
  hasItemDragging = false;
  // These members share ownership of item data and would keep it alive after the board has closed.
  itemList.clear();
  HintItemData = nullptr;
  if (const auto board = Board()) {
    for (const ItemRef& item : ItemsOnBoard()) ReleaseView(item, true);
    for (const ItemRef& item : board->storePackList) ReleaseView(item);
    board->MarksChanged.Remove(this, &MergeController::OnMarksChanged);
  }
  MergeLevelManager::Instance().BagsChanged.Remove(this, &MergeController::OnBagDataChange);
  // Destroys the views that are still drawn above the board, such as those of removed items whose last
  // animation is playing.
  if (dragPanelTran) dragPanelTran->DestroyChildren();
  if (bubbleRoot)
    for (const Ref<Node>& child : bubbleRoot->Children())
      if (const auto bubble = child->Get<BubbleItem>()) AssetSystem::Instance().UnspawnBubbleItem(bubble);
  // If another controller has already taken over, the global references belong to it and must
  // stay.
  if (*CurrentController != this) return;
  *CurrentController = nullptr;
  *Current = nullptr;
}

// `CleanMap` keeps `uiMergeBase`, so the same screen can be used again. The last call looks
// redundant after `InitMapInfo`, but it also makes the screen refresh its information about the
// selected item.
void MergeController::ShowAnew() {
  SetMergeSystem(uiMergeBase);
  InitMapInfo();
  SetCurrentSelectData(nullptr);
}

// Raises `leaves` before the screen is hidden, and `hasLeft` only in the callback passed to
// `HideUI`. If the board isn't active, neither event is raised.
void MergeController::HideMergeUI() {
  if (!uiMergeBase || !Object().ActiveInScene()) return;
  Around->leaves.Raise();
  UISystem::Instance().HideUI(uiMergeBase, nullptr, [] { Around->hasLeft.Raise(); });
}

bool MergeController::isCanOpenBox() {
  return std::ranges::none_of(ItemsOnBoard(), [](const ItemRef& item) {
    return item->Definition && item->Definition->CategoryType == Category::finiteContainer &&
           item->IsInOpenDelay();
  });
}

bool MergeController::RefreshOpenBoxLimitGrid() {
  const int32_t level = PlayerData::Level();
  bool hasOpened = false;
  for (const ItemRef& item : ItemsOnBoard()) {
    // A limit of 0 or less means that the box doesn't depend on the level, so it is left alone
    // here. At level 5, a box with limit 5 opens and one with limit 6 stays closed.
    if (!item->IsInBox || item->OpenBoxLimit <= 0 || level < item->OpenBoxLimit) continue;
    item->SetData_OpenBox(true);
    // Plays the sound once, however many boxes open together.
    if (!std::exchange(hasOpened, true)) AudioManager::PlayEffect(&AudioClipSO::Break_Box);
  }
  return hasOpened;
}

// `ApplyTimeAway` calls this on every opening. The flag keeps the handler from being registered
// more than once.
void MergeController::AddEvent_CreateItem() {
  if (!std::exchange(hasAddEvent_CreateItem, true))
    Osprey::EventManager::EventManager::RegisterEvent(EventActionConsts::MergeEvent_CreateItem, this,
                                                      &MergeController::OnItemCame);
}

void MergeController::OnItemCame(const ItemRef& item) {
  if (!item->Definition) return;
  if (item->Definition->CategoryType == Category::giftbuff) CheckHasExtraOrderRewardBuff();
  if (item->Definition->CategoryType == Category::nocdbuff) CheckHasNoCDBuff();
}

MergeController::ItemRef MergeController::FindBuff(Category category) {
  // The list needs a name, because the iterator found below points into it. The returned pointer
  // is a copy and stays valid after the list is gone.
  const std::vector<ItemRef> items = ItemsOnBoard();
  const auto buff = std::ranges::find_if(items, [category](const ItemRef& item) {
    return item->Definition && item->Definition->CategoryType == category &&
           item->dieEndTime > TimerSystem::ServerUtcNow();
  });
  return buff == items.end() ? nullptr : *buff;
}

std::optional<DateTime> MergeController::EndOfBuff(Category category, void (MergeController::*check)()) {
  const ItemRef buff = FindBuff(category);
  if (!buff) return {};
  // `DateTime::Max` stands for a buff without an end, which needs no timer. In other cases `check`
  // runs at the end time and searches again. `FindBuff` no longer accepts the old buff then, so
  // the effect either ends or continues with another buff and a new timer.
  if (buff->dieEndTime != DateTime::Max)
    TimerSystem::Instance()->AddTimer(buff->dieEndTime, [self = Ref<MergeController>(this), check] {
      // The controller may be gone by the time the timer fires.
      if (self) ((*self).*check)();
    });
  return buff->dieEndTime;
}

void MergeController::CheckHasNoCDBuff() {
  IsInNoCDTime = EndOfBuff(Category::nocdbuff, &MergeController::CheckHasNoCDBuff).has_value();
  if (!IsInNoCDTime) return;
  for (const ItemRef& item : ItemsOnBoard())
    if (item->Definition && item->Definition->CategoryType == Category::container) item->ClearCD();
}

// Without a buff, `giftbuffDieTime` keeps its old value, so it only means something while
// `hasExtraRewardBuff` is true.
void MergeController::CheckHasExtraOrderRewardBuff() {
  const auto end = EndOfBuff(Category::giftbuff, &MergeController::CheckHasExtraOrderRewardBuff);
  hasExtraRewardBuff = end.has_value();
  if (end) giftbuffDieTime = *end;
}

void MergeController::OnFrame() {
  constexpr float secondsUntilHint = 5, secondsBetweenReports = 600;
  // Dragging holds the countdown at 0, so a hint comes at the earliest five seconds after the drag
  // ends.
  countDownTime = hasItemDragging ? 0 : countDownTime + Clock::Dt();
  if (countDownTime >= secondsUntilHint) {
    countDownTime = 0;
    HintMerge();
  }
  // After a long frame, ticks only once, even if several seconds have passed. One tick is enough, since it
  // compares times and so finds everything that has ended.
  secondsSinceTick_ += Clock::Dt();
  if (secondsSinceTick_ >= 1) {
    // Keeps the fraction, so that ticks don't drift: 0.7 s plus a frame of 0.5 s gives one tick
    // and leaves 0.2 s.
    secondsSinceTick_ = std::fmod(secondsSinceTick_, 1.0f);
    Tick();
  }
  commitCountDownTime -= Clock::Dt();
  if (commitCountDownTime >= 0) return;
  // Adds the interval instead of setting it, so a late report doesn't shift the following ones:
  // from -0.3 the countdown goes to 599.7.
  commitCountDownTime += secondsBetweenReports;
  TryCommitMergeCount();
  TryCommitProduceCount();
}

void MergeController::OnLateFrame() {
  const auto board = Board();
  // The flag is cleared even if no board is open, because the exchange is evaluated first. However
  // many changes a frame brings, the cells are refreshed once.
  if (!std::exchange(hasOldMarks_, false) || !board) return;
  for (const auto& [place, cell] : board->gridDataDict)
    if (cell.GridGO) cell.GridGO->RefreshTaskCheckIcon(place == *MergeItem::CurDraggingPos);
}

void MergeController::RefreshMergeItemByCompleteTask() {
  for (const ItemRef& item : ItemsOnBoard())
    if (item->ItemGO) item->ItemGO->RefreshTaskCheckIcon();
  RefreshBottomStore();
}

void MergeController::RefreshMergeItemByChangeItem() {
  if (!mapRoot) return;
  std::vector<Ref<MergeItem>> views;
  // Views without data or a definition are left out, since the sorting reads both.
  for (const Ref<Node>& child : mapRoot->Children())
    if (const auto view = child->Get<MergeItem>(); view && view->ItemData && view->ItemData->Definition)
      views.push_back(view);
  const auto order = [](const Ref<MergeItem>& view) {
    return std::pair(view->ItemData->Definition->Hierarchy, view->GetItemSiblingIndexByPos());
  };
  std::ranges::stable_sort(views, {}, order);
  // Each view moves to the end in turn, so the last one in sorted order ends up on top. Of two
  // views with `Hierarchy` 1 and 2, the one with 2 is moved later and covers the other.
  for (const Ref<MergeItem>& view : views) view->GetNode().SetLast();
}

// Only items on the awaited list can lead to new orders here. The orders are refreshed before the
// screen, so that the screen shows the new ones.
void MergeController::CheckNewOrderOnGetNewItem(const std::string& newItemName) {
  const auto& awaited = *TaskOrderFixedDefinition::addOrderByNewItemList;
  if (std::ranges::find(awaited, newItemName) == awaited.end()) return;
  TaskOrderSystem::Instance().RefreshOrder();
  RefreshMergeTasks();
}

void MergeController::FixSellItem() {
  if (uiMergeBase) uiMergeBase->FixSellItem();
}
void MergeController::RefreshRewardBox() {
  if (uiMergeBase) uiMergeBase->RefreshRewardBox();
}
void MergeController::RefreshTaskTween() {
  if (uiMergeBase) uiMergeBase->RefreshTaskTween();
}
void MergeController::RefreshBottomStore() {
  if (uiMergeBase) uiMergeBase->RefreshBottomStore(-1);
}
void MergeController::OnBagDataChange() {
  if (!uiMergeBase) return;
  uiMergeBase->RefreshBottomStore(-1);
  uiMergeBase->OnBagDataChange();
}
void MergeController::RefreshMergeTasks() {
  if (uiMergeBase) uiMergeBase->ResetTaskItem();
}

namespace {

// Sends only what was added since the last report. With 9 reported and 12 counted, it sends 3 and
// sets `reported` to 12. Returns false if there was nothing new.
bool Report(const char* action, int32_t& reported, int32_t counted) {
  if (reported == counted) return false;
  AnalyticsUtil::recordCoreAction(action, counted - std::exchange(reported, counted));
  return true;
}

}  // namespace

void MergeController::TryCommitMergeCount() { Report("merge", lastMergeNum, mergeNum); }
void MergeController::TryCommitProduceCount() { Report("click", lastProduceNum, produceNum); }

// Counts can wait up to 600 seconds for the next report in `OnFrame`, so the remainder is sent
// here. An action is committed only if this call recorded something for it.
void MergeController::CommitByQuitGame() {
  if (Report("merge", lastMergeNum, mergeNum)) AnalyticsUtil::commitCoreAction("merge");
  if (Report("click", lastProduceNum, produceNum)) AnalyticsUtil::commitCoreAction("click");
}

}  // namespace tansy
