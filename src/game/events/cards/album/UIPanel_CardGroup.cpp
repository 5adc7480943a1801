/*
 * Runs the album's front page: one cell per group, the overall progress, the final reward and the
 * time left. The cells and the reward are built once in `InitPanel`, while `RefreshPanel` updates
 * progress on each showing and whenever it is called from outside. Between showing and hiding, the
 * panel listens to a timer and to changes of new cards. Taps leave as events.
 */
#include "game/events/cards/album/UIPanel_CardGroup.h"

#include "engine/assets/Texts.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/events/cards/CardRewards.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/events/cards/album/Item_CardGroup.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/widgets/bars/ShowProgress.h"
#include "game/widgets/cells/MakeCell.h"
#include "game/widgets/cells/ShowTag.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::Timer::TimerSystem;

COMPONENT(UIPanel_CardGroup)
DERIVED_MEMBERS_OF(UIPanel_CardGroup, UIPanelBase, btn_Close, btn_ShowTip, t_LeftTime, t_Complete,
                   inProgressRoot, t_RewardDesc, rewardParents, t_RewardNum, showItemInfos, slider_Progress,
                   t_Progress, trans_Grid, tutorMask)

void UIPanel_CardGroup::OnInitUI() {
  UIPanelBase::OnInitUI();
  InitPanel();
}

void UIPanel_CardGroup::InitPanel() {
  btn_Close->Clicked.Add(this, [] {
    EventManager::ExecuteEvent(CollectCardSystem::Event_HideUI, CollectCardSystem::UIPanel_CardGroup);
  });
  btn_ShowTip->Clicked.Add(this, [] { EventManager::ExecuteEvent(CollectCardSystem::Event_OpenGuidePanel); });
  // A group whose cell can't be made is skipped, so `groupItemList` holds no null cells and the
  // refresh loops needn't test for them.
  for (const auto& [name, group] : CollectCardSystem::Instance().cardGroupDic)
    if (const auto cell = MakeCell<Item_CardGroup>(trans_Grid)) {
      cell->InitCardGroup(group);
      groupItemList.Set(name, cell);
    }
  const std::vector<MergeRewardItem> rewards = CardRewards(CollectCardSystem::FinalReward);
  rewards_.Show(rewards, rewardParents, t_RewardNum);
  ShowItemInfo::ExplainBags(showItemInfos, rewards);
}

Routine UIPanel_CardGroup::OnShowUI() {
  // Subscribe before refreshing, because `RefreshPanel` updates the marks of new cards only by
  // raising an event that this panel must already listen to.
  AddEvent();
  RefreshPanel();
  // Started as a routine of its own, so that showing the panel doesn't wait until the tutorial is
  // over.
  Start(RunTutorial());
  co_await UIPanelBase::OnShowUI();
}

Routine UIPanel_CardGroup::OnHideUI() {
  // The subscriptions stay until the base class has finished hiding, so the time left keeps
  // updating meanwhile.
  co_await UIPanelBase::OnHideUI();
  RemoveEvent();
}

Routine UIPanel_CardGroup::RunTutorial() {
  const std::string name = "CollectCard";
  if (!UI_TutorManager::RunOnce(name)) co_return;
  const auto tutorial = UI_TutorManager::GetCurrentRunningTutorData();
  const auto isOver = [&tutorial] { return UI_TutorManager::GetCurrentRunningTutorData() != tutorial; };
  // If another tutorial is running, this one hasn't started.
  if (!tutorial || tutorial->Name != name) co_return;
  // The mask catches taps until another tutorial, or none, is the current one.
  tutorMask->SetCatchesTaps(true);
  co_await Until(isOver);
  tutorMask->SetCatchesTaps(false);
}

void UIPanel_CardGroup::AddEvent() {
  TimerSystem::Instance()->OnUpdatePerSecond.Add(this, &UIPanel_CardGroup::UpdateEverySecond);
  CollectCardSystem::Instance().newCardPointAction.Add(this, &UIPanel_CardGroup::RefreshNewCardRedPoint);
}

// Has to mirror `AddEvent`, which subscribes again at each showing.
void UIPanel_CardGroup::RemoveEvent() {
  TimerSystem::Instance()->OnUpdatePerSecond.Remove(this, &UIPanel_CardGroup::UpdateEverySecond);
  CollectCardSystem::Instance().newCardPointAction.Remove(this, &UIPanel_CardGroup::RefreshNewCardRedPoint);
}

void UIPanel_CardGroup::RefreshPanel() {
  const CollectCardSystem& cards = CollectCardSystem::Instance();
  const int32_t owned = cards.OwnedInAlbum();
  const auto all = static_cast<int32_t>(cards.GetCommonCardDic().Count());
  t_RewardDesc->SetText(Texts::Get("Obj/CollectCards/AlbumReward"));
  ShowProgress(slider_Progress, t_Progress, owned, all);
  t_Complete->SetText(Texts::Get("Obj/CollectCards/AlbumCompleted"));
  // Exactly one of the two views is active: with 49 of 50 cards the progress is shown, with 50 the
  // completed text.
  t_Complete->Object().SetActive(owned >= all);
  inProgressRoot->SetActive(owned < all);
  for (const auto& [name, group] : groupItemList) group->RefreshCardGroup();
  // Fills in the time left at once instead of at the next tick of the timer.
  UpdateEverySecond();
  cards.newCardPointAction.Raise();
}

void UIPanel_CardGroup::UpdateEverySecond() {
  const CollectCardSystem& cards = CollectCardSystem::Instance();
  ShowTag(t_LeftTime, cards.TimeUntil(cards.EndOfSeason()));
}

void UIPanel_CardGroup::RefreshNewCardRedPoint() {
  for (const auto& [name, group] : groupItemList) group->RefreshRedPoint();
}

}  // namespace tansy
