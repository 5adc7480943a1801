/*
 * Draws the card of an order and runs the handing in. `SetData` stores the order and `RefreshUI`
 * then draws it. On the way, `CheckNeeds` writes into the order whether all or some of the needed
 * items are there; `CanFinish` and the customer's animation rely on these flags, so the count has
 * to come before the slots and the button are drawn. Two callbacks update the remaining time and
 * the extra boxes every second. `FinishOrder` is a routine that can outlive its card, and the
 * static `InFinishingTaskTween` lets one order at a time be handed in, across all cards.
 */
#include "game/orders/cards/UI_TaskItem.h"

#include <utility>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/tween/Tween.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/TextTipSystem.h"
#include "game/shell/time/MyTimer.h"
#include "sdk/foundation/assets/SystemHostEvent.h"
#include "sdk/foundation/util/DataExtensions.h"

namespace tansy {

COMPONENT(UI_TaskItem)
MEMBERS_OF(UI_TaskItem, commonTaskRoot, levelUpTaskRoot, t_UnlockLv, t_LvUpDesc, btn_ToLvUp, taskItems,
           t_CustomerName, t_Words, btn_finish, lbl_finish, readyBg, reward_Containers, tran_ItemRoots,
           t_RewardNum, bg_2, frenzy_ItemBg, t_FrenzyLeftTime, difficultyBadges, extraBoxRoot,
           extraBoxsParent, t_ExtraRewardNum, figureRoot, taskItemNPCAnim, layoutElement, rectTran)

using Osprey::Timer::TimerSystem;

namespace {

using FrenzyState = TaskOrderSystem::FrenzyOrderState;

using Rush = TaskOrderSystem::FrenzyDataStruct;

bool IsRushOf(int32_t kind) {
  const TaskOrderSystem& orders = TaskOrderSystem::Instance();
  return orders.frenzyDataStruct.orderType == kind && orders.GetFrenzyOrderState() == FrenzyState::InProgress;
}

// The flag alone isn't enough: once the server's time reaches `giftbuffDieTime`, the buff no
// longer counts, even if the flag is still set.
bool HasExtraBoxBuff() {
  const Ref<MergeController> board = *MergeController::CurrentController;
  return board && board->hasExtraRewardBuff && TimerSystem::ServerUtcNow() < board->giftbuffDieTime;
}

}  // namespace

void UI_TaskItem::OnCreate() {
  // Drops handlers that are already attached, so that one click calls `OnButtonClick` once.
  btn_finish->Clicked.Clear();
  btn_finish->Clicked.Add(this, &UI_TaskItem::OnButtonClick);
  if (!taskOrder) btn_finish->Object().SetActive(false);
  btn_ToLvUp->Clicked.Add(this, [] {
    Ref<UIPanel_Merge> board;
    if (!*InFinishingTaskTween && UISystem::Instance().TryGetUI(Consts::UIPanel_Merge, board))
      board->OnBtnCloseClick();
  });
  // The text's key comes from the badge's index, so badge 2 shows "OrderBadge/2". It is built here
  // and copied into the handler, because `i` is gone when the player clicks.
  for (size_t i = 0; i < difficultyBadges.size(); ++i)
    if (const Ref<Button> badge = difficultyBadges[i]->Get<Button>())
      badge->Clicked.Add(this, [badge, term = Format("OrderBadge/{0}", i)] {
        TextTipSystem::Instance().ShowTip(badge->GetNode().Position(), Texts::Get(term),
                                          TextTipColorType::Yellow);
      });
  // An order rush or a buff can start or end while nothing on the board changes, so `RefreshUI`
  // alone would show the boxes too late.
  TimerSystem::Instance()->OnUpdatePerSecond.Add(this, &UI_TaskItem::UpdateExtraRewardTime);
}

// Also cancels an entrance that is still waiting for its timer.
void UI_TaskItem::OnDispose() {
  if (taskItemNPCAnim) taskItemNPCAnim->CleanNPCState();
}

// Only stores the order and sets up the callbacks; the card looks the same until `RefreshUI` is
// called.
void UI_TaskItem::SetData(TaskOrderRef order, Ref<UIPanel_Merge> panel, int32_t index, bool firstEnter) {
  taskOrder = std::move(order);
  uIPanel_Merge = panel;
  taskItemNPCAnim->InitState(taskOrder, index, firstEnter);
  auto& everySecond = TimerSystem::Instance()->OnUpdatePerSecond;
  // Removed first, so that repeated calls don't register the callback twice and a card that gets
  // an ordinary order stops counting down.
  everySecond.Remove(this, &UI_TaskItem::UpdateFrenzyOrderTime);
  if (taskOrder && taskOrder->orderType == TaskOrderType::frenzy && IsRushOf(Rush::SpecialOrder))
    everySecond.Add(this, &UI_TaskItem::UpdateFrenzyOrderTime);
}

// --- The look of the card --------------------------------------------------------------------

void UI_TaskItem::RefreshUI() {
  if (!taskOrder) return;
  lbl_finish->SetText(Texts::Get("Script/Button_Complete"));
  ShowFigure();
  const bool waitsForLevel = taskOrder->orderType == TaskOrderType::levelUp;
  commonTaskRoot->SetActive(!waitsForLevel);
  levelUpTaskRoot->SetActive(waitsForLevel);
  if (waitsForLevel) {
    // Widened to 64 bits before adding, so that the sum can't overflow.
    t_UnlockLv->SetText(std::to_string(int64_t{taskOrder->level} + 1));
    t_LvUpDesc->SetText(Texts::Get("Dialogs/Merge2/Orderlimit"));
  } else {
    ShowRewards();
  }
  // `CheckNeeds` has to run before the calls of `CanFinish` below and in `ShowNeeds`, which read
  // the flag that it sets.
  ShowNeeds(CheckNeeds());
  if (readyBg) readyBg->SetActive(CanFinish());
  if (CanFinish())
    ShowFinishBtn();
  else
    HideFinishBtn();
}

void UI_TaskItem::ShowFigure() {
  // An unknown customer becomes an empty name, which leaves the card without a figure.
  const std::string npc = TaskOrderSystem::IsCustomer(taskOrder->figure_npc) ? taskOrder->figure_npc : "";
  // The figure is kept while the name stays the same, so a refresh doesn't interrupt its
  // animation.
  if (!lastFigureView || lastFigureNpc != npc) {
    AssetSystem::Instance().DestorySceneObject(lastFigureNpc, lastFigureView);
    lastFigureNpc = npc;
    lastFigureView = npc.empty() ? nullptr : AssetSystem::Instance().Instantiate(npc, figureRoot);
    taskItemNPCAnim->tween_figureView =
        lastFigureView ? lastFigureView->GetInChildren<SkeletalGraphic>(Search::All) : nullptr;
  }
  if (t_CustomerName) {
    // If the localized texts have an entry for this order, the customer says it. The card shows this text in
    // place of the customer's name.
    const std::optional<Wording> words = Texts::Find("Orders/" + taskOrder->itemTaskID);
    // Hide the name on the special order of an order rush, because the card shows the remaining time there.
    const bool hasName = !npc.empty() && taskOrder->orderType != TaskOrderType::frenzy;
    t_CustomerName->SetText(words ? *words : hasName ? Texts::Get("Customers/" + npc) : "");
    if (t_Words) t_Words->SetText(words ? *words : "");
  }
  // Comes after the figure has been replaced, so that the entrance pose is set on the new one.
  taskItemNPCAnim->CheckFirstEnter();
}

void UI_TaskItem::ShowRewards() {
  const bool isFrenzy = taskOrder->orderType == TaskOrderType::frenzy;
  std::vector<MergeRewardItem> rewards;
  // Special orders pay a whole list, other orders a single reward, or none if it has no template
  // to show.
  if (isFrenzy)
    rewards = taskOrder->GetTotalRewardList();
  else if (!taskOrder->rewardItem.ShowRewardPrefabName().empty())
    rewards = {taskOrder->rewardItem};

  frenzy_ItemBg->SetActive(isFrenzy);
  t_FrenzyLeftTime->GetNode().Parent()->Object().SetActive(isFrenzy);
  if (isFrenzy) UpdateFrenzyOrderTime();
  UpdateExtraRewardTime();

  // Three rewards need more space, so the customer is drawn smaller.
  figureRoot->SetLocalScale(customerScale * (rewards.size() > 2 ? 0.84f : 1));
  bg_2->SetActive(rewards.size() == 2);
  for (size_t i = 0; i < reward_Containers.size(); ++i) {
    reward_Containers[i]->SetActive(i < rewards.size());
    if (i >= rewards.size()) continue;
    // `tran_ItemRoots` and `t_RewardNum` need an entry for each container that is used here; `at`
    // throws if one is missing.
    const Ref<Node> place = tran_ItemRoots.at(i);
    const std::string name = rewards[i].ShowRewardPrefabName();
    // `shown` refers to the entry in `saveRewardDic`, which starts empty for a new place. The icon
    // is only rebuilt when the name differs, and the assignment below updates the entry.
    if (std::string& shown = saveRewardDic[place]; shown != name) {
      place->DestroyChildren();
      AssetSystem::Instance().Instantiate(name, place, {0, 0, 0}, {0, 0, 0}, {0.5f, 0.5f, 0.5f});
      shown = name;
    }
    t_RewardNum.at(i)->SetText(Format("+{0:n0}", rewards[i].num));
  }
}

std::vector<UI_TaskItem::Need> UI_TaskItem::CheckNeeds() {
  const MergeLevelManager& boards = MergeLevelManager::Instance();
  const std::string level = boards.CurrentMapData ? boards.CurrentMapData->LevelName : "";
  // Starts as true and is disproved by the first item that is short, so an order without needs
  // counts as complete.
  taskOrder->isCompleteAll = true;
  taskOrder->isCompletePart = false;
  std::vector<Need> needs;
  for (const MergeRewardItem& need : taskOrder->needItems) {
    const int32_t there = boards.ReturnItemNumByPrefabName(need.name, level);
    if (there < need.num) taskOrder->isCompleteAll = false;
    if (there > 0 && need.num > 0) taskOrder->isCompletePart = true;
    // Each needed piece gets its own slot. If two pieces are needed and one is there, the first
    // slot is marked as there and the second as missing, `isCompleteAll` is false and
    // `isCompletePart` is true. When the slots run out, the outer loop still goes on, because the
    // flags must cover all needs.
    for (int32_t i = 0; i < need.num && needs.size() < taskItems.size(); ++i)
      needs.push_back({need.ShowRewardPrefabName(), i < there});
  }
  return needs;
}

void UI_TaskItem::ShowNeeds(const std::vector<Need>& needs) {
  for (size_t i = 0; i < taskItems.size() && i < prefabNameArray.size(); ++i) {
    UI_TaskItem_Item& place = *taskItems[i];
    const bool isUsed = i < needs.size();
    place.Object().SetActive(isUsed);
    // `FinishOrder` later pairs these names with the positions of the slots, so both must use the
    // same index.
    prefabNameArray[i] = isUsed ? needs[i].name : "";
    if (!isUsed) continue;
    place.SetInfo(needs[i].name);
    // Once the order can be handed in, all used slots look complete; before that, each slot shows
    // its own piece.
    place.RefreshBg(CanFinish()        ? UI_TaskItem_Item::Complete
                    : needs[i].isThere ? UI_TaskItem_Item::There
                                       : UI_TaskItem_Item::Missing);
  }
  if (t_Words) t_Words->Object().SetActive(CanFinish() && needs.size() == 1 && !t_Words->GetText().empty());
  const float width = needs.size() > 2 ? 478 : 344;
  // Both get the same width, so that the layout and the card's rectangle agree.
  layoutElement->SetPreferred(Axis::Horizontal, width);
  rectTran->SetSize(Axis::Horizontal, width);
}

void UI_TaskItem::ShowFinishBtn() {
  // `RefreshUI` calls this again while the button is visible; the check keeps the pulse from
  // starting over.
  if (!btn_finish->Object().ActiveSelf()) {
    btn_finish->Object().SetActive(true);
    // Hides the customer's name, which would be visible behind the pulsing button.
    if (t_CustomerName) t_CustomerName->Object().SetActive(false);
    Node& node = btn_finish->GetNode();
    Tween::StopAll(node);
    // An animation that was stopped halfway may have left a smaller scale, and the new pulse would
    // then swing between that scale and 0.9 instead of between 1 and 0.9.
    node.SetLocalScale(1);
    Tween::Scale(node, 0.9f, 0.7f).Ease(Ease::InOutSine).Loops(-1, Loop::BackAndForth);
  }
  // Starts the tutorial about the button that hands in an order. If another tutorial is running, it already
  // explains the button, so this tutorial is only marked as seen.
  UI_TutorManager::RunOnce("FirstCompeleteOrder", !UI_TutorManager::IsTutoring());
}

void UI_TaskItem::HideFinishBtn() {
  // With the button already hidden, the name and the words are left as they are.
  if (!btn_finish->Object().ActiveSelf()) return;
  Tween::StopAll(btn_finish->GetNode());
  FenwickExtenstions::SetActive(btn_finish, false);
  if (t_CustomerName) t_CustomerName->Object().SetActive(true);
  // Hide `t_Words`, because `t_CustomerName` shows the same text again.
  if (t_Words) t_Words->Object().SetActive(false);
}

// --- Every second ------------------------------------------------------------------------------

void UI_TaskItem::UpdateFrenzyOrderTime() {
  // Despite its name, `FreanzyOrderLeftTime` is used as the moment when the time runs out, from
  // which the current server time is subtracted.
  const TimeSpan left = TaskOrderSystem::Instance().FreanzyOrderLeftTime() - TimerSystem::ServerUtcNow();
  // When the time is over, the last text stays instead of a negative time.
  if (left >= TimeSpan()) t_FrenzyLeftTime->SetText(MyTimer::ReturnTextUntilSecond_MaxShowTwo(left));
}

void UI_TaskItem::UpdateExtraRewardTime() {
  const bool paysExtra = taskOrder && taskOrder->orderType != TaskOrderType::frenzy;
  // The two conditions are added as numbers: a rush or a buff alone gives 1 box, both together
  // give 2.
  const int boxes = paysExtra ? IsRushOf(Rush::BoxOnEveryOrder) + HasExtraBoxBuff() : 0;
  extraBoxRoot->SetActive(boxes > 0);
  for (size_t i = 0; i < difficultyBadges.size(); ++i)
    difficultyBadges[i]->SetActive(paysExtra && std::cmp_equal(taskOrder->difficulty, i) &&
                                   (i > 0 || boxes > 0));
  // Also covers a card without an order, since `boxes` is 0 then; below this line `taskOrder` is
  // set.
  if (boxes == 0) return;
  const std::string name = TaskOrderSystem::GetFrenzyExtraRewardName(taskOrder->difficulty);
  // This runs every second, so the box is only replaced when its name changes.
  if (name != saveExtraRewardName) {
    AssetSystem::Instance().DestorySceneObject(saveExtraRewardName, saveExtraRewardItem);
    saveExtraRewardItem = name.empty() ? nullptr : AssetSystem::Instance().Instantiate(name, extraBoxsParent);
    saveExtraRewardName = name;
  }
  t_ExtraRewardNum->Object().SetActive(boxes == 2);
  t_ExtraRewardNum->SetText(Format("x{0}", boxes));
}

// --- Handing in ----------------------------------------------------------------------------------

void UI_TaskItem::OnButtonClick() {
  // Runs the routine on a global object, since the card may be destroyed before the routine ends.
  if (taskOrder) Osprey::SystemHostEvent::Instance()->Start(FinishOrder(this));
}

// Static, with its own reference to the card, because the card can be destroyed during a
// `co_await`. `card` therefore has to be tested again after each one.
Routine UI_TaskItem::FinishOrder(Ref<UI_TaskItem> card) {
  TaskOrderSystem& orders = TaskOrderSystem::Instance();
  // An order that is no longer open, for example after an earlier click, is ignored, and so is a
  // click while another order is being handed in.
  if (!card || !orders.HasTaskOrder(card->taskOrder) || *InFinishingTaskTween) co_return;
  // Counts the needed items again, since the player may have sold some of them after the card was last
  // updated.
  card->CheckNeeds();
  if (!card->CanFinish()) {
    // The button was out of date, so the card is redrawn with the new count.
    card->RefreshUI();
    co_return;
  }
  // The board's buttons are blocked while `InFinishingTaskTween` is true. The destructor resets it however
  // the routine ends.
  struct Finishing {
    Finishing() { *InFinishingTaskTween = true; }
    ~Finishing() { *InFinishingTaskTween = false; }
  };
  // Copied now, because the screen still has to be updated at the end, when the card may be gone.
  const Ref<UIPanel_Merge> panel = card->uIPanel_Merge;
  {
    // The inner block ends the blocking before the screen is updated below, so the updates already
    // see the flag as false.
    const Finishing finishing;
    if (panel) {
      panel->HideAllTaskItemFinishBtn();
      panel->StopTutorTip();
    }
    // Where the needed items fly to. Hidden slots are in the list too, with empty names.
    std::vector<std::pair<std::string, Vec3>> places;
    for (size_t i = 0; i < card->taskItems.size() && i < card->prefabNameArray.size(); ++i)
      places.emplace_back(card->prefabNameArray[i], card->taskItems[i]->GetNode().Position());
    // The customer hops while the needed items fly to the card.
    Tween::LocalY(card->figureRoot, card->figureRoot->LocalPosition().y + 30, 0.12f)
        .Ease(Ease::OutQuad)
        .Delay(0.5f)
        .Loops(4, Loop::BackAndForth);
    co_await orders.FinishOrder(card->taskOrder, card->GetNode().Position(), places, true);
    if (card) card->taskItemNPCAnim->SetNPCExit();
    // Gives the customer a second to leave before their animation is stopped; the board stays
    // blocked during this time.
    co_await Seconds(1);
    if (card) card->taskItemNPCAnim->CleanNPCState();
  }
  if (panel) {
    panel->RefreshRewardBox();
    panel->RefreshSelectItemInfo();
    panel->ResetTaskItem();
  }
  // Looked up only now, after the waiting, and skipped if no board is loaded.
  if (const auto board = MergeLevelManager::Instance().CurrentMapData) board->MarksChanged.Raise();
}

}  // namespace tansy
