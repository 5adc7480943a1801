#include "game/board/rewards/RewardBoxManager.h"

#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;

namespace {

const std::string SaveKey = "RewardBox_Reward2";

}  // namespace

void RewardBoxManager::AddRewardItem(const std::string& levelName, const MergeRewardItem& rewardItem,
                                     bool /*refresh*/) {
  if (rewardItem.name.empty() || rewardItem.num < 1) return;
  std::vector<std::string>& waiting = rewardItemDic[levelName];
  waiting.insert(waiting.end(), static_cast<size_t>(rewardItem.num), rewardItem.name);
  SaveData();
}

void RewardBoxManager::SaveData() {
  if (rewardItemDic.Empty())
    SaveUtils::DeleteKey(SaveKey);
  else
    SavedRecord::Save(SaveKey, rewardItemDic);
}

void RewardBoxManager::LoadData() { SavedRecord::Load(SaveKey, rewardItemDic); }

}  // namespace tansy
