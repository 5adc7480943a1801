/*
 * Tests the exit panel: which other game it recommends, and how long the game goes on after the
 * exit was confirmed. The recommendation tests feed a list of games to the cross promotion and
 * open the panel repeatedly, since each opening moves on to another game. The exit tests watch or
 * drop the messages of the cloud through the staging hook of the simulated phone and measure the
 * time until the engine is asked to quit.
 */
#include "engine/core/Clock.h"
#include "game/profile/exit/UIPanel_ExitGame.h"
#include "game/profile/exit/UI_MoreGame_Banner.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"
#include "support/GameTest.h"

namespace tansy {

class UIPanel_ExitGameTest : public GameTest {
 protected:
  static void List(const std::string& games) {
    Activity_CrossPromotion::Instance().InitActivity(R"({"duration": 60, "app_info": [)" + games + "]}");
  }
  /// Opens the panel, and returns the name of the game that it recommends, or "none".
  std::string Game() {
    // The name must be read while the panel is open. The second after the tap lets the panel close
    // before the next call opens it again.
    const Ref<UIPanel_ExitGame> panel = Show<UIPanel_ExitGame>();
    const bool shows = !Eye::FindAll("moreGameBanner/btn").empty();
    const std::string game = shows ? panel->moreGameBanner->packID : "none";
    Tap("UIPanel_ExitGame/btn_cancel");
    Run(1);
    return game;
  }
  /// Confirms the exit, and then keeps tapping the cancel button. Returns the seconds until the game ends.
  double Quit() {
    Show<UIPanel_ExitGame>();
    Tap("UIPanel_ExitGame/btn_confirm");
    // The limit of 5 seconds keeps a game that never quits from blocking the test. The cancel taps
    // must neither stop the exit nor close the panel.
    const double start = Clock::RealTime();
    while (!Engine::QuitRequested() && Clock::RealTime() < start + 5) Tap("UIPanel_ExitGame/btn_cancel");
    EXPECT_FALSE(Eye::FindAll("UIPanel_ExitGame").empty());
    return Clock::RealTime() - start;
  }
};

TEST_F(UIPanel_ExitGameTest, RecommendsOneReleasedGameAfterAnother) {
  List("");
  Note(Game());
  const auto out = [](const std::string& id) {
    return R"({"promotion_url": "https://tansy.example", "Android_ID": ")" + id + R"("})";
  };
  // This game has no promotion URL, so it must be skipped between "a" and "b".
  const std::string isPlanned = R"({"Android_ID": "planned"})";
  List(out("a") + "," + isPlanned + "," + out("b") + "," + out("c"));
  for (int i = 0; i < 3; ++i) Note(Game());
  // After "c", the shorter list starts with "a" again, and its third opening wraps around from "b"
  // to "a".
  List(out("a") + "," + out("b"));
  for (int i = 0; i < 3; ++i) Note(Game());
  EXPECT_EQ(happened, (std::vector<std::string>{"none", "a", "b", "c", "a", "b", "a"}));
}

TEST_F(UIPanel_ExitGameTest, CancelledExitIgnoresALaterConfirm) {
  Show<UIPanel_ExitGame>();
  Tap("UIPanel_ExitGame/btn_cancel");
  Tap("UIPanel_ExitGame/btn_confirm");
  // The wait is longer than the 2 seconds that a confirmed exit may take, so a late quit would be
  // noticed as well.
  Run(3);
  EXPECT_FALSE(Engine::QuitRequested());
}

TEST_F(UIPanel_ExitGameTest, ExitWaitsForTheCloudForTwoSecondsAtMost) {
  Run(2);
  bool isSaved = false;
  // Other messages may follow the successful save, so the flag is only ever switched on.
  Phone().Staging = [&isSaved](const NativeSdk::Message& message) {
    isSaved |= message.method == "onFirestoreSetSuccess";
  };
  EXPECT_LT(Quit(), 1);
  EXPECT_TRUE(isSaved);
  Restart();
  Run(2);
  Phone().Staging = [](NativeSdk::Message& message) {
    message.isDropped = message.method.find("Firestore") != std::string::npos;
  };
  EXPECT_NEAR(Quit(), 2, 0.2);
}

}  // namespace tansy
