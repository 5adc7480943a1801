/*
 * Carries out a tap on a board item. `OnClickSelectItem` selects the item, then stores it as a
 * tool, uses it up, starts it, enters the portal or treats it as a generator, depending on its
 * kind. The spawn methods read the generator from `currentSelectItemData`, so the selection must
 * be set before they run. `UseGenerator` hands them a callback that takes one charge, and for a
 * board item they call it only after that item has been placed. Energy follows the same pattern:
 * it is checked at the start and spent at the end.
 */
#include "game/board/rules/MergeController.h"

#include <algorithm>
#include <cmath>

#include "base/Random.h"
#include "engine/core/Node.h"
#include "game/board/AroundBoard.h"
#include "game/board/items/MergeItemChain.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/items/MergeItemKind.h"
#include "game/board/items/MergeTwoSystem.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/UIMergeBase.h"
#include "game/board/view/MergeItem.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/InternalShopData.h"
#include "game/shell/panels/UIPanel_TransitionAnimation.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/rewards/MergeRewardItemPool.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Category = MergeItemCategoryType;
using Osprey::SaveData::SaveUtils;

// Compares template names, so a tool is recognised whichever definition object the item refers to.
bool MergeController::IsTool(const MergeItemData& item) {
  const auto tools = MergeItemDefinition::GetCanShowListInToolBag();
  return std::ranges::any_of(tools, [&](const auto& tool) { return tool->PrefabName == item.PrefabName; });
}

// Ignores an item that has left its cell since the view was tapped. An item that isn't free only
// makes a sound and doesn't become the selected one.
void MergeController::OnClickSelectItem(ItemRef item) {
  if (!item || !item->Definition || ItemAt(item->GridPos) != item) return;
  if (!item->IsFree()) return AudioManager::PlayEffect(&AudioClipSO::Tap_Eliminate);
  // Selects the tapped item. The selection may still refer to an older item that was on the same cell and had
  // the same template name.
  currentSelectItemData = item;
  // Shows the info bar with the item in place of the strip of stored items.
  isFromStrip = false;
  // Comes before the switch, so a tool goes into its bag whatever its category is.
  if (IsTool(*item)) return PutIntoToolBag(item);
  switch (item->Definition->CategoryType) {
    case Category::consumable: {
      AudioManager::PlayEffect(&AudioClipSO::Use_Coins);
      // Reads the position while the view still exists, since `UseUp` releases it. The reward then
      // starts from where the player saw the item.
      const Vec3 place = PlaceOf(item);
      UseUp(item);
      return GrantRewards({item->Definition->Strength}, "consumable", place, MergeLevelManager::MapName_Main);
    }
    case Category::booster:
      AudioManager::PlayEffect(&AudioClipSO::Tap_Eliminate);
      // The first tap starts the booster. Further taps don't extend its time.
      if (!item->IsBoosterStart()) item->StartUpBooster();
      return;
    case Category::timeBoster:
      AudioManager::PlayEffect(&AudioClipSO::Tap_Eliminate);
      // Starts the effect from the item's cell before the item is removed. The cooldowns are
      // shortened last, by the number of seconds in its definition.
      ShowTimeBoosterEffect(item->GridPos);
      UseUp(item);
      return Board()->ClearMapItemCD(item->Definition->SpeedUpSenconds);
    case Category::portal:
      return UsePortal(item);
    default:
      return UseGenerator(item);
  }
}

// The caller has already found the item on the board, so the board exists. The view isn't released
// here, because it still has to fly to the bag.
void MergeController::PutIntoToolBag(const ItemRef& item) {
  const auto board = Board();
  SetCurrentSelectData(nullptr);
  board->AddToToolsPackList(item);
  board->ChangeItemData(item->GridPos, nullptr, true);
  if (item->ItemGO) item->ItemGO->PlayTween_FlyingToStore();
}

void MergeController::UseUp(const ItemRef& item) {
  TakeFromBoard(item);
  HideWithTween_BoxSelected();
  SetCurrentSelectData(nullptr);
}

// A kind without `takeCharge` can't produce anything, so the tap ends with a sound and the
// selection.
void MergeController::UseGenerator(const ItemRef& item) {
  const MergeItemKind& kind = MergeItemKind::Of(item->Definition->CategoryType);
  if (!kind.takeCharge) return AudioManager::PlayEffect(&AudioClipSO::Tap_Eliminate);

  bool canGive = item->CanSpawnItem_WithClick();
  // While `IsInNoCDTime` is set, a container can give even if its own check refuses.
  if (kind.category == Category::container) canGive |= IsInNoCDTime;
  // Generators with `Charges::Both` store items for taps separately from items that they give on their own. A
  // tap only gives items that are stored for taps.
  if (kind.charges == MergeItemKind::Charges::Both)
    canGive = item->chargeRemainUseTimes > 0 || item->totalChargedCount > 0;
  // The sound depends on the generator alone. It says nothing about whether there is energy or a
  // free cell.
  AudioManager::PlayEffect(canGive ? &AudioClipSO::Produce : &AudioClipSO::Tap_Eliminate);
  if (canGive) {
    // Taking the charge is left to the spawn method, so a tap that fails for lack of energy or
    // space costs no charge.
    const auto takeCharge = [item, take = kind.takeCharge] { ((*item).*take)(); };
    if (kind.isFinite && item->Definition->SecondCategoryType == Category::chest)
      SpawnRandomItem_ByChest(item->ItemGO, takeCharge);
    else
      SpawnRandomItem_WithClick(item->ItemGO, takeCharge, kind.givesLocked);
  }
  // Keeps a closed chest on the board, even if `isUsedUp` would return true. Some chests store no items, but
  // still give one reward after they have been opened.
  const bool mayEnd = canGive || (kind.isFinite && !item->NeedOpenDelay() && !item->IsInOpenDelay());
  // Asks `isUsedUp` only after the spawn, so that a charge taken by this tap is counted. If the
  // item stays, the info bar is refreshed to show its new state.
  if (mayEnd && kind.isUsedUp && ((*item).*kind.isUsedUp)())
    RemoveUsedUp(item);
  else if (uiMergeBase)
    uiMergeBase->RefreshSelectItemInfo();
}

// Clears the cell first, because `DieCreatePrefab` may put a successor on it. The view of a
// `modelSwitch` item is released directly, while other views play their destruction effect.
void MergeController::RemoveUsedUp(const ItemRef& item) {
  const Cell cell = item->GridPos;
  Board()->ChangeItemData(cell, nullptr, true);
  if (item->Definition->CategoryType == Category::modelSwitch)
    ReleaseView(item);
  else if (item->ItemGO)
    item->ItemGO->RefreshDestoryEffect();
  if (item->Definition->IsSpawnPrefabWithDie())
    CreateItem_InGridDirectly(item->Definition->DieCreatePrefab, cell, true);
  // Must follow the creation of the successor, which selects the new item. After a generator is
  // used up, nothing stays selected.
  HideWithTween_BoxSelected();
  SetCurrentSelectData(nullptr);
}

// `clickItem` only determines where the new item starts and where the search for a cell begins;
// everything else comes from the selected item. Each early return happens before the charge and
// the energy are taken.
void MergeController::SpawnRandomItem_WithClick(Ref<MergeItem> clickItem,
                                                const std::function<void()>& completion, bool isLocked) {
  const ItemRef generator = currentSelectItemData;
  if (!generator || !generator->Definition || !generator->IsFree()) return;
  const MergeItemDefinition& definition = *generator->Definition;
  const bool isDoubleMode =
      definition.NeedEnergy && definition.CanUseDoubleEnergy() && MergeTwoSystem::DoubleEnergyType();
  // In double mode, 2 energy is tried first. If that isn't affordable, the tap can still go on
  // with 1.
  const bool isDouble = isDoubleMode && CanAffordEnergy(true, 2);
  if (definition.NeedEnergy && !isDouble && !CanAffordEnergy(true, 1)) return;

  std::string pond = definition.PondId;
  if (definition.CategoryType == Category::modelSwitch)
    pond = generator->modelSwitchChanged ? definition.ModelSwitchPondID2 : definition.ModelSwitchPondID1;
  auto output = MergeItemDefinition::Find(MergeRewardItemPool::FindItemFromPool(pond, *generator).name);
  if (!output) return;
  int32_t cost = 1;
  // The doubled tap gives the next item of the chain for 2 energy. With 1 energy left in double
  // mode, an output that has a next item isn't given at all, while one at the end of its chain is
  // still given for 1.
  if (isDoubleMode && output->ChainObj())
    if (const auto next = output->ChainObj()->GetNextAfter(output)) {
      if (!isDouble) return;
      output = next;
      cost = 2;
    }

  const ItemRef tapped = clickItem && clickItem->ItemData ? clickItem->ItemData : generator;
  Cell cell;
  // On a full board this returns here, so the generator keeps its charge and the player keeps the
  // energy.
  if (!TryGetNearEmptyGrid(tapped->GridPos, cell) ||
      !CreateItem_FlyToGrid(output->PrefabName, PlaceOf(tapped), cell, /*inbubbleSecond=*/0, isLocked,
                            /*selected=*/false, /*deafaultJump=*/false))
    return;
  if (completion) completion();
  if (definition.NeedEnergy) {
    const MergeLevelType level = MergeLevelManager::Instance().CurrentLevelType();
    // Without a current level type, no energy is spent. Otherwise, the type's name is passed along
    // as the reason.
    if (level != MergeLevelType::none) Currencies::Spend(CurrencyID::Energy, cost, EnumText(level));
    TrickEnergyExertion(cost);
  }
  ++produceNum;
}

// Pays currencies straight to the player, so it needs no free cell and works on a full board. For
// the same reason, the charge can be taken before the rewards are given.
void MergeController::SpawnRandomItem_ByChest(Ref<MergeItem> clickItem,
                                              const std::function<void()>& completion) {
  const ItemRef chest = currentSelectItemData;
  if (!chest || !chest->Definition || !chest->IsFree() ||
      chest->Definition->SecondCategoryType != Category::chest)
    return;
  const MergeItemDefinition& definition = *chest->Definition;
  std::vector<MergeRewardItem> rewards;
  // Both bounds must be at least 1. Bounds of 2 and 5 add a random amount from that range, while 0
  // and 5 add nothing.
  const auto pay = [&](const char* currency, int32_t least, int32_t most) {
    if (least >= 1 && most >= 1) rewards.push_back({currency, Random::Int(least, most), ""});
  };
  pay("Gems", definition.GemsAmount_Min, definition.GemsAmount_Max);
  pay("Energy", definition.EnergyAmount_Min, definition.EnergyAmount_Max);
  ++produceNum;
  if (completion) completion();
  const ItemRef tapped = clickItem && clickItem->ItemData ? clickItem->ItemData : chest;
  GrantRewards(rewards, "merge_item_chest", PlaceOf(tapped), Board()->LevelName);
}

// The rewards appear as a flight from `worldPos`. A `GameManager` must exist.
void MergeController::GrantRewards(const std::vector<MergeRewardItem>& rewards, const std::string& reason,
                                   Vec3 worldPos, const std::string& levelName) {
  GameManager::Instance()->Give({.rewards = rewards,
                                 .reason = reason,
                                 .show = RewardShow::Flight,
                                 .from = worldPos,
                                 .board = levelName});
}

// Only checks the energy and never spends it. On failure, a tutorial or a panel may open, but the
// result is false even if the player then buys energy.
bool MergeController::CanAffordEnergy(bool showUI, int32_t count) {
  if (Currencies::CanAffordOrTip(CurrencyID::Energy, count)) return true;
  // `RunOnce` is reached only if `FirstBuyEnergy` is true. If the tutorial starts, it takes the
  // place of the panel.
  if (!showUI || (PlayerData::FirstBuyEnergy() && UI_TutorManager::RunOnce("NoEnergy"))) return false;
  UISystem& panels = UISystem::Instance();
  // Kept in a member, so that it is known after the call which of the two panels was opened.
  NeedShowNoEnergy = Around->hasFirstOffer();
  if (NeedShowNoEnergy)
    panels.ShowUI(Consts::UIPanel_NovicePackage, UIShowLayer::TopPopup);
  else
    panels.ShowUI(std::make_shared<InternalShopData>(TopResourceType::Energy));
  // The player didn't ask for this panel, and may go on tapping the generator. That would buy something.
  panels.IgnoreTapsBriefly(/*pause=*/0.8);
  return false;
}

// Adds to a saved total that counts only energy used on the main board.
void MergeController::TrickEnergyExertion(int32_t count) {
  const std::string key = Consts::SaveKey_MainLineEnergy;
  if (MergeLevelManager::Instance().CurrentLevelType() == MergeLevelType::mainLine)
    SaveUtils::SetInt(key, SaveUtils::GetInt(key) + count);
}

void MergeController::ShowTimeBoosterEffect(Cell cell) {
  const auto board = Board();
  if (!board) return;
  for (const auto& [place, item] : board->itemDataDict) {
    if (place == cell || !item->ItemGO) continue;
    const auto distance =
        std::hypot(static_cast<float>(place.x - cell.x), static_cast<float>(place.y - cell.y));
    // The value grows with the distance, so the effect spreads outwards. Direct neighbours get 0,
    // and an item 3 columns and 4 rows away, at a distance of 5, gets 0.4.
    item->ItemGO->PlayTween_BoxExpand((distance - 1) * 0.1f);
  }
}

// If the portal isn't open, the item is used up and turned into one coin.
void MergeController::UsePortal(const ItemRef& item) {
  if (!Around->isPortalOpen()) {
    const Vec3 place = PlaceOf(item);
    Board()->ChangeItemData(item->GridPos, nullptr, true);
    if (item->ItemGO) item->ItemGO->RefreshDestoryEffect();
    HideWithTween_BoxSelected();
    SetCurrentSelectData(nullptr);
    return GrantRewards({{"coins", 1, ""}}, "", place, MergeLevelManager::MapName_Main);
  }
  // While the dress-up event runs, the portal stays on the board and can be used again. On the main board, it
  // leads to the event; on any other board, to the main board.
  if (!uiMergeBase || !uiMergeBase->Object().ActiveInScene()) return Around->enterPortal();
  // Read before the panel is hidden, since the callback runs later and must act on the board where
  // the tap happened.
  const bool isOnMainBoard = Board()->LevelType == MergeLevelType::mainLine;
  // Switched off for the change of panels and back on in the callback, after the next panel has
  // been requested.
  UIPanel_TransitionAnimation::needTweenUp = false;
  UISystem::Instance().HideUI(uiMergeBase, nullptr, [isOnMainBoard] {
    if (isOnMainBoard)
      Around->enterPortal();
    else
      MergeLevelManager::Instance().ShowMergePanelByLevelType(MergeLevelManager::MapName_Main);
    UIPanel_TransitionAnimation::needTweenUp = true;
  });
}

}  // namespace tansy
