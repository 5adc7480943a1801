#include "game/economy/piggybank/PiggyBankManager.h"

#include <algorithm>

#include "sdk/foundation/core/SavedRecord.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;

namespace {

const std::string SaveKey = "PiggyBankData";

}  // namespace

PiggyBankManager::PiggyBankManager() { SavedRecord::Load(SaveKey, *this); }

void PiggyBankManager::SaveData() { SavedRecord::Save(SaveKey, *this); }

void PiggyBankManager::TryAddGemToPiggyBank() {
  if (curGemNum >= maxNum) return;
  curGemNum = std::min(curGemNum + addNum, maxNum);
  SaveData();
}

}  // namespace tansy
