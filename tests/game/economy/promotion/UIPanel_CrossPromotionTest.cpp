#include <algorithm>

#include "game/economy/promotion/UIPanel_CrossPromotion.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class UIPanel_CrossPromotionTest : public GameTest {
 protected:
  /// Opens the panel with a message that recommends a game.
  void Promote() {
    Activity_CrossPromotion::Instance().InitActivity(
        R"({"duration": 60, "rewards": [{"name": "gems", "num": 20}],
            "app_info": [{"Android_ID": "brae.one", "name": "One", "promotion_url": "https://one"}]})");
    Phone().Send("onInAppMessageDisplayed",
                 R"({"id": "m", "action": "a://crosspromotion?package=brae.one"})");
    // Wait for the panel. It opens after two failed attempts to load the game's picture, which has no URL
    // here. The second attempt is made a minute after the first.
    Run(64);
  }
  std::string TextOf(const std::string& place) {
    return Object("UIPanel_CrossPromotion/" + place)->Get<Text>()->GetText();
  }
  /// Returns how often the phone was asked to open the page of the recommended game.
  static std::ptrdiff_t Visits() {
    return std::count(Phone().LoggedCalls().begin(), Phone().LoggedCalls().end(),
                      "openPromoteUrl brae.one,https://one");
  }
};

TEST_F(UIPanel_CrossPromotionTest, MessageLeadsToTheGameAndPaysItsRewardOnce) {
  Promote();
  const int gems = Currencies::Gems();
  EXPECT_EQ(TextOf("Ribbon/Title"), "Play One");
  Tap("UIPanel_CrossPromotion/btn_ok");
  EXPECT_EQ(Visits(), 1);
  // Install the game. The simulated phone does this immediately if the URL is empty.
  Osprey::KestrelSdk::Instance().OpenPromoteUrl("brae.one", "");
  Frame();
  EXPECT_EQ(TextOf("btn_ok/Label"), "Take it");
  for (int i = 0; i < 2; ++i) {
    Run(0.5f);
    Tap("UIPanel_CrossPromotion/btn_ok");
  }
  EXPECT_EQ(Currencies::Gems() - gems, 20);
  EXPECT_EQ(Visits(), 2) << "After the reward was taken, the button must open the game's page.";
  Run(60);
  Tap("UIPanel_CrossPromotion/btn_ok");
  EXPECT_EQ(Visits(), 2) << "The button still opens the game's page after the promotion has ended.";
  UISystem::Instance().HideAllUI();
  Promote();
  Tap("UIPanel_CrossPromotion/btn_ok");
  EXPECT_EQ(Currencies::Gems() - gems, 40) << "The next promotion didn't pay.";
}

}  // namespace
}  // namespace tansy
