#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "game/board/rewards/MergeRewardItem.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Items that the player owns but that have no place on the board yet: one queue for each
/// board, the oldest first, saved after every change. The board screen takes them out.
class RewardBoxManager : public Singleton<RewardBoxManager> {
 public:
  /// By the board's level name. An item that was granted three times stands there three times.
  OrderedMap<std::string, std::vector<std::string>> rewardItemDic;

  /// With `refresh` an open board shows it at once.
  void AddRewardItem(const std::string& levelName, const MergeRewardItem& rewardItem, bool refresh);
  void SaveData();
  void LoadData();
};

}  // namespace tansy
