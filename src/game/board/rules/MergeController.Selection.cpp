// The part of `MergeController` that shows the frame around the selected item, and the hints that appear when
// the player does nothing for some seconds.

#include "game/board/rules/MergeController.h"

#include <algorithm>

#include "engine/core/Node.h"
#include "engine/core/SceneObject.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Canvas.h"
#include "game/board/AroundBoard.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/board/rules/UIMergeBase.h"
#include "game/board/view/MergeItem.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/manager/GameManager.h"

namespace tansy {

// Any call ends the chance to undo a sale, even one that selects the same item again or passes
// null, because it clears `isRevoking`. `SpawnWithoutTap` may then fill free cells again. Code
// that wants `isFromStrip` to be true has to set it after this call.
void MergeController::SetCurrentSelectData(const ItemRef& item) {
  currentSelectItemData = item;
  isRevoking = isFromStrip = false;
  if (uiMergeBase) uiMergeBase->RefreshSelectItemInfo();
}

void MergeController::ShowWithTween_BoxSelected(Vec3 worldPos, std::function<void()> completeCallBack,
                                                bool needFirstShrink, float delay) {
  if (!selectBox) return;
  const Ref<Node> frame = selectBox->GetNode();
  frame->SetPosition(worldPos);
  frame->Object().SetActive(true);
  // A hide that is still running would switch the frame off again when it completes. It may also
  // have left the frame half transparent, so the alpha is reset too.
  selectBoxSequence.Stop();
  selectBox->SetAlpha(1);
  frame->SetLocalScale(1);

  Sequence steps;
  if (delay > 0) steps.AppendPause(delay);
  const auto scale = [&](float to, float seconds) {
    steps.Append(Tween::Scale(frame, to, seconds).Ease(Ease::OutQuad));
  };
  // Without a delay, the fades run alongside the scaling: the frame vanishes within 0.05 s,
  // returns between 0.2 s and 0.25 s, and settles at its normal size after 0.12 + 0.23 + 0.15 =
  // 0.5 s. The other variant takes 0.36 s and doesn't blink.
  if (needFirstShrink) {
    scale(0.8f, 0.12f);
    scale(1.1f, 0.23f);
    scale(1, 0.15f);
    steps.Insert(0, Tween::Alpha(selectBox, 0, 0.05f).Ease(Ease::OutQuad));
    steps.Insert(0.2f, Tween::Alpha(selectBox, 1, 0.05f).Ease(Ease::OutQuad));
  } else {
    scale(1.1f, 0.18f);
    scale(1, 0.18f);
  }
  // The breathing starts only now, because it scales the same node and stops the other tweens on
  // it.
  selectBoxSequence = steps.OnComplete(this, [this, done = std::move(completeCallBack)] {
    SelectBoxBreathEffect();
    if (done) done();
  });
}

// The frame stays active until the fade ends, about 0.13 s later. The callback then restores the
// alpha, so that the hidden frame isn't left transparent.
void MergeController::HideWithTween_BoxSelected() {
  if (!selectBox) return;
  selectBoxSequence.Stop();
  selectBox->SetAlpha(1);
  selectBoxSequence = Sequence()
                          .AppendPause(0.05f)
                          .Append(Tween::Alpha(selectBox, 0, 0.08f).Ease(Ease::OutQuad))
                          .OnComplete(this, [this] {
                            selectBox->Object().SetActive(false);
                            selectBox->SetAlpha(1);
                          });
}

// Hides the frame at once, without a fade, as `CleanMap` needs. It switches the frame off itself,
// since the completed sequence may have been one that shows the frame.
void MergeController::StopTween_BoxSelected() {
  if (!selectBox) return;
  selectBoxSequence.Complete();
  selectBox->Object().SetActive(false);
  selectBox->SetAlpha(1);
}

void MergeController::SelectBoxBreathEffect() {
  if (!selectBox) return;
  const Ref<Node> frame = selectBox->GetNode();
  breachBoxSequence.Stop();
  Tween::StopAll(Ref<Component>(*frame));
  frame->SetLocalScale(1);
  breachBoxSequence = Sequence()
                          .Append(Tween::Scale(frame, 1.1f, 0.4f).Ease(Ease::InOutSine))
                          .Append(Tween::Scale(frame, 1, 0.4f).Ease(Ease::InOutSine))
                          .Delay(0.5f)
                          .Loops(-1);
}

void MergeController::SellSelectedItem() {
  // The item stays selected after the sale, so this function can be called again for an item that
  // is already gone. Comparing it with the item now on its cell makes such a call do nothing.
  const ItemRef item = currentSelectItemData;
  if (!item || ItemAt(item->GridPos) != item) return;
  isRevoking = true;
  TakeFromBoard(item);
}

void MergeController::HintMerge() {
  const auto board = Board();
  if (!board || UI_TutorManager::IsTutoring()) return;
  itemList.clear();
  for (const auto& [cell, item] : board->itemDataDict) itemList.push_back(item);

  // Looks for the best two items that can merge. Prefers items without the mark for tasks (see
  // `MergeItem::IsTaskItem`), and then pairs with one locked item, since merging unlocks it. Never suggests
  // two free items that have the mark.
  ItemRef first, second;
  // Ranks: 4 for an unmarked pair with one locked item, 3 for an unmarked free pair, 2 for a
  // marked pair with one locked item, 1 for a marked free pair. Nothing beats 4, so both loops
  // stop there. Among equal ranks, the first pair found stays.
  int best = 0;
  for (size_t i = 0; i < itemList.size() && best < 4; ++i) {
    const ItemRef& one = itemList[i];
    if (!one->ItemGO || !one->CanMerge()) continue;
    for (size_t j = i + 1; j < itemList.size() && best < 4; ++j) {
      const ItemRef& other = itemList[j];
      if (other->PrefabName != one->PrefabName || !other->ItemGO || !other->CanMerge() ||
          (one->IsLocked && other->IsLocked))
        continue;
      const bool isWanted = one->ItemGO->IsTaskItem() || other->ItemGO->IsTaskItem();
      const int rank = (isWanted ? 1 : 3) + (one->IsLocked != other->IsLocked ? 1 : 0);
      if (rank <= best) continue;
      best = rank;
      first = one;
      second = other;
    }
  }
  // Rank 1 is dropped here, as is 0, which means that no pair was found. The equal positions tell
  // `ChickTutorTips` that there is no merge to show, but it may still point at something else.
  if (best < 2) return ChickTutorTips(Vec3(0), Vec3(0));
  first->ItemGO->PlayTween_CanMerge2(second->ItemGO->spriteRootTran);
  second->ItemGO->PlayTween_CanMerge2(first->ItemGO->spriteRootTran);
  HintItemData = first;
  // The finger should move from the free item to the locked one. Pairs of two locked items were
  // skipped above, so `first` is free after the swap.
  if (first->IsLocked) std::swap(first, second);
  ChickTutorTips(PlaceOf(first), PlaceOf(second));
}

// Compares template names rather than items, so touching any item of the hinted kind ends the
// hint. `itemList` dates from the last search and may contain items that have since lost their
// view.
void MergeController::TryKillMergeTween(const ItemRef& item) {
  if (!HintItemData || !item || HintItemData->PrefabName != item->PrefabName) return;
  for (const ItemRef& hinted : itemList)
    if (hinted->PrefabName == item->PrefabName && hinted->ItemGO) hinted->ItemGO->KillPlayTween_CanMerge();
}

namespace {

bool GetsTutorTips() {
  const Ref<GameManager> game = GameManager::Instance();
  return game && game->playerData && game->playerData->CurrentExpLevel <= MergeController::tipCloseLv;
}

}  // namespace

// Only the first step that applies is shown: building, then a completed order, then the reward
// box, then the merge.
void MergeController::ChickTutorTips(Vec3 startPos, Vec3 endPos) {
  const auto board = Board();
  if (!board || !uiMergeBase || !GetsTutorTips()) return;
  if (Around->canBuild()) return uiMergeBase->TutorTipClick("taskComplete");
  const auto& orders = TaskOrderSystem::Instance().currentList;
  if (std::ranges::any_of(
          orders, [](const auto& order) { return !order->needItems.empty() && order->isCompleteAll; }))
    return uiMergeBase->TutorTipClick("orderCompelete");
  // The reward box only counts if its item would find room. The search may start anywhere, since
  // only its success matters, not the cell.
  Cell free;
  if (RewardBoxManager::Instance().GetLeftRewardNum(board->LevelName) > 0 &&
      TryGetNearEmptyGrid({1, 1}, free))
    return uiMergeBase->TutorTipClick("rewardStore");
  if (glm::length(endPos - startPos) < 1e-5f) return TryStopTutorTips();
  uiMergeBase->TutorTipMove(Vec2(startPos), Vec2(endPos));
}

void MergeController::TryStopTutorTips() {
  if (uiMergeBase && GetsTutorTips()) uiMergeBase->StopTutorTip();
}

}  // namespace tansy
