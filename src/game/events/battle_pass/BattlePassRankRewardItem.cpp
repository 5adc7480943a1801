/*
 * Draws one row of the battle pass and handles its claim and tip buttons. The free and the paid
 * half share their code: `FreeSide` and `VipSide` bundle the widgets of a half, and `SetUp`,
 * `Draw` and `Claim` work on either bundle. A refresh first asks `BattlePassSystem` for the reward
 * and state at `curIndex`, then draws that state. Stage rows also update their line segment and
 * number background, while the gift row sets these parts itself.
 */
#include "game/events/battle_pass/BattlePassRankRewardItem.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/effects/Particles.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "game/events/battle_pass/BattlePassDefinition.h"

namespace tansy {

using State = BattlePassRewardState;

COMPONENT(BattlePassRankRewardItem)
MEMBERS_OF(BattlePassRankRewardItem, vipBgs, btn_VipClaim, t_VipClaim, vipItemTran, t_VipCount,
           t_VipCount_Ready, iconVIP_Got, vipReward, vipSparkles, icon_Lock, btn_VipTips, go_VipTips,
           t_VipTips, freeBgs, btn_FreeClaim, t_FreeClaim, freeItemTran, t_FreeCount, t_FreeCount_Ready,
           iconFree_Got, freeReward, freeSparkles, btn_freeTips, go_freeTips, t_freeTips, go_top,
           go_topSlider, go_bottom, go_bottomSlider, go_middle, go_middleSlider, centerIndexBg_unlock,
           centerIndexBg_lock, t_CenterIndex, t_CenterIndex_N, go_middleStar, firstLockItem)

namespace {

constexpr const char* MinutesTerm = "Obj/Time/Show3";

/// A reward moves up and to the left by this offset to make room for the claim button. The unit is the
/// reward's height.
constexpr Vec2 AboveButton{-0.33f, 0.13f};

constexpr const char* HowToGetThere = "BP/UnlockReward/Tip";

// Returns an empty wording for amounts below 1, so no number is shown. The amount of
// `InfiniteEnergy` is divided by 60 for the minutes text: 1800 becomes 30.
Wording CountOf(const MergeRewardItem& reward) {
  if (reward.num < 1) return Wording();
  if (reward.name == "InfiniteEnergy") return Format(Texts::Get(MinutesTerm), reward.num / 60);
  return reward.ShowRewardCountTxt();
}

}  // namespace

// The bundle holds references to the row's members, so assigning `side.state` changes
// `freeItemState_BP` even through a const `Side`. It must not outlive the row.
BattlePassRankRewardItem::Side BattlePassRankRewardItem::FreeSide() {
  return {.isFree = true,
          .state = freeItemState_BP,
          .icon = freeItem,
          .backgrounds = freeBgs,
          .claim = btn_FreeClaim,
          .place = freeItemTran,
          .count = t_FreeCount,
          .countWhenReady = t_FreeCount_Ready,
          .tick = iconFree_Got,
          .reward = freeReward,
          .sparkles = freeSparkles};
}

BattlePassRankRewardItem::Side BattlePassRankRewardItem::VipSide() {
  return {.isFree = false,
          .state = vipItemState_BP,
          .icon = vipItem,
          .backgrounds = vipBgs,
          .claim = btn_VipClaim,
          .place = vipItemTran,
          .count = t_VipCount,
          .countWhenReady = t_VipCount_Ready,
          .tick = iconVIP_Got,
          .reward = vipReward,
          .sparkles = vipSparkles};
}

void BattlePassRankRewardItem::InitItem() {
  btn_FreeClaim->Clicked.Add(this, &BattlePassRankRewardItem::GetBattlePassReward_Free);
  btn_VipClaim->Clicked.Add(this, &BattlePassRankRewardItem::GetBattlePassReward_VIP);
  btn_freeTips->Clicked.Add(this, &BattlePassRankRewardItem::ShowFreeTips);
  btn_VipTips->Clicked.Add(this, &BattlePassRankRewardItem::ShowVIPTips);
}

void BattlePassRankRewardItem::RefreshItemBySlider(int32_t index) {
  // Has to be set first, because both calls below derive what they show from it.
  curIndex = index;
  RefreshItem();
  RefreshLockPos();
}

void BattlePassRankRewardItem::RefreshTopSendItem() {
  curIndex = -1;
  RefreshItem();
  // The row may have shown a stage before, so the parts of a stage row are hidden explicitly.
  // `RefreshLockPos` does the reverse for `go_top` and `go_middleStar`.
  for (const Ref<SceneObject>& part : {go_top, go_topSlider, go_middleStar}) part->SetActive(true);
  for (const Ref<SceneObject>& part :
       {go_bottom, go_middle, centerIndexBg_unlock, centerIndexBg_lock, firstLockItem})
    part->SetActive(false);
}

void BattlePassRankRewardItem::RefreshItem() {
  // Stores the states that `SwitchState` then draws, so the order matters. The bubbles are closed
  // afterwards, because their text may belong to the stage shown before.
  SetupInfomation();
  SwitchState();
  go_freeTips->SetActive(false);
  go_VipTips->SetActive(false);
}

void BattlePassRankRewardItem::SetupInfomation() {
  SetUp(FreeSide());
  SetUp(VipSide());
  for (const Ref<Text>& number : {t_CenterIndex, t_CenterIndex_N})
    number->SetText(std::to_string(curIndex + 1));
  for (const Ref<Text>& claim : {t_FreeClaim, t_VipClaim})
    claim->SetText(Texts::Get("Obj/Eliminate/Level/Button"));
}

void BattlePassRankRewardItem::SetUp(const Side& side) {
  MergeRewardItem reward;
  // The call also fills `reward`, which is not kept in the row. Only the state is stored.
  side.state = BattlePassSystem::Instance().GetRewardStateInPoint(side.isFree, curIndex, reward);
  const std::string icon = reward.ShowRewardPrefabName();
  // A reward without an icon clears the slot, so that a reused row does not keep the old one. An
  // icon that is already shown is left alone instead of being created again.
  if (icon.empty())
    side.icon.Clear();
  else if (!side.icon.Shows(icon))
    side.icon.Show(icon, side.place);
  for (const Ref<Text>& count : {side.count, side.countWhenReady}) count->SetText(CountOf(reward));
}

void BattlePassRankRewardItem::SwitchState() {
  RefreshFreeState(freeItemState_BP);
  RefreshVipState(vipItemState_BP);
}

void BattlePassRankRewardItem::RefreshVipState(State state) {
  Draw(VipSide(), state);
  // Depends only on whether the player has paid, not on the state of this stage.
  icon_Lock->SetActive(!BattlePassSystem::Instance().IsPay());
}

void BattlePassRankRewardItem::Draw(const Side& side, State state) {
  side.state = state;
  const bool isReady = state == State::UnlockButNotClaimed, isClaimed = state == State::Claimed;
  // Index into the backgrounds: 2 for claimed, 1 for claimable, and 0 for everything else, which
  // includes `NoReward` as well as `Lock`.
  const size_t background = isClaimed ? 2 : isReady ? 1 : 0;
  for (size_t i = 0; i < side.backgrounds.size(); ++i) side.backgrounds[i]->SetActive(i == background);
  side.claim->Object().SetActive(isReady);
  side.tick->SetActive(isClaimed);
  side.count->Object().SetActive(state == State::Lock);
  side.place->Get<CanvasGroup>()->SetAlpha(isClaimed ? 0.5f : 1);
  // With a height of 100, a claimable reward moves to (-33, 13). In all other states it returns to
  // zero, which also undoes the shift after a claim.
  side.reward->SetAnchoredPos(isReady ? AboveButton * side.reward->Size().y : Vec2());
}

// Compares the stage with the player's level. At level 3, the row with `curIndex` 2 is stage 3 and
// counts as reached, stage 4 shows `firstLockItem`, and stage 5 shows neither. Once the level
// equals the last stage, no stage has `firstLockItem`.
void BattlePassRankRewardItem::RefreshLockPos() {
  const int32_t level = BattlePassSystem::Instance().curBPLevel(), stage = curIndex + 1;
  const bool isReached = stage <= level, isLast = stage == *BattlePassDefinition::maxStage;
  centerIndexBg_lock->SetActive(isReached);
  centerIndexBg_unlock->SetActive(!isReached);
  for (const Ref<SceneObject>& part : {go_top, go_middleStar}) part->SetActive(false);
  go_bottom->SetActive(isLast);
  go_middle->SetActive(!isLast);
  for (const Ref<SceneObject>& reached : {go_bottomSlider, go_middleSlider}) reached->SetActive(isReached);
  firstLockItem->SetActive(stage == level + 1);
}

void BattlePassRankRewardItem::GetBattlePassReward_Free() { Claim(FreeSide()); }
void BattlePassRankRewardItem::GetBattlePassReward_VIP() { Claim(VipSide()); }

void BattlePassRankRewardItem::Claim(const Side& side) {
  // If the claim is refused, the row stays as it is and no effect plays.
  if (!BattlePassSystem::Instance().TryClaimReward(side.isFree, curIndex, side.place->Position())) return;
  // Reads the state again and shows the tick, which must be active before it grows from 0 to full
  // size below. `side` stays usable, since it refers to members that the refresh updates in place.
  RefreshItem();
  side.sparkles->Play();
  side.tick->GetNode().SetLocalScale(0);
  Tween::Scale(side.tick->GetNode(), 1, 0.4f).Ease(Ease::OutBack);
}

void BattlePassRankRewardItem::ShowFreeTips() {
  MergeRewardItem reward;
  // Asked again because the row does not store the reward, and its name is needed here. A
  // decoration explains itself in every state, other rewards only while they are locked.
  const State state = BattlePassSystem::Instance().GetRewardStateInPoint(true, curIndex, reward);
  const bool isDecoration = reward.name == "BPDecoration";
  if (!isDecoration && state != State::Lock) return;
  t_freeTips->SetText(Texts::Get(isDecoration ? "Desc/BPDecoration" : HowToGetThere));
  go_freeTips->SetActive(true);
}

void BattlePassRankRewardItem::ShowVIPTips() {
  // Without a paid tier, the button leads to the purchase panel whatever the state of the stage.
  // The bubble is only for players who have paid but not reached the stage yet.
  if (!BattlePassSystem::Instance().IsPay()) return BattlePassSystem::Instance().OpenBPVipBuyPanel();
  if (vipItemState_BP != State::Lock) return;
  t_VipTips->SetText(Texts::Get(HowToGetThere));
  go_VipTips->SetActive(true);
}

}  // namespace tansy
