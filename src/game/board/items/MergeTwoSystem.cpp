#include "game/board/items/MergeTwoSystem.h"

#include "game/board/record/MergeLevelManager.h"
#include "game/board/view/MergeItem.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

void MergeTwoSystem::Init() {
  LoadData_DoubleEnergy();
  HasInitSuccess() = true;
}

void MergeTwoSystem::LoadData_DoubleEnergy() {
  flags_->on = SaveUtils::GetBool("MergeTwo_DoubleEnergy");
  flags_->unlocked = SaveUtils::GetBool("MergeTwo_UnlockDoubleEnergy");
}

void MergeTwoSystem::SetShowUnlockDoubleEnergy() {
  flags_->unlocked = true;
  SaveUtils::SetBool("MergeTwo_UnlockDoubleEnergy", true);
}

void MergeTwoSystem::SetDoubleEnergy(bool active) {
  if (flags_->on == active) return;
  flags_->on = active;
  SaveUtils::SetBool("MergeTwo_DoubleEnergy", active);
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  if (!board) return;
  for (const auto& [cell, item] : board->itemDataDict)
    if (item->ItemGO) {
      item->ItemGO->RefreshDoubleEnergyIcon();
      item->ItemGO->RefreshChargeAndClockState();
    }
}

}  // namespace tansy
