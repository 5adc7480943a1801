#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "base/Json.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// An entry of the ranking.
struct RankData {
  /// The player's rank, from 1.
  int32_t rank_num = 0;
  /// Name of the player's portrait.
  std::string sprName;
  std::string uid;
  int32_t score = 0;
};

/// The ranking of all players, which is loaded from the cloud. The player with the lowest score has rank 1.
/// Unused by this game.
class RankDataManager : public Singleton<RankDataManager> {
 public:
  /// The rank of the local player; 0 if they aren't in the list.
  int32_t currentRank = 0;
  std::vector<RankData> rankList;
  std::vector<MergeRewardItem> rankRewards;
  int32_t myRankScore = 0;

  /// Loads the ranking from the cloud, then calls `done`. If the request fails or the response can't be read,
  /// `done` isn't called.
  void FetchData(std::function<void()> done = nullptr);
  static Json GetToJsonList(const std::string& text) { return Json::Parse(text); }
  /// Returns an entry that contains only the id of the local player. Despite its name, uploads nothing.
  RankData UploadData() const;
  /// Does nothing, because no rewards are granted for a rank.
  void GivePlayerReward() {}

 private:
  void ReadRanking(const std::string& answer);
};

}  // namespace tansy
