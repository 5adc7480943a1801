/*
 * Fills the main panel of the pass from BattlePassSystem and sends the player's taps back to it.
 * The ladder of stages is built once, in OnInitUI; afterwards RefreshView refills the existing
 * rows and the other displays. While the panel is shown, it listens to RefreshBattlepassScore for
 * changes of the pass and to a timer that updates the time left each second. The anonymous
 * namespace also registers the button that opens the pass from the town.
 */
#include "game/events/battle_pass/UIPanel_BattlePass.h"

#include <algorithm>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/ui/Image.h"
#include "game/board/player/PlayerData.h"
#include "game/economy/packs/UI_RewardItem.h"
#include "game/events/battle_pass/BattlePassDefinition.h"
#include "game/events/battle_pass/BattlePassRankRewardItem.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/events/battle_pass/UIDrag_GoldReward.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/time/MyTimer.h"
#include "game/widgets/bars/ShowProgress.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

COMPONENT(UIPanel_BattlePass)
DERIVED_MEMBERS_OF(UIPanel_BattlePass, UIPanelBase, t_Title, btn_ShowTutor, btn_Exit, scrollView, wrapContent,
                   rect_GrandPrize, grandPrize, t_NextRank, t_ExpNum, t_CountDownTime, slider,
                   trans_ScoreTarget, btn_Buy, t_Buy, topSendItem, scoreLock, t_UnlockScoreDesc, t_ExtraScore,
                   slider_ExtraScore, btn_ClaimScoreReward, canClaimScore)

namespace {

constexpr const char* GetAPassTerm = "Obj/Chain/BatterpassText3";

BattlePassSystem& Pass() { return BattlePassSystem::Instance(); }

/// Returns the label of the pass's button in the town: the time left, or the level from which the pass is
/// available if the player has not reached it.
Wording UnderTheButton() {
  if (GameManager::Instance()->playerData->CurrentExpLevel < BattlePassDefinition::openLv)
    return Format(Texts::Get("Map/FromLevel"), BattlePassDefinition::openLv);
  return MyTimer::TextUntil(Pass().TryGetCurrentMonthFinishDate());
}

// The callbacks look up the pass when they are called, so constructing this object at namespace
// scope does not access the pass system.
const AddMapEntry PassEntry({.button = "BTN_BattlePass",
                             .tap = [] { Pass().OpenBPPanel(); },
                             .isShown = [] { return Pass().IsOpen(); },
                             .hasNews = [] { return Pass().HasRewerdCanClaim(); },
                             .label = &UnderTheButton,
                             .refreshedBy = BattlePassSystem::Event_RefreshBPRedPoint,
                             .effect = "BatterPass"});

}  // namespace

void UIPanel_BattlePass::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Exit);
  btn_ShowTutor->Clicked.Add(this, [] { Pass().OpenBPTutorPanel(); });
  btn_Buy->Clicked.Add(this, [] { Pass().OpenBPVipBuyPanel(); });
  btn_ClaimScoreReward->Clicked.Add(this, &UIPanel_BattlePass::ClaimBasket);
  topSendItem->InitItem();
  // Rows are created through CreateItem and filled through RefreshItem, both static, so the list's
  // callbacks hold no pointer to this panel.
  MakeLadder();
}

Routine UIPanel_BattlePass::OnShowUI() {
  // This comes before RefreshView, so the first display already includes whatever the call claims.
  Pass().TryClaimVipFreeItem();
  // Both subscriptions are removed in OnHideUI. Keep the pairs matched, or a hidden panel would go
  // on refreshing, or be subscribed twice when it is shown again.
  RefreshBattlepassScore->Add(this, &UIPanel_BattlePass::RefreshView);
  TimerSystem::Instance()->OnUpdatePerSecond.Add(this, &UIPanel_BattlePass::ShowTimeLeft);
  RefreshView();
  co_await UIPanelBase::OnShowUI();
}

Routine UIPanel_BattlePass::OnHideUI() {
  RefreshBattlepassScore->Remove({this, &UIPanel_BattlePass::RefreshView});
  TimerSystem::Instance()->OnUpdatePerSecond.Remove(this, &UIPanel_BattlePass::ShowTimeLeft);
  co_await UIPanelBase::OnHideUI();
}

// --- The ladder --------------------------------------------------------------------------------

void UIPanel_BattlePass::MakeLadder() {
  std::vector<BatterPassItemData> stages;
  // Indexes start at 0 and stages at 1, so the row with index 0 belongs to stage 1.
  for (int32_t i = 0; i < *BattlePassDefinition::maxStage; ++i)
    stages.push_back({.realIndex = i, .itemHeight = height});
  StartPosY = static_cast<float>(-height * *BattlePassDefinition::maxStage);
  wrapContent->Init(scrollView, std::move(stages), Pass().GetBPItemConst(), &CreateItem,
                    [](const Ref<RecyclingCell>& row, int32_t index) {
                      RefreshItem(static_cast<BattlePassRankRewardItem*>(row.Get()), index);
                    });
  // Let the player scroll beyond the last stage, to the picture of the grand prize.
  const Ref<Rect> list = wrapContent->GetRect();
  // The picture's height is added to the height the list has at this point, so this must run once
  // per ladder. A second run would add the height again.
  list->SetSize(Axis::Vertical, list->LocalArea().height + rect_GrandPrize->LocalArea().height);
}

Ref<BattlePassRankRewardItem> UIPanel_BattlePass::CreateItem(const std::string& name,
                                                             const Ref<Node>& parent) {
  const Ref<SceneObject> object = AssetSystem::Instance().Instantiate(name, parent);
  // A failed instantiation, or an object without the row component, gives null. GetCellView then
  // skips filling that row.
  const Ref<BattlePassRankRewardItem> row = object ? object->Get<BattlePassRankRewardItem>() : nullptr;
  // InitItem runs once per created row. A reused row goes through RefreshItem alone.
  if (row) row->InitItem();
  return row;
}

void UIPanel_BattlePass::DestoryItem(const std::string& name, const Ref<BattlePassRankRewardItem>& row) {
  AssetSystem::Instance().DestorySceneObject(name, row->Object());
}

void UIPanel_BattlePass::RefreshItem(const Ref<BattlePassRankRewardItem>& row, int32_t index) {
  row->RefreshItemBySlider(index);
}

int32_t UIPanel_BattlePass::GetCurrentCanCollectRealIndex() const {
  const int32_t level = Pass().curBPLevel();
  // At level 5 the indexes 0 to 4 are checked, and the lowest one with a ready reward wins. If
  // there is none, the result is 4. At level 0 the loop does not run, and max(0, -1) gives 0,
  // which is still a valid row.
  for (int32_t index = 0; index < level; ++index)
    if (Pass().HasReadyReward(index)) return index;
  return std::max(0, level - 1);
}

// --- Display -----------------------------------------------------------------------------------

void UIPanel_BattlePass::RefreshView() {
  ShowLevel();
  ShowTimeLeft();
  ShowGrandPrize();
  // WrapContent refills the rows that exist now; rows that the jump brings into view are filled by
  // GetCellView. Each call of RefreshView also moves the list, even if the player has scrolled
  // elsewhere.
  wrapContent->WrapContent();
  wrapContent->SpringToItem(GetCurrentCanCollectRealIndex());
  RefreshLanguage();
  CheckShowScoreReward();
  RefreshTopSendItem();
}

void UIPanel_BattlePass::ShowLevel() {
  const auto& stages = *BattlePassDefinition::DefinitionsDict;
  // At the last stage there is no further one, so next stays at maxStage: with 30 stages, level 29
  // and level 30 both give 30.
  const int32_t level = Pass().curBPLevel(), next = std::min(level + 1, *BattlePassDefinition::maxStage);
  t_NextRank->SetText(std::to_string(next));
  const BattlePassDefinition* const goal = stages.Find(next);
  if (!goal) return;
  const BattlePassDefinition* const reached = stages.Find(level);
  // Counts the points since the reached stage. If that stage has an allExp of 100, the goal an
  // indexExp of 30 and the total is 112, the bar shows 12 of 30. Without a definition for the
  // reached level, nothing is subtracted. At the last stage the bar is full, however many points
  // follow.
  const int32_t done = level >= next ? goal->indexExp : Pass().TotalScore() - (reached ? reached->allExp : 0);
  ShowProgress(slider, t_ExpNum, done, goal->indexExp);
}

void UIPanel_BattlePass::ShowGrandPrize() {
  const BattlePassDefinition* const last =
      BattlePassDefinition::DefinitionsDict->Find(*BattlePassDefinition::maxStage);
  if (last) grandPrize->SetReward(last->vipReward());
}

void UIPanel_BattlePass::ShowTimeLeft() {
  t_CountDownTime->SetText(MyTimer::TextUntil(Pass().TryGetCurrentMonthFinishDate()));
}

void UIPanel_BattlePass::RefreshLanguage() {
  // Only the label and the styles depend on this. The tap handler from OnInitUI stays the same, so
  // the button opens the offer in either state.
  const bool isPay = Pass().IsPay();
  t_Title->SetText(Pass().GetBattlePassTitle());
  t_Buy->SetText(Texts::Get(isPay ? "Obj/Chain/PaidButton" : GetAPassTerm));
  t_Buy->SetStyle(isPay ? "text.button.dark" : "text.button");
  btn_Buy->Get<Image>()->SetStyle(isPay ? "button.no" : "button.buy");
}

void UIPanel_BattlePass::RefreshTopSendItem() { topSendItem->RefreshTopSendItem(); }

// --- Baskets -----------------------------------------------------------------------------------

void UIPanel_BattlePass::CheckShowScoreReward() {
  // The lock and its text alternate with the progress bar, depending on isOpen. The claim sign
  // alternates with btn_Buy, depending on canClaim.
  const bool isOpen = Pass().IsOpenExtraScore(), canClaim = Pass().CanClaimScoreReward();
  t_UnlockScoreDesc->SetText(Texts::Get("Bp/EndLessChestTip"));
  t_UnlockScoreDesc->Object().SetActive(!isOpen);
  scoreLock->SetActive(!isOpen);
  slider_ExtraScore->Object().SetActive(isOpen);
  canClaimScore->SetActive(canClaim);
  btn_Buy->Object().SetActive(!canClaim);
  const auto [points, needed] = Pass().GetScoreProgress();
  ShowProgress(slider_ExtraScore, t_ExtraScore, points, needed);
}

void UIPanel_BattlePass::ClaimBasket() {
  // Without the gold tier, a tap on the basket leads to the offer of the paid tiers instead of a
  // claim.
  if (!Pass().IsGoldVIP()) return Pass().OpenBPVipBuyPanel();
  // The chest flies from the basket. `scoreLock` is hidden now, but it is at the position of the basket.
  if (!Pass().TryClaimScoreReward(scoreLock->GetNode().Position())) return;
  // Updates the basket's bar and the two alternating buttons without RefreshView, which would also
  // scroll the list.
  CheckShowScoreReward();
  // After the last basket, `btn_Buy` appears under the player's finger.
  if (!Pass().CanClaimScoreReward()) UISystem::Instance().IgnoreTapsBriefly();
}

}  // namespace tansy
