// The part of `MergeController` that runs once a second and applies the effects of time to the items on the
// open board.

#include "game/board/rules/MergeController.h"

#include "engine/audio/AudioClip.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/items/MergeItemKind.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/view/MergeItem.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

void MergeController::Tick() {
  using Step = void (MergeController::*)(const ItemRef&);
  for (const ItemRef& item : ItemsOnBoard()) {
    item->RestartImpossibleTimers();
    for (const Step step : {&MergeController::SpawnWithoutTap, &MergeController::EndIfItsTimeIsOver,
                            &MergeController::CatchUpCharges}) {
      // Skips the remaining steps for this item if it is no longer on its cell. A previous step or another
      // item may have removed it.
      if (!item->Definition || ItemAt(item->GridPos) != item) break;
      (this->*step)(item);
    }
  }
  const auto board = Board();
  if (!board) return;
  // Ends the effect of buffs that are no longer on the board, for instance because the player has put them
  // into the bag.
  IsInNoCDTime = IsInNoCDTime && FindBuff(MergeItemCategoryType::nocdbuff);
  hasExtraRewardBuff = hasExtraRewardBuff && FindBuff(MergeItemCategoryType::giftbuff);
  // Bursts the bubbles whose time is over. Usually, the view of a bubble does this. If there is no view, this
  // loop does it, one second later.
  const DateTime late = TimerSystem::UtcNow().AddSeconds(-1);
  const std::vector<ItemRef> bubbles = board->bubbleDataList;
  for (const ItemRef& bubble : bubbles) {
    bubble->RestartImpossibleTimers();
    if (bubble->bubbleDieTime < late && CreateBubbleItemByLocalData(bubble))
      board->RemoveDataFromBubbleList(bubble);
  }
}

void MergeController::SpawnWithoutTap(const ItemRef& item) {
  const MergeItemDefinition& definition = *item->Definition;
  const MergeItemKind& kind = MergeItemKind::Of(definition.CategoryType);
  if (!item->IsFree() || isRevoking || (item->ItemGO && !item->ItemGO->canSpawn) || !kind.givesByItself ||
      (kind.eats && item->canSwallow))
    return;
  if (item->chargeRemainUseTimes_Auto <= 0 && item->totalChargedCount_Auto <= 0)
    return kind.eats ? item->ResetCanSwallow() : item->TryRefreshChargeDate_ByAutoContainer();

  const std::string output = MergeRewardItem::GetRandomName(definition.autoSpawnPrefab);
  Cell cell;
  if (!TryGetNearEmptyGrid(item->GridPos, cell) ||
      !CreateItem_FlyToGrid(output, PlaceOf(item), cell, /*inbubbleSecond=*/0, /*isLocked=*/false,
                            /*selected=*/false, /*deafaultJump=*/false))
    return;
  AudioManager::PlayEffect(&AudioClipSO::Produce);
  item->SpawnOneItem_ByAutoContainer();
  if (definition.NeedEnergy && CanAffordEnergy(false, 1))
    Currencies::Spend(CurrencyID::Energy, 1,
                      "AutoSpawn" + EnumText(MergeLevelManager::Instance().CurrentLevelType()));
  if (kind.eats && item->IsSpawnFinish_BySwallowZ())
    RemoveUsedUp(item);
  else if (currentSelectItemData == item)
    SetCurrentSelectData(item);
}

void MergeController::EndIfItsTimeIsOver(const ItemRef& item) {
  const MergeItemDefinition& definition = *item->Definition;
  if (item->IsInBubble && !item->IsInBox && item->bubbleDieTime <= TimerSystem::UtcNow())
    ReplaceExpired(item, definition.BubbleDieOutputPrefab);
  else if (item->CheckBoosterDie())
    ReplaceExpired(item, definition.DieCreatePrefab);
  else if (item->dieEndTime <= TimerSystem::ServerUtcNow()) {
    ReplaceExpired(item, "");
    // If the item was a buff, ends its effect now. Usually, a timer does this, but it may fire too late if
    // the clock was changed.
    CheckHasNoCDBuff();
    CheckHasExtraOrderRewardBuff();
  }
}

void MergeController::ReplaceExpired(const ItemRef& item, const std::string& successor) {
  const Cell cell = item->GridPos;
  Board()->ChangeItemData(cell, nullptr, true);
  if (item->ItemGO && item->IsInBubble)
    item->ItemGO->ShowBubbleBrokeEffect(true);
  else if (item->Definition->CategoryType == MergeItemCategoryType::booster)
    ReleaseView(item);
  else if (item->ItemGO)
    item->ItemGO->RefreshDestoryEffect();
  // Selects the item that replaces this one. If nothing replaces it, its own selection ends.
  if (CreateItem_InGridDirectly(successor, cell, true) || currentSelectItemData != item) return;
  HideWithTween_BoxSelected();
  SetCurrentSelectData(nullptr);
}

void MergeController::CatchUpCharges(const ItemRef& item) {
  if (!item->IsFree()) return;
  item->CheckAffectByBooster();
  if (const auto passTime = MergeItemKind::Of(item->Definition->CategoryType).passTime) passTime(*item);
}

}  // namespace tansy
