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
  /// Opens the question, and gives the game that it recommends.
  std::string Game() {
    const Ref<UIPanel_ExitGame> panel = Show<UIPanel_ExitGame>();
    const bool shows = !Eye::FindAll("moreGameBanner/btn").empty();
    const std::string game = shows ? panel->moreGameBanner->packID : "none";
    Tap("UIPanel_ExitGame/btn_cancel");
    Run(1);
    return game;
  }
};

TEST_F(UIPanel_ExitGameTest, RecommendsOneGameAfterTheOther) {
  Note(Game());
  List(R"({"Android_ID": "a"}, {"Android_ID": "b"}, {"Android_ID": "c"})");
  for (int i = 0; i < 3; ++i) Note(Game());
  List(R"({"Android_ID": "a"}, {"Android_ID": "b"})");
  for (int i = 0; i < 3; ++i) Note(Game());
  EXPECT_EQ(happened, (std::vector<std::string>{"none", "a", "b", "c", "a", "b", "a"}));
}

}  // namespace tansy
