/*
 * Tests the ranking panel against a fixed list from the server. The staging hook swaps the text of
 * the server's answer, and the panel is opened twice, so that rows left over from the first time
 * would show up in the count. The sorted data is read from RankDataManager at the end.
 */
#include "game/board/player/PlayerData.h"
#include "game/profile/ranking/LeaderBoardConfig.h"
#include "game/profile/ranking/RankDataManager.h"
#include "game/profile/ranking/UIPanel_Ranking.h"
#include "support/GameTest.h"

namespace tansy {

class UIPanel_RankingTest : public GameTest {};

TEST_F(UIPanel_RankingTest, ReopenedRankingReplacesItsListAndStartsWithTheLowestScore) {
  // The scores come as a number, as a string and not at all. Sorted from the lowest, they are 0,
  // 10 and 30, which puts the local player in second place.
  Phone().Staging = [](NativeSdk::Message& message) {
    if (message.text.starts_with("rank_data_init|"))
      message.text = R"(rank_data_init|{"rank_list": [{"uid": "C", "score": 30}, {"uid": ")" +
                     PlayerData::GetLocalPlayerName() + R"(", "score": "10"}, {"uid": "None"}]})";
  };
  for (int i = 0; i < 2; ++i) {
    Show<UIPanel_Ranking>();
    Run(1);
    EXPECT_EQ(Eye::FindAll("rank_content/text_id").size(), 3u);
    EXPECT_EQ(Eye::FindAll("rank_content/self_bg").size(), 1u);
    Tap({20, 20});
    Run(1);
    EXPECT_TRUE(UISystem::Instance().HasUI()) << "A tap outside the ranking has closed it.";
    Tap("UIPanel_Ranking/btn_Close");
    Run(1);
  }
  const RankDataManager& ranking = RankDataManager::Instance();
  EXPECT_EQ(ranking.rankList[0].uid, "None") << "Players without a score must count as having 0.";
  EXPECT_EQ(ranking.currentRank, 2);
  EXPECT_EQ(LeaderBoardConfig::leaderBoardDic->At(3).front().num, 20);
}

}  // namespace tansy
