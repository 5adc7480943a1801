/*
 * Shows one wishing tree and lets the player harvest it. The state is worked out from the
 * manager's record of the tree and the server's time, then kept in `itemState` for drawing and for
 * the countdown. While the tree ripens, `OnFrame` counts down to the next change of the text and
 * refreshes the tree then. A harvest goes through the manager before the reward is given, and the
 * tree is redrawn shortly after.
 */
#include "game/events/wishing_trees/Item_WishTree.h"

#include "base/Random.h"
#include "engine/assets/Texts.h"
#include "engine/core/Clock.h"
#include "game/events/wishing_trees/UIPanel_WishingTree.h"
#include "game/events/wishing_trees/WishingTreeManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "game/shell/time/MyTimer.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

COMPONENT(Item_WishTree)
MEMBERS_OF(Item_WishTree, img_SpriteBg, btn_GetReward, matureLight, t_CD)

void Item_WishTree::OnCreate() { btn_GetReward->Clicked.Add(this, &Item_WishTree::CollectBtnClick); }

void Item_WishTree::Refresh(const WishingTreeDefinition& tree, Ref<UIPanel_WishingTree> panel) {
  uiPanel_WishingTree = panel;
  definition = tree;
  // Must come before the refresh, which reads the manager's record of this tree.
  WishingTreeManager::Instance().TrySaveData(definition);
  RefreshItemState();
}

// The result is negative once the end time has passed, and 0 if there is no record. Only the check
// for a record in `StateNow` tells a missing tree from a ripe one.
int64_t Item_WishTree::TimeLeft() const {
  const auto record = WishingTreeManager::Instance().ReturnWishTreeData(definition.itemId);
  return record ? record->EndTime.UnixSeconds() - TimerSystem::ServerUtcNow().UnixSeconds() : 0;
}

WishTreeItemState Item_WishTree::StateNow() const {
  const auto record = WishingTreeManager::Instance().ReturnWishTreeData(definition.itemId);
  if (!record) return WishTreeItemState::None;
  // This is checked before the time, so a tree with no harvests left today doesn't look ripe even
  // if its end time has passed.
  if (record->leftOutputTimeToday <= 0) return WishTreeItemState::HasGetAll;
  return TimeLeft() <= 0 ? WishTreeItemState::CanGet : WishTreeItemState::CD;
}

void Item_WishTree::RefreshItemState() {
  itemState = StateNow();
  if (uiPanel_WishingTree) img_SpriteBg->SetSprite(uiPanel_WishingTree->ReturnItemSprite(itemState));
  const bool isRipe = itemState == WishTreeItemState::CanGet, ripens = itemState == WishTreeItemState::CD;
  matureLight->SetActive(isRipe);
  t_CD->Object().SetActive(isRipe || ripens);
  if (isRipe) t_CD->SetText(Texts::Get("Obj/Dungeon/Function2State"));
  if (!ripens) return;
  const int64_t left = TimeLeft(), ofMinute = left % 60;
  // The text has no seconds. During the last minute, it shows 1 minute instead of 0.
  t_CD->SetText(MyTimer::ReturnTextUntilMin(static_cast<int>(std::max<int64_t>(left, 60))));
  // The next refresh is due when the current minute runs out. With 150 seconds left that is in 30
  // seconds, with 120 left in 60. Each refresh reads the server's time again, so errors of the
  // frame times don't add up.
  countDownTime = static_cast<float>(ofMinute == 0 ? 60 : ofMinute);
}

void Item_WishTree::OnFrame() {
  if (itemState != WishTreeItemState::CD || countDownTime <= 0) return;
  countDownTime -= Clock::Dt();
  if (countDownTime <= 0) RefreshItemState();
}

/// Harvests the tree and gives its resource to the player. Checks `StateNow()`, because `itemState` stays
/// `CanGet` for a moment after the harvest, in which the player may tap again.
void Item_WishTree::CollectBtnClick() {
  if (StateNow() != WishTreeItemState::CanGet) return;
  const int32_t count = Random::Int(definition.outputMin, definition.outputMax);
  WishingTreeManager::Instance().TryCollectResources(definition);
  GameManager::Instance()->Give({.rewards = {{definition.resourceName, count, ""}},
                                 .reason = "WishingTree",
                                 .show = RewardShow::Flight,
                                 .from = GetNode().Position()});
  AnalyticsUtil::TrackEvent("wishingtree_claim", definition.resourceName, std::to_string(count), 1);
  CallLater(0.2f, [this] { RefreshItemState(); });
}

}  // namespace tansy
