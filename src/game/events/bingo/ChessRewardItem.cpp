/*
 * Displays one reward and its claim state. ShowReward chooses the icon and the count,
 * SetRewardState the backgrounds and whether the button reacts.
 */
#include "game/events/bingo/ChessRewardItem.h"

namespace tansy {

COMPONENT(ChessRewardItem)
MEMBERS_OF(ChessRewardItem, NotCompleteBg, CompleteBg, FinishedBg, btn_getReward, t_count)

void ChessRewardItem::ShowReward(const std::vector<MergeRewardItem>& rewards) {
  t_count->Object().SetActive(!rewards.empty());
  if (rewards.empty()) return icon_.Clear();
  // Show only the largest reward, which is the last one in the table.
  const MergeRewardItem& reward = rewards.back();
  if (const Ref<SceneObject> icon = icon_.Show(reward.ShowRewardPrefabName(), GetNode())) {
    icon->GetNode().SetLocalScale(0.9f);
    // The icon lies within this item, so it must let taps through to the button.
    if (const Ref<Image> image = icon->Get<Image>()) image->SetCatchesTaps(false);
  }
  t_count->SetText(IconSlot::CountText(reward.num));
  // Moves the count behind the icon in the order of children, so that it is drawn on top.
  t_count->GetNode().SetLast();
}

void ChessRewardItem::SetRewardState(ChessRewardState state) {
  const bool isFinished = state == ChessRewardState::Finished;
  // A finished reward keeps CompleteBg and adds FinishedBg over it. The button reacts in the
  // Complete state alone.
  NotCompleteBg->Object().SetActive(state == ChessRewardState::NotComplete);
  CompleteBg->Object().SetActive(state != ChessRewardState::NotComplete);
  FinishedBg->Object().SetActive(isFinished);
  if (isFinished) FinishedBg->GetNode().SetLast();
  btn_getReward->SetInteractable(state == ChessRewardState::Complete);
}

void ChessRewardItem::SetFinishedAction() {
  CallLater(1, [this] { SetFinished(); });
}

}  // namespace tansy
