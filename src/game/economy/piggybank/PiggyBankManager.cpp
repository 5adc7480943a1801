/*
 * Keeps the number of gems in the piggy bank and saves it after each change. Finished building
 * tasks add gems, and the panel unlocks the bank and empties it. `PiggyBankDefinition::Init` has
 * to run before `LoadData`, because a new bank and the limits both come from the definition.
 */
#include "game/economy/piggybank/PiggyBankManager.h"

#include <algorithm>
#include <utility>

#include "game/economy/piggybank/PiggyBankDefinition.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/tasks/AtTaskDone.h"
#include "game/story/tasks/TaskConfig.h"
#include "sdk/foundation/core/ReadFromCloud.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;

namespace {

const std::string SaveKey = Consts::SaveKey_PiggyBankData;

// The manager is looked up when a task is done, not when this static object is created. Tasks that
// build nothing add no gems.
const AtTaskDone GemOfTask({.turn = 10, .take = [](const TaskItem& task) {
                              if (task.isBuild) PiggyBankManager::Instance().TryAddGemToPiggyBank();
                            }});

}  // namespace

void PiggyBankManager::LoadData() {
  PiggerBankData& bank = *this;
  if (SaveUtils::HasKey(SaveKey)) {
    SavedRecord::Load(SaveKey, bank);
    KeepInBounds();
    return;
  }
  const PiggyBankDefinition& definition = *PiggyBankDefinition::PiggyBankDef;
  // A new bank is locked and already contains the initial gems, 150 with the current definition.
  bank = {false, definition.initialNum, definition.maxNum};
  SaveData();
}

void PiggyBankManager::KeepInBounds() {
  // With a definition that is still empty, the maximum is 0, and this would wipe the loaded gems.
  curGemNum = std::clamp(curGemNum, 0, PiggyBankDefinition::PiggyBankDef->maxNum);
}

void PiggyBankManager::SaveData() const {
  SavedRecord::Save(SaveKey, static_cast<const PiggerBankData&>(*this));
}

void PiggyBankManager::TryAddGemToPiggyBank() {
  const PiggyBankDefinition& definition = *PiggyBankDefinition::PiggyBankDef;
  if (curGemNum >= definition.maxNum) return;
  // The last addition can be smaller: at 298 of 300, only 2 gems are added instead of 5, and the
  // town shows 2.
  const int32_t added = std::min(definition.addNum, definition.maxNum - curGemNum);
  curGemNum += added;
  if (const Ref<UIPanel_LevelSelect> town = GameManager::Instance()->uIPanel_LevelSelect)
    town->AddEffectCount("PigBank", std::to_string(added));
  SaveData();
}

void PiggyBankManager::TryGetReward() {
  if (curGemNum <= 0) return;
  // The bank is emptied before `Add` runs, so a repeated call finds 0 gems and returns above.
  Currencies::Add(CurrencyID::Gems, std::exchange(curGemNum, 0), "piggyBank", true);
  SaveData();
}

void PiggyBankManager::BuyPiggyBank() {
  hasBuyPiggyBank = true;
  SaveData();
}

void PiggyBankManager::SetSaveDataFromFirestore(const Json& record) {
  if (!record.IsObject()) return;
  Osprey::SaveData::ReadFromCloud<PiggerBankData>(*this, record, "the piggy bank");
  // Comes before saving, so that a count outside the limits isn't written to the device.
  KeepInBounds();
  SaveData();
}

}  // namespace tansy
