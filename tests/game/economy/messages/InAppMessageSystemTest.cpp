/*
 * Checks when an in-app message from the phone appears, when its rewards are granted and when its
 * picture download gives up. Send plays the phone's part by raising the native callback with an id
 * and an action address, whose query carries the type and the rewards. Messages wait while the
 * screen is in use, so the tests block and free it on purpose.
 */
#include "game/economy/messages/InAppMessageSystem.h"
#include "game/economy/messages/UIPanel_InAppMessage.h"
#include "game/profile/cloud/CloudSystem.h"
#include "game/profile/cloud/PlayerFirestoreData.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class InAppMessageSystemTest : public GameTest {
 protected:
  // The wait gives the system time to react, so callers can check the outcome directly.
  void Send(const std::string& id, const std::string& action) {
    Phone().Send("onInAppMessageDisplayed", Json(Json::Object{{"id", id}, {"action", action}}).Text());
    Run(2.5f);
  }
  template <class Panel>
  static bool IsShown() {
    Ref<Panel> panel;
    return UISystem::Instance().TryGetUI(std::string(TypeName<Panel>()), panel);
  }
  static const auto& Current() { return InAppMessageSystem::Instance().CurrentPackData(); }
};

TEST_F(InAppMessageSystemTest, MessageWaitsUntilNoOtherPanelIsOpen) {
  // This panel is only here to occupy the screen. The message must stay unshown until it is gone.
  Show<UIPanel_InAppMessage>();
  Send("m", "a://x?type=free&rewards=gems:5");
  EXPECT_FALSE(Current()->HasShow());
  UISystem::Instance().HideAllUI();
  Run(3);
  EXPECT_TRUE(IsShown<UIPanel_InAppMessage>());
  Tap(Vec2(20, 20));
  Run(1);
  EXPECT_TRUE(IsShown<UIPanel_InAppMessage>())
      << "A tap outside the panel has closed a message with free rewards.";
  const int gems = Currencies::Gems();
  UISystem::Instance().ExitUI();
  Run(1);
  EXPECT_FALSE(IsShown<UIPanel_InAppMessage>());
  EXPECT_EQ(Currencies::Gems(), gems + 5)
      << "The free rewards must be granted when the back key closes the message.";
}

TEST_F(InAppMessageSystemTest, MessageWaitingDuringARestoreShowsAfterIt) {
  UISystem& panels = UISystem::Instance();
  // The panel of the message is requested while the screen is free. Then it waits, because the screen is
  // needed.
  const auto isNeeded = std::exchange(panels.IsScreenNeeded, [&panels] { return panels.HasUI(); });
  Send("m", "a://x?type=free&rewards=gems:5");
  EXPECT_TRUE(panels.HasUI());
  // Restores the player's own current data, so only the restore itself could make the waiting
  // message disappear.
  CloudSystem::Instance()->TryChangeLocalDataFromFirestore(
      std::make_shared<PlayerFirestoreData>(PlayerFirestoreData().LocalToFirestoreJson()));
  Run(1);
  panels.IsScreenNeeded = isNeeded;
  Run(5);
  EXPECT_TRUE(IsShown<UIPanel_InAppMessage>());
}

TEST_F(InAppMessageSystemTest, InvalidPictureAddressCountsAsFailed) {
  // The promoted app has no picture address, so its download can't succeed. The first failure
  // leaves a further attempt open, and the second one ends them.
  Activity_CrossPromotion::Instance().InitActivity(
      R"({"duration": 60, "app_info": [{"Android_ID": "brae.one"}]})");
  Show<UIPanel_InAppMessage>();
  Send("m", "a://crosspromotion?package=brae.one");
  EXPECT_TRUE(Current()->_hasCheckDownloadAsset);
  EXPECT_FALSE(Current()->_hasTryDownloadAsset);
  Run(61);
  EXPECT_TRUE(Current()->_hasTryDownloadAsset) << "The second failed download must end the attempts.";
}

}  // namespace
}  // namespace tansy
