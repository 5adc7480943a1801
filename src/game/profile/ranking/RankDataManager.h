#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "base/Json.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// One player in the ranking.
struct RankData {
  /// From 1.
  int32_t rank_num = 0;
  /// The player's picture.
  std::string sprName;
  std::string uid;
  int32_t score = 0;
};

/// The ranking of all players, as the cloud tells it. The lowest score comes
/// first.
class RankDataManager : public Singleton<RankDataManager> {
 public:
  /// The player's own; 0 when he isn't in the list.
  int32_t currentRank = 0;
  std::vector<RankData> rankList;
  std::vector<MergeRewardItem> rankRewards;
  int32_t myRankScore = 0;

  /// Asks the cloud, and calls back once there is a new list.
  void FetchData(std::function<void()> done = nullptr);
  static Json GetToJsonList(const std::string& text) { return Json::Parse(text); }
  /// The player's own entry. No service takes it.
  RankData UploadData() const;
  /// A place in it earns nothing.
  void GivePlayerReward() {}

 private:
  void Take(const std::string& answer);
};

}  // namespace tansy
