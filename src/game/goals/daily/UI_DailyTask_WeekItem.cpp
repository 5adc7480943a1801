/*
 * Shows one weekly chest and lets the player claim it. `InitWeekItem` has to come first, because
 * the score it stores is the key with which both the claim and `RefreshWeekItem` find the chest in
 * `NewDailyTaskSystem`.
 */
#include "game/goals/daily/UI_DailyTask_WeekItem.h"

#include "engine/ui/Canvas.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/goals/daily/NewDailyTaskSystem.h"

namespace tansy {

COMPONENT(UI_DailyTask_WeekItem)
MEMBERS_OF(UI_DailyTask_WeekItem, btn_Claim, canClaimLight, rewardParent, showItemInfoBtn, t_RewardNum,
           t_NeedScore, finishObj, finishColor)

void UI_DailyTask_WeekItem::InitWeekItem(int32_t newScore, const MergeRewardItem& reward) {
  score = newScore;
  t_NeedScore->SetText(std::to_string(score));
  t_RewardNum->SetText(reward.ShowRewardCountTxt());
  item.Show(reward.ShowRewardPrefabName(), rewardParent);
  // Removes the handler of an earlier call; otherwise one tap would try to claim the chest twice.
  btn_Claim->Clicked.Clear();
  btn_Claim->Clicked.Add(this, [this] {
    NewDailyTaskSystem::Instance().TryClaimWeekReward(score, rewardParent->Position(),
                                                      [this] { RefreshWeekItem(); });
  });
  showItemInfoBtn->RefreshPrefabName(reward.name);
}

void UI_DailyTask_WeekItem::RefreshWeekItem() {
  using State = NewDailyTaskSystem::DailyTaskState;
  const State state = NewDailyTaskSystem::Instance().GetWeekTaskState(score);
  const bool canClaim = state == State::CanClaim, isClaimed = state == State::Claimed;
  finishObj->SetActive(isClaimed);
  attention_.SetRunning(canClaim, rewardParent,
                        {0.7f, {{0.82f, 0.7f}, {0.82f, 0.7f}, 135, 115}, Vec3(0, 115, 0)});
  btn_Claim->Object().SetActive(canClaim);
  canClaimLight->SetActive(canClaim);
  // Some icons consist of several images. A `CanvasGroup` changes all of them, but ignores the alpha of its
  // colour.
  const Ref<CanvasGroup> icon = rewardParent->Object().GetOrAdd<CanvasGroup>();
  // Both cases are written, so the tint goes away if the chest is no longer claimed. With the
  // default `finishColor`, the colour stays white and only the alpha of 0.5 dims the icon.
  icon->SetColor(isClaimed ? finishColor : Color::White);
  icon->SetAlpha(isClaimed ? finishColor.a : 1);
}

}  // namespace tansy
