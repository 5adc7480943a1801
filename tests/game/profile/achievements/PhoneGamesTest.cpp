/*
 * Follows achievements and scores from the game's counters to what the player sees: the notice,
 * the list and the score panel. Notices are shown one after another and disappear by themselves,
 * so the tests let time run between checks.
 */
#include <algorithm>
#include <set>

#include "engine/ui/Text.h"
#include "game/profile/achievements/AchievementList.h"
#include "game/profile/achievements/ArchievementManager.h"
#include "game/profile/achievements/UI_AchievementItem.h"
#include "game/shell/services/GameSocial.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "support/GameTest.h"

namespace tansy {

using Osprey::KestrelSdk;

class PhoneGamesTest : public GameTest {
 protected:
  // The id must exist in the list. The entry is a copy, so it has to be fetched again after
  // progress was made.
  static AchievementEntry Find(const std::string& id) {
    const std::vector<AchievementEntry> all = AchievementList::All();
    return *std::ranges::find(all, id, &AchievementEntry::id);
  }
  std::string Notice() {
    Run(1);
    return Object("UI_AchievementNotice/Plate/t_Text")->Get<Text>()->GetText();
  }
};

TEST_F(PhoneGamesTest, AchievementIsAnnouncedOnceAndListed) {
  ArchievementManager::Instance().TryUpdateGetCoinsArchievement(400);
  EXPECT_EQ(Find("4").done, 400);
  EXPECT_FALSE(Find("4").isEarned);
  ArchievementManager::Instance().TryUpdateGetCoinsArchievement(600);
  GameSocial::Instance()->TryGotFirstEditerAchievement();
  EXPECT_EQ(Notice(), "Coins earned: 1,000");
  Run(3);
  // The second achievement was earned right after the first, and its notice waits until the first
  // is gone.
  EXPECT_EQ(Notice(), "A new look for something in town");
  Run(4);
  EXPECT_TRUE(Eye::FindAll("UI_AchievementNotice").empty());
  GameSocial::Instance()->TryGotFirstEditerAchievement();

  KestrelSdk::Instance().DisplayArchievements();
  Run(1);
  EXPECT_TRUE(Find("4").isEarned);
  EXPECT_TRUE(Find(GameSocial::FirstSkinEdit).isEarned);
  EXPECT_EQ(Object("UIPanel_Achievements/t_Earned")->Get<Text>()->GetText(), "2/28");
  const auto rows = Object("UIPanel_Achievements")->AllInChildren<UI_AchievementItem>();
  // Collects the texts of the rows that aren't earned yet. Inserting a text a second time fails,
  // which reveals two steps of the same achievement.
  std::set<std::string> next;
  for (size_t i = 0; i < rows.size(); ++i) {
    const bool isEarned = rows[i]->Done->Object().ActiveSelf();
    EXPECT_EQ(isEarned, i >= rows.size() - 2)
        << "Earned achievements must be at the end of the list. Wrong row: " << i;
    const std::string text = rows[i]->t_Text->GetText();
    EXPECT_TRUE(isEarned || next.insert(text).second) << "Only the next step must be listed: " << text;
  }
}

TEST_F(PhoneGamesTest, AchievementIsAnnouncedAfterTheNextStartIfTheGameWasClosedBefore) {
  GameSocial::Instance()->TryGotFirstEditerAchievement();
  // Too short for the notice, so it must be remembered across the restart. After it was shown
  // once, a further restart must not repeat it.
  Run(0.1f);
  Restart();
  EXPECT_EQ(Notice(), "A new look for something in town");
  Restart();
  Run(1);
  EXPECT_TRUE(Eye::FindAll("UI_AchievementNotice").empty());
}

TEST_F(PhoneGamesTest, SeveralAchievementsShareOneNotice) {
  // One large sum passes three steps at once, and they are counted in a single notice.
  ArchievementManager::Instance().TryUpdateGetCoinsArchievement(1'000'000);
  EXPECT_EQ(Notice(), "Achievements: 3/28");
  Run(3);
  EXPECT_TRUE(Eye::FindAll("UI_AchievementNotice").empty());
}

TEST_F(PhoneGamesTest, BestScoresAreShown) {
  KestrelSdk::Instance().UpdateLeaderboard("world_exp_rank", 320);
  KestrelSdk::Instance().DisplayLeaderboards();
  Run(1);
  EXPECT_EQ(Object("UIPanel_Scores/t_Score")->Get<Text>()->GetText(), "320");
}

}  // namespace tansy
