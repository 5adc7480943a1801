/*
 * Keeps a queue of waiting item names for each board and writes the queues to the save. Additions
 * set two flags, which `EndAddition` turns into one refresh and one save, either at once or when
 * the last `Batch` ends. Reading goes through `VisibleItems`, so hidden items stay queued but are
 * neither counted nor offered. To take an item, a caller gets its name from `TrySpawnItem` and
 * then removes it with `TryDestroyItemAndSaveData`.
 */
#include "game/board/rewards/RewardBoxManager.h"

#include <algorithm>
#include <utility>

#include "base/Guard.h"
#include "base/Log.h"
#include "game/board/AroundBoard.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;

namespace {

const std::string SaveKey = Consts::SaveKey_RewardBox_Reward;

}  // namespace

void RewardBoxManager::AddRewardItem(const std::string& levelName, const MergeRewardItem& rewardItem,
                                     bool refresh) {
  if (rewardItem.name.empty() || rewardItem.num < 1) return;
  std::vector<std::string>& waiting = rewardItemDic[levelName];
  // The count becomes repeated names: 3 of "A_a1" adds three entries, and 5000 adds only 1000.
  waiting.insert(waiting.end(), static_cast<size_t>(WithinLimit(rewardItem).num), rewardItem.name);
  hasAdded_ = true;
  refreshes_ |= refresh;
  if (batches_ == 0) EndAddition();
}

void RewardBoxManager::EndAddition() {
  hasAdded_ = false;
  // The request is cleared even if no board is open, so it doesn't carry over to a later addition.
  const bool refresh = std::exchange(refreshes_, false);
  if (const Ref<MergeController> board = *MergeController::CurrentController; refresh && board) {
    board->RefreshRewardBox();
    board->RefreshTaskTween();
  }
  SaveData();
}

RewardBoxManager::Batch::~Batch() {
  RewardBoxManager& box = Instance();
  // With two nested batches, the inner one only lowers the count from 2 to 1, and the outer one
  // saves. An exception that left a destructor would end the program, so the work runs in
  // `RunGuarded`.
  if (--box.batches_ == 0 && box.hasAdded_) RunGuarded("The reward box", [&box] { box.EndAddition(); });
}

MergeRewardItem RewardBoxManager::WithinLimit(MergeRewardItem reward) {
  if (reward.num > MostAtOnce) {
    Log::Warning(std::to_string(reward.num) + " " + reward.name + " are too many at once. " +
                 std::to_string(MostAtOnce) + " of them come.");
    reward.num = MostAtOnce;
  }
  return reward;
}

std::vector<std::string> RewardBoxManager::VisibleItems(const std::string& levelName) const {
  const std::vector<std::string>* const waiting = rewardItemDic.Find(levelName);
  std::vector<std::string> shown = waiting ? *waiting : std::vector<std::string>();
  std::erase_if(shown, [](const std::string& name) {
    return !MergeItemDefinition::Find(name) || !AssetSystem::Instance().ContainsKey(name);
  });
  // This filters a copy, so card packs reappear in their old places once the album is open again.
  if (!Around->isAlbumOpen()) std::erase_if(shown, Around->isForAlbum);
  return shown;
}

bool RewardBoxManager::HasItemNeedShow() const {
  const std::shared_ptr<MergeMapData> board = MergeLevelManager::Instance().CurrentMapData;
  return board && GetLeftRewardNum(board->LevelName) > 0;
}

bool RewardBoxManager::TrySpawnItem(const std::string& levelName, std::string& name) const {
  const std::vector<std::string> shown = VisibleItems(levelName);
  name = shown.empty() ? "" : shown.front();
  return !shown.empty();
}

int32_t RewardBoxManager::GetLeftRewardNum(const std::string& levelName) const {
  return static_cast<int32_t>(VisibleItems(levelName).size());
}

bool RewardBoxManager::TryDestroyItemAndSaveData(const std::string& levelName, const std::string& itemName) {
  bool isTaken = false;
  if (std::vector<std::string>* const waiting = rewardItemDic.Find(levelName)) {
    // Finds only the first match: taking "A" from A, B, A leaves B, A.
    const auto item = std::find(waiting->begin(), waiting->end(), itemName);
    isTaken = item != waiting->end();
    if (isTaken) waiting->erase(item);
  }
  SaveData();
  return isTaken;
}

void RewardBoxManager::ChearCollectCardItemOnChangeSeason() {
  for (auto& [levelName, waiting] : rewardItemDic) std::erase_if(waiting, Around->isForAlbum);
  SaveData();
}

void RewardBoxManager::SaveData() {
  if (rewardItemDic.Empty())
    SaveUtils::DeleteKey(SaveKey);
  else
    SavedRecord::Save(SaveKey, rewardItemDic);
}

void RewardBoxManager::LoadData() { SavedRecord::Load(SaveKey, rewardItemDic); }

void RewardBoxManager::SetSaveDataFromFirestore(const std::optional<Queues>& queues) {
  if (!queues) return;
  // An empty map from the cloud also replaces the local queues, and `SaveData` then deletes the
  // key. Only nullopt keeps what is there.
  rewardItemDic = *queues;
  SaveData();
}

}  // namespace tansy
