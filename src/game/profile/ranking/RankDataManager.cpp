/*
 * Requests the ranking from a cloud function and turns the answer into a sorted, numbered list.
 * `FetchData` hands a non-empty answer to `ReadRanking`, which replaces `rankList` and
 * `currentRank` only after all entries have been parsed. A `JsonError` therefore leaves the
 * previous ranking intact.
 */
#include "game/profile/ranking/RankDataManager.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Numbers.h"
#include "game/board/player/PlayerData.h"
#include "sdk/online/accounts/FirebaseSystem.h"

namespace tansy {

void RankDataManager::FetchData(std::function<void()> done) {
  const auto arrived = [this, done = std::move(done)](const std::string& answer) {
    if (answer.empty()) return;
    try {
      ReadRanking(answer);
    } catch (const JsonError& error) {
      return Log::Warning("The ranking can't be read: " + error.Message());
    }
    if (done) done();
  };
  FirebaseSystem::Instance().ExecuteCloudFunctionAsync("rank_data_init", {}, arrived, nullptr);
}

void RankDataManager::ReadRanking(const std::string& answer) {
  const Json document = Json::Parse(answer);
  const Json* const ranking = document.Find("rank_list");
  if (!ranking) return;
  // The list can also arrive as a text that itself contains JSON, which needs a second parse.
  const Json list = ranking->IsText() ? GetToJsonList(ranking->ToText()) : *ranking;
  std::vector<RankData> players;
  for (const Json& entry : list.Elements()) {
    RankData player{.sprName = entry["sprName"].ToText(), .uid = entry["uid"].ToText()};
    if (!TryParseInt32(entry["score"].ToText(), player.score)) player.score = 0;
    players.push_back(std::move(player));
  }
  // Equal scores keep the order of the answer and still get different ranks: the scores 5, 3, 3
  // become 3, 3, 5 with ranks 1, 2, 3.
  std::ranges::stable_sort(players, {}, &RankData::score);
  currentRank = 0;
  for (size_t i = 0; i < players.size(); ++i) {
    players[i].rank_num = static_cast<int32_t>(i) + 1;
    if (players[i].uid == PlayerData::GetLocalPlayerName()) currentRank = players[i].rank_num;
  }
  rankList = std::move(players);
}

RankData RankDataManager::UploadData() const {
  const std::string& account = FirebaseSystem::Instance().FirebaseID();
  return {.uid = account.empty() ? PlayerData::GetLocalPlayerIDDisplay() : account};
}

}  // namespace tansy
