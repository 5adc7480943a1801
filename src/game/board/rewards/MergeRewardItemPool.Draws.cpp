// The functions of `MergeRewardItemPool` that need the board's items. They choose at random what a generator
// gives, and what an item wants to eat.

#include "game/shell/rewards/MergeRewardItemPool.h"

#include <algorithm>

#include "game/board/record/MergeItemData.h"
#include "game/lessons/UI_TutorManager.h"

namespace tansy {

namespace {

/// Name of the generator that the player taps in the tutorial about the board, "FirstEnterMergePage".
const std::string TaughtGenerator = "ConA_4";
/// The first items that `TaughtGenerator` gives while a tutorial runs. They aren't random, so that the player
/// can merge them as the tutorial describes.
const std::vector<std::string> TaughtOutputs = {"A_a1", "A_a1", "A_b1", "A_b1", "A_a1"};

}  // namespace

MergeRewardItem MergeRewardItemPool::FindItemFromPool(const std::string& pondId, MergeItemData& item) {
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
