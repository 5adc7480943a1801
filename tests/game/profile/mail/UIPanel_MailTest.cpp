/*
 * Tests the mail panel with slow, lost and normal answers from the cloud. Each test first lets the
 * game run for a second, so that the mail is known, and then sets the staging hook of the
 * simulated phone, which delays or drops messages. There is one hook, so a new assignment ends the
 * previous condition. The tests then open the panel, claim the mail, and compare the rows, the
 * error text, the gems or the red dot in the town.
 */
#include "device/NativeSdk.h"
#include "engine/input/Input.h"
#include "engine/ui/Text.h"
#include "game/profile/mail/Item_Mail.h"
#include "game/profile/mail/UIPanel_Mail.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/online/mail/MailSystem.h"
#include "support/GameTest.h"

namespace tansy {

class UIPanel_MailTest : public GameTest {
 protected:
  UIPanel_MailTest() {
    // The town's sign depends on the same flag: it opens its panel only once this is set.
    Osprey::SaveData::SaveUtils::SetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2, true);
  }
  /// Drops all messages from the cloud from now on.
  void LoseTheNetwork() {
    Phone().Staging = [](NativeSdk::Message& message) {
      message.isDropped = message.method.find("Firestore") != std::string::npos;
    };
  }
  // Rows and the hint for an empty panel are reported together, so a hint that shows beside a
  // letter, or is missing without one, fails the comparison.
  std::string Look() {
    const std::string rows = std::to_string(Eye::FindAll("layoutTrans/Item_Mail").size());
    return rows + (Eye::FindAll("UIPanel_Mail/NoMailRoot").empty() ? " letters" : " letters, empty");
  }
  /// Returns whether the settings button in the town has a red dot, which appears if there are mails.
  bool TownHasAMark() { return !Eye::FindAll("BTN_Setting/Badge").empty(); }
};

TEST_F(UIPanel_MailTest, KnownMailsShowOfflineAndClaimedOnesDisappear) {
  Run(1);
  EXPECT_TRUE(TownHasAMark());
  LoseTheNetwork();
  Show<UIPanel_Mail>();
  EXPECT_EQ(Look(), "1 letters") << "Known mails must be shown without a network, too.";
  UISystem::Instance().HideUI("UIPanel_Mail");
  Run(1);

  // The response arrives after the panel was closed, so it must not be shown.
  Phone().Staging = [](NativeSdk::Message& message) { message.delay = 1.5f; };
  Show<UIPanel_Mail>();
  UISystem::Instance().HideUI("UIPanel_Mail");
  Run(2);

  Phone().Staging = nullptr;
  // Only the difference counts, so the test doesn't depend on the gems that a new player has.
  const int gems = Currencies::Gems();
  Show<UIPanel_Mail>();
  Tap("Item_Mail/btn_Claim");
  Run(2);
  EXPECT_EQ(Currencies::Gems() - gems, 10);
  EXPECT_EQ(Look(), "0 letters, empty");
  UISystem::Instance().HideUI("UIPanel_Mail");
  Run(1);
  EXPECT_FALSE(TownHasAMark());
}

TEST_F(UIPanel_MailTest, ResponseWithTheSameMailsKeepsTheirRows) {
  Run(1);
  Phone().Staging = [](NativeSdk::Message& message) { message.delay = 3; };
  // This row is built from the known mails, before the delayed response arrives. The reference
  // becomes false if the response destroys the row and builds a new one, even if that looks the
  // same.
  const Ref<Item_Mail> row = Show<UIPanel_Mail>()->saveItems.at(0);
  Run(3);
  EXPECT_TRUE(row);
}

TEST_F(UIPanel_MailTest, ResultOfAClaimIsShownAfterThePanelWasClosed) {
  Run(1);
  const auto claimAndClose = [this] {
    Show<UIPanel_Mail>();
    Tap("Item_Mail/btn_Claim");
    Run(0.1f);
    UISystem::Instance().HideUI("UIPanel_Mail");
    Run(1);
  };
  LoseTheNetwork();
  claimAndClose();
  // The panel is long closed when the claim gives up, so the message must appear without it.
  Run(20);
  EXPECT_EQ(Object("tmp_body")->Get<Text>()->GetText(), "Nobody answers. Try again later.");
  UISystem::Instance().HideUI("UIPanel_LoginTip");

  Phone().Staging = [](NativeSdk::Message& message) { message.delay = 3; };
  claimAndClose();
  // The claim was sent about a second ago and its answer takes 3, so the reopened panel still
  // lists the mail. It must drop the row when the answer arrives.
  Show<UIPanel_Mail>();
  EXPECT_EQ(Look(), "1 letters");
  Run(10);
  EXPECT_EQ(Look(), "0 letters, empty");
}

TEST_F(UIPanel_MailTest, FailedClaimIsReportedAndKeepsTheMail) {
  Run(1);
  Show<UIPanel_Mail>();
  LoseTheNetwork();
  const Vec2 button = MiddleOf(*Object("Item_Mail/btn_Claim"));
  // Two fingers press and release the button together, which gives two taps before the panel can
  // react to the result of the first.
  for (const int finger : {0, 1}) Input::Press(finger, button);
  Frame();
  for (const int finger : {0, 1}) Input::Release(finger, button);
  Run(1);
  EXPECT_TRUE(Eye::FindAll("UIPanel_LoginTip").empty())
      << "The second tap has reported a failure while the claim is still running.";
  Run(20);
  EXPECT_EQ(Object("tmp_body")->Get<Text>()->GetText(), "Nobody answers. Try again later.");
  EXPECT_EQ(Look(), "1 letters");
}

}  // namespace tansy
