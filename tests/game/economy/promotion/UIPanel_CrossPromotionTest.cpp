#include <algorithm>

#include "game/economy/promotion/UIPanel_CrossPromotion.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class UIPanel_CrossPromotionTest : public GameTest {
 protected:
  static constexpr const char* Games =
      R"({"duration": 60, "rewards": [{"name": "gems", "num": 20}], "app_info": [{"Android_ID": "brae.one", "name": "One"}]})";

  UIPanel_CrossPromotionTest() { Activity_CrossPromotion::Instance().InitActivity(Games); }

  /// What the phone was asked to open.
  static std::ptrdiff_t Visits() {
    return std::count(Phone().Noted().begin(), Phone().Noted().end(), "openPromoteUrl brae.one,");
  }
};

TEST_F(UIPanel_CrossPromotionTest, AMessageLeadsToTheGameWhichBringsItsRewardOnce) {
  Phone().Send("onInAppMessageDisplayed", R"({"id": "m", "action": "a://crosspromotion?package=brae.one"})");
  // Its picture has no address, so it is given up after a minute.
  Run(64);
  const int gems = Currencies::Gems();
  EXPECT_EQ(Object("UIPanel_CrossPromotion/Ribbon/Title")->Get<Text>()->GetText(), "Play One");
  Tap("UIPanel_CrossPromotion/btn_ok");
  EXPECT_EQ(Visits(), 1);
  Frame();
  EXPECT_EQ(Object("UIPanel_CrossPromotion/btn_ok/Label")->Get<Text>()->GetText(), "Take it");
  for (int i = 0; i < 2; ++i) {
    Run(0.5f);
    Tap("UIPanel_CrossPromotion/btn_ok");
  }
  EXPECT_EQ(Currencies::Gems() - gems, 20);
  EXPECT_EQ(Visits(), 2) << "then it only leads there";
  Run(60);
  Tap("UIPanel_CrossPromotion/btn_ok");
  EXPECT_EQ(Visits(), 2) << "the promotion is over";
}

}  // namespace
}  // namespace tansy
