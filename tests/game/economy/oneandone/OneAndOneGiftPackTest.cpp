/*
 * Puts offers with a paid and a free pack into the remote configuration and follows one through
 * purchase, claim and end. Begin loads a list of offers and initializes the singleton anew, Pass
 * moves the clock on, and Shown condenses the state into a text such as "gems4" that tells which
 * offer is open.
 */
#include "game/economy/oneandone/OneAndOneGiftPack.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class OneAndOneGiftPackTest : public GameTest {
 protected:
  static OneAndOneGiftPack& Offer() { return OneAndOneGiftPack::Instance(); }

  /// Returns the configuration of an offer that began `hoursAgo` hours ago and lasts two hours.
  Json Now(const char* buy, int cycle = 0, int hoursAgo = 1) const {
    // With `hoursAgo` 1 the offer has one hour left, with 5 it ended three hours ago, and with 0
    // it lasts two more hours.
    const DateTime start = now_.AddHours(-hoursAgo);
    return Json::Object{{"isOpen", true},
                        {"startTime", start.GeneralTextWithoutOffset()},
                        {"endTime", start.AddHours(2).GeneralTextWithoutOffset()},
                        {"cycle", cycle},
                        {"reward", Json::Object{{"buy", buy}, {"free", "coins,5"}}}};
  }
  void Begin(Json::List offers) {
    Phone().SetRemoteValue("oneandonegift", Json(std::move(offers)));
    Run(0.1f);
    Offer().Init();
  }
  /// Lets `hours` pass in a single frame.
  void Pass(float hours) {
    Engine::Step(hours * 3600);
    Run(0.1f);
  }
  static std::string Shown() {
    return Offer().hasPackOpen ? "gems" + std::to_string(Offer().payPack->RewardItems.at(0).num) : "none";
  }

  // Read once per test, so a second Begin with the same arguments describes the same period and
  // not a new offer.
  const DateTime now_ = Osprey::Timer::TimerSystem::ServerUtcNow();
};

TEST_F(OneAndOneGiftPackTest, SecondPackCanBeTakenOnceAfterTheFirst) {
  Begin({Now("gems,1")});
  const int gems = Currencies::Gems(), coins = Currencies::Coins();
  EXPECT_FALSE(Offer().ClaimFree());
  EXPECT_TRUE(Offer().Buy());
  EXPECT_FALSE(Offer().Buy());
  // The purchase must survive the restart, because the free pack is claimed only afterwards.
  Restart();
  Begin({Now("gems,1")});
  EXPECT_EQ(Shown(), "gems1");
  EXPECT_TRUE(Offer().ClaimFree());
  EXPECT_FALSE(Offer().ClaimFree());
  EXPECT_EQ(Shown(), "none");
  EXPECT_EQ(Currencies::Gems() - gems, 1);
  EXPECT_EQ(Currencies::Coins() - coins, 5);
  Begin({Now("gems,1")});
  EXPECT_EQ(Shown(), "none") << "The offer must stay closed until its next period begins.";
}

TEST_F(OneAndOneGiftPackTest, FreePackIsLostWithTheEndOfTheOffer) {
  Begin({Now("gems,1", 1)});
  Offer().Buy();
  Pass(1.01f);
  EXPECT_FALSE(Offer().ClaimFree());
  EXPECT_EQ(Shown(), "none");
  // 24.01 hours have now passed in total. A period that is repeated a day later runs from hour 23
  // to hour 25, so it is open now.
  Pass(23);
  Offer().RefreshActivity();
  EXPECT_EQ(Shown(), "gems1") << "The unclaimed pack keeps the offer of the next day from opening.";
  EXPECT_FALSE(Offer().isBuy);
}

TEST_F(OneAndOneGiftPackTest, FirstMatchingOfferIsShown) {
  // Each of these offers fails for one reason: it is switched off, asks for level 30 or has ended.
  Json closed = Now("gems,1"), later = Now("gems,2"), past = Now("gems,3", 0, 5);
  closed.Set("isOpen", false);
  later.Set("openLv", 30);
  Begin({closed, later, past, Json("no offer"), Now("gems,4"), Now("gems,5", 0, 0)});
  EXPECT_EQ(Shown(), "gems4");
  Pass(1.01f);
  EXPECT_EQ(Shown(), "gems5") << "The next offer must open when the first one has ended.";
}

}  // namespace
}  // namespace tansy
