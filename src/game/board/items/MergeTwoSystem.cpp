/*
 * Keeps the double energy flags in memory and in the save data. Loading copies the saved values to
 * memory, and each setter writes to both places. Flipping the switch also refreshes the items on
 * the open board.
 */
#include "game/board/items/MergeTwoSystem.h"

#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/view/MergeItem.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

namespace {

const std::string OnKey = "MergeTwo_DoubleEnergy", UnlockedKey = "MergeTwo_UnlockDoubleEnergy";

}  // namespace

void MergeTwoSystem::Init() {
  LoadData_DoubleEnergy();
  HasInitSuccess() = true;
}

// Needs the player's level: before it is loaded, `Level` returns 0 or 1, which is below 11, and
// both saved keys would be deleted.
void MergeTwoSystem::LoadData_DoubleEnergy() {
  // Switches double energy off if the player's level is too low for it, which can happen after a restore from
  // the cloud.
  if (PlayerData::Level() < UnlockDoubleEnergyLevel)
    for (const std::string& key : {OnKey, UnlockedKey}) SaveUtils::DeleteKey(key);
  flags_->on = SaveUtils::GetBool(OnKey);
  flags_->unlocked = SaveUtils::GetBool(UnlockedKey);
}

void MergeTwoSystem::SetShowUnlockDoubleEnergy() {
  flags_->unlocked = true;
  SaveUtils::SetBool(UnlockedKey, true);
}

void MergeTwoSystem::SetDoubleEnergy(bool active) {
  if (flags_->on == active) return;
  flags_->on = active;
  SaveUtils::SetBool(OnKey, active);
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  // The switch is already saved at this point; without an open board there is nothing to redraw.
  if (!board) return;
  for (const auto& [cell, item] : board->itemDataDict)
    if (item->ItemGO) {
      item->ItemGO->RefreshDoubleEnergyIcon();
      item->ItemGO->RefreshChargeAndClockState();
    }
}

}  // namespace tansy
