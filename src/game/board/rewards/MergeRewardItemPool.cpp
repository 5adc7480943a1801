/*
 * Builds weighted pools and draws from them, and picks what a generator gives or an item wants to
 * eat. A pool keeps a running total of its weights while entries are added, and a draw relies on
 * that total. The two functions that take a pool id leave the draw to `MergeRewardItem` and update
 * the counters in the item's data.
 */
#include "game/board/rewards/MergeRewardItemPool.h"

#include <algorithm>
#include <limits>

#include "base/Log.h"
#include "base/Random.h"
#include "game/board/record/MergeItemData.h"
#include "game/story/tutorials/taps/UI_TutorManager.h"

namespace tansy {

namespace {

/// The generator with which the tutorial teaches merging, and what it gives meanwhile.
const std::string TaughtGenerator = "ConA_4";
const std::vector<std::string> TaughtOutputs = {"A_a1", "A_a1", "A_b1", "A_b1", "A_a1"};

}  // namespace

void MergeRewardItemPool::TryAddMergeRewardItem(MergeRewardItemWithWidget entry) {
  constexpr int64_t least = std::numeric_limits<int32_t>::min(), most = std::numeric_limits<int32_t>::max();
  // Adds in 64 bits and then clamps, because a sum beyond the 32-bit range would overflow.
  totalWeight = static_cast<int32_t>(std::clamp(int64_t{totalWeight} + entry.weight, least, most));
  rewardItemsList.push_back(std::move(entry));
}

MergeRewardItem MergeRewardItemPool::GetRandomRewardItem() const {
  if (rewardItemsList.empty()) {
    Log::Error("prefabList is empty");
    return {};
  }
  // A lone entry is returned whatever its weight, even 0.
  if (rewardItemsList.size() == 1) return rewardItemsList.front().rewardItem;
  if (totalWeight < 1) return {};
  const int32_t drawn = Random::Int(1, totalWeight);
  int64_t sum = 0;
  // With weights 1 and 3, the total is 4: a drawn 1 gives the first entry, 2 to 4 the second.
  for (const MergeRewardItemWithWidget& entry : rewardItemsList)
    if ((sum += entry.weight) >= drawn) return entry.rewardItem;
  return {};
}

MergeRewardItem MergeRewardItemPool::FindItemFromPool(const std::string& pondId, MergeItemData& item) {
  // A negative count is read as 0; cast directly, it would become a huge index.
  const auto given = static_cast<size_t>(std::max(0, item.poolSpawnCount));
  if (UI_TutorManager::IsTutoring() && item.PrefabName == TaughtGenerator && given < TaughtOutputs.size()) {
    ++item.poolSpawnCount;
    return {TaughtOutputs[given], 1, ""};
  }
  item.poolSpawnCount = 0;
  return MergeRewardItem::GetRandomItem(pondId);
}

std::string MergeRewardItemPool::FindSwallowPrefabFromPool(const std::string& pondId, MergeItemData& item) {
  item.swallowCount = 0;
  return MergeRewardItem::GetRandomName(pondId);
}

}  // namespace tansy
