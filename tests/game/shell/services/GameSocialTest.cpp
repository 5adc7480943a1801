/*
 * Checks how earned achievements reach a games service. The service of the test notes each request
 * and keeps the callback for the list of achievements, so the test decides when the list arrives
 * and what it contains. Earned ids are remembered while no one is signed in, and are reported once
 * the list shows that they are still open.
 */
#include "game/shell/services/GameSocial.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

class GameSocialTest : public EngineTest {
 protected:
  /// A games service that records each request. The test decides when the service responds.
  struct Service : GamesService {
    explicit Service(GameSocialTest& itsTest) : test(itsTest) {}
    bool IsSignedIn() const override { return signedIn; }
    void SignIn(std::function<void(bool, const std::string&)> itsAnswer) override {
      // Signs in at once: the assignment sets the flag and also passes true to the callback.
      itsAnswer(signedIn = true, "");
    }
    void LoadAchievements(std::function<void(const std::vector<Achievement>&)> itsAnswer) override {
      test.Note("load");
      answer = std::move(itsAnswer);
    }
    void ReportProgress(const std::string& id, double percent) override {
      test.Note(id + " " + std::to_string(static_cast<int>(percent)));
    }
    void ShowAchievements() override { test.Note("show"); }

    GameSocialTest& test;
    bool signedIn = false;
    std::function<void(const std::vector<Achievement>&)> answer;
  };
};

TEST_F(GameSocialTest, EarnedAchievementsThatAreStillOpenAreReported) {
  const Ref<GameSocial> social = GameSocial::Instance();
  social->AddCompletedAchievementId("early");
  const auto service = std::make_shared<Service>(*this);
  GamesService::Current() = service;
  social->AddCompletedAchievementId("away");
  EXPECT_TRUE(happened.empty());

  service->signedIn = true;
  social->AddCompletedAchievementId("first");
  social->AddCompletedAchievementId("first");
  social->AddCompletedAchievementId("second");
  // Of the earned ids, only "early" and "first" are open in this list, so only they are reported.
  // "away" and "second" are missing from it, "other" wasn't earned, and "old" becomes known as
  // completed through the list.
  service->answer({{"early", false}, {"first", false}, {"old", true}, {"other", false}});
  EXPECT_TRUE(social->HasCompletedAchievementId("old"));
  EXPECT_EQ(happened, (std::vector<std::string>{"load", "early 100", "first 100"}));

  social->AddCompletedAchievementId("old");
  social->TryGotVisitUnlockSkinAchievement("Bench");
  EXPECT_EQ(happened.size(), 3u);
  // Unlike the bench, this adds a report. Together with "show", the three notes become five.
  social->TryGotVisitUnlockSkinAchievement("EntranceCouch");
  social->ShowAchievementsUI();
  EXPECT_EQ(happened.back(), "show");
  EXPECT_EQ(happened.size(), 5u);
}

TEST_F(GameSocialTest, ShowingAchievementsWithoutAConfigurationDoesntSignIn) {
  GamesService::Current() = std::make_shared<Service>(*this);
  GameSocial::Instance()->ShowAchievementsUI();
  EXPECT_TRUE(happened.empty());
  EXPECT_TRUE(GameSocial::AutoLogin());
  // Pausing the game is enough to turn the automatic login off.
  Engine::Pause();
  EXPECT_FALSE(GameSocial::AutoLogin());
}

}  // namespace
}  // namespace tansy
