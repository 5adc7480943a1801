/*
 * Clicks the buttons of offers that are configured online and checks that each one is paid and
 * granted once, whatever disturbs the purchase. OnlineOffersTest sets up the offers, sends in-app
 * messages and counts the reward videos shown. The parameterized test combines each Deal with each
 * Trouble: it opens the panel, notes what the player owns, clicks, causes the trouble and compares
 * the difference with the deal. Two more tests cover rewards that the game doesn't know and gifts
 * that aren't due yet.
 */
#include "engine/ui/controls/Button.h"
#include "game/economy/PurchaseTest.h"
#include "game/economy/cyclegift/UIPanel_CycleGift.h"
#include "game/economy/messages/UIPanel_InAppMessage.h"
#include "game/economy/oneandone/OneAndOneGiftPack.h"
#include "game/economy/oneandone/UIPanel_OneAddOneGift.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/activities/cyclegift2/Activity_CycleGift2.h"

namespace tansy {
namespace {

// What happens after the first click, which the test has raised before it looks at this value.
enum class Trouble {
  TwoTapsAtOnce,
  TapsWhileItMoves,
  TapWhileItCloses,
  ClosedAtOnce,
  EndsRightAfter,
  ClockForthAndBack,
  Killed
};
// A new trouble must be added here, to the switch in EachOfferIsGrantedOnce and to the Values of
// the test suite.
ENUM_NAMES(Trouble, TwoTapsAtOnce, TapsWhileItMoves, TapWhileItCloses, ClosedAtOnce, EndsRightAfter,
           ClockForthAndBack, Killed)

/// An offer that is configured online, and what a tap on its button changes.
struct Deal {
  const char* name;
  const char* panel;
  const char* button;
  // The expected difference, with prices as negative numbers: PaidMessage takes 20 gems and gives
  // 90 coins.
  Purse change;
  /// The parameters of the in-app message that opens the panel; nullptr if no message opens it.
  const char* message = nullptr;
};
// Both cycle gifts use the button of card 1, because the panel shows the gift that is due there.
// For VideoGift, Open claims the free gift first, so the one that costs a video moves up.
const Deal Deals[] = {
    {"First", "UIPanel_OneAddOneGift", "btn_buy", {.gems = 10}},
    {"Second", "UIPanel_OneAddOneGift", "btn_free", {.coins = 60}},
    {"Gift", "UIPanel_CycleGift", "cardItems/1/btn_buy", {.coins = 7}},
    {"VideoGift", "UIPanel_CycleGift", "cardItems/1/btn_buy", {.gems = 3}},
    {"Message", "UIPanel_InAppMessage", "btn_Collect", {.coins = 50}, "type=free&rewards=coins:50&lt=99"},
    {"PaidMessage",
     "UIPanel_InAppMessage",
     "btn_Collect",
     {.gems = -20, .coins = 90},
     "type=gems&num=20&rewards=coins:90"},
    {"VideoMessage", "UIPanel_InAppMessage", "btn_Collect", {.coins = 30}, "type=ad&rewards=coins:30"},
};

class OnlineOffersTest : public PurchaseTest {
 protected:
  OnlineOffersTest() {
    using Osprey::AdEventType;
    // The comparison counts as 1 for a reward video that is shown and as 0 for other ad events.
    Osprey::KestrelSdkListener::OnAdEvent->Add(this, [this](AdEventType type, int, const std::string&, int) {
      videos_ += type == AdEventType::RewardAdShown;
    });
  }
  /// Starts two offers that began a day ago and end in an hour. One has a pack to buy and a free pack. The
  /// other is a series of three gifts, one of which costs a video.
  void OpenOffers() {
    const DateTime now = Osprey::Timer::TimerSystem::ServerUtcNow();
    const std::string start = now.AddDays(-1).IsoText(), end = now.AddHours(1).IsoText();
    OneAndOneGiftPack& pair = OneAndOneGiftPack::Instance();
    // The list is written directly, without a remote value, so RefreshActivity must be called
    // afterwards to choose the offer that is running.
    pair.giftConfigList = {{.isOpen = true,
                            .startTime = now.AddDays(-1),
                            .endTime = now.AddHours(1),
                            .buyRewards = {{.name = "gems", .num = 10}},
                            .freeRewards = {{.name = "coins", .num = 60}}}};
    pair.RefreshActivity();
    Activity_CycleGift2::Instance().InitActivity(R"({"start": ")" + start + R"(", "end": ")" + end +
                                                 R"(", "packages": [
            {"type": "free", "rewards": [{"name": "coins", "num": 7}]},
            {"type": "ad", "rewards": [{"name": "gems", "num": 3}]},
            {"type": "free", "rewards": [{"name": "energy", "num": 9}]}]})");
  }
  // The text is inserted into the JSON as it is, so it must not contain quotes or backslashes.
  void Send(const std::string& message) {
    Phone().Send("onInAppMessageDisplayed", R"({"id": "m", "action": "a://x?)" + message + R"("})");
  }
  void Open(const Deal& deal) {
    OpenOffers();
    // The free pack can be claimed only after the first pack was bought. This happens before the
    // test calls Owned, so the 10 gems of the first pack don't appear in the change expected for
    // "Second".
    if (std::string_view(deal.name) == "Second") OneAndOneGiftPack::Instance().Buy();
    if (std::string_view(deal.name) == "VideoGift") Activity_CycleGift2::Instance().ClaimReward(0);
    if (deal.message)
      Send(deal.message);
    else
      UISystem::Instance().ShowUI(deal.panel, UIShowLayer::TopPopup);
    Run(2.5f);
  }

  int videos_ = 0;
};

/// "Later_7" is an item of a later version. This version can't give it to the player, so they must not pay
/// for it.
TEST_F(OnlineOffersTest, OffersWithUnknownRewardsCostNothing) {
  const Purse before = Owned();
  // One message asks for gems and the other for a video. In both cases the tap must close the
  // panel without taking the price.
  for (const char* message : {"type=gems&num=20&rewards=Later_7:1", "type=ad&rewards=Later_7:1"}) {
    Send(message);
    Run(2.5f);
    Tap("btn_Collect");
    Run(1);
    EXPECT_FALSE(UISystem::Instance().HasUI()) << message;
  }
  // The two hundred years between the dates keep this series open whatever time the test's clock
  // shows.
  Activity_CycleGift2::Instance().InitActivity(
      R"({"start": "2020-01-01", "end": "2220-01-01", "packages": [
          {"type": "ad", "rewards": [{"name": "Later_7", "num": 7}]}, {"type": "free", "rewards": []}]})");
  Show<UIPanel_CycleGift>();
  Tap("cardItems/1/btn_buy");
  EXPECT_EQ(Activity_CycleGift2::Instance().GetCurrentInfo().currentIndex, 1)
      << "The next pack must become available after a pack with unknown rewards.";
  EXPECT_EQ(Since(before).gems, 0);
  EXPECT_EQ(videos_, 0);
}

TEST_F(OnlineOffersTest, LaterGiftsShowTheirPriceBehindALock) {
  OpenOffers();
  Show<UIPanel_CycleGift>();
  EXPECT_TRUE(Object("cardItems/2/btn_buy/bgPurple")->ActiveInScene())
      << "The second gift must show that it costs a video.";
  // The first gift hasn't been claimed, so a tap on the second one must not start its video.
  Tap("cardItems/2/btn_buy");
  EXPECT_EQ(videos_, 0);
}

// Seven deals with seven troubles make 49 tests.
class OfferPurchasesTest : public OnlineOffersTest,
                           public ::testing::WithParamInterface<std::tuple<Deal, Trouble>> {};

TEST_P(OfferPurchasesTest, EachOfferIsGrantedOnce) {
  const auto [deal, trouble] = GetParam();
  Open(deal);
  Ref<UIPanelBase> panel;
  ASSERT_TRUE(UISystem::Instance().TryGetUI(deal.panel, panel));
  // Looked up before the first click, because the button may disappear with the panel. The cases
  // that let time pass therefore check the reference again before they use it.
  const Ref<Button> button = Object(deal.button)->Get<Button>();
  const Purse before = Owned();
  const auto close = [&] { UISystem::Instance().HideUI(panel); };
  // Raising the event runs its handlers directly, without a simulated touch. A second click can
  // thus follow within the same frame, before the panel has had time to react.
  button->Clicked.Raise();
  switch (trouble) {
    case Trouble::TwoTapsAtOnce:
      button->Clicked.Raise();
      break;
    case Trouble::TapsWhileItMoves:
      // The loop ends early when the button is gone or hidden, which is expected once the offer
      // was granted. The limit of 12 keeps it finite for a button that stays.
      for (int i = 0; i < 12 && button && button->Object().ActiveInScene(); ++i) Tap(button->Object());
      break;
    case Trouble::TapWhileItCloses:
      close();
      // The panel is still on its way out after 0.1 seconds, so the button may still be there to
      // receive a late click.
      Run(0.1f);
      if (button && button->Object().ActiveInScene()) button->Clicked.Raise();
      break;
    case Trouble::ClosedAtOnce:
      close();
      break;
    case Trouble::EndsRightAfter:
      // The offers of OpenOffers end after 3600 seconds, so this single step jumps 100 seconds
      // past their end while the purchase may still be under way.
      Engine::Step(3700);
      break;
    case Trouble::ClockForthAndBack:
      PlayWithTheClock();
      break;
    case Trouble::Killed:
      // The purchase has only this tenth of a second to reach the saved data before the game is
      // killed.
      Run(0.1f);
      Kill();
      break;
  }
  // Gives rewards that are still pending time to arrive, and a wrong second grant time to show up.
  Run(0.5f);
  Purse change = Since(before);
  // Ignore energy, which recharges automatically.
  change.energy = 0;
  EXPECT_EQ(change, deal.change);
  // An upper limit is enough here, since it also fits the deals without a video. A second video
  // would mean that the player paid twice.
  EXPECT_LE(videos_, 1);
}

INSTANTIATE_TEST_SUITE_P(Offers, OfferPurchasesTest,
                         ::testing::Combine(::testing::ValuesIn(Deals),
                                            ::testing::Values(Trouble::TwoTapsAtOnce,
                                                              Trouble::TapsWhileItMoves,
                                                              Trouble::TapWhileItCloses,
                                                              Trouble::ClosedAtOnce, Trouble::EndsRightAfter,
                                                              Trouble::ClockForthAndBack, Trouble::Killed)),
                         [](const auto& info) {
                           // Yields names such as "FirstTwoTapsAtOnce". GoogleTest accepts only
                           // letters, digits and underscores here and needs each name to be
                           // unique.
                           return std::string(std::get<0>(info.param).name) +
                                  EnumText(std::get<1>(info.param));
                         });

}  // namespace
}  // namespace tansy
