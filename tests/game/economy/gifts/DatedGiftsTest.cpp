/*
 * Checks offers that open and close with the date, the player's level and earlier purchases. The
 * helpers write a configuration as a remote value and let a manager read it; the tests then look
 * at what is on offer, take it and look again. The managers are singletons: Offer replaces the
 * state of the push gifts before reading, while OfferThree initialises the existing manager again.
 * The last test steps through two weeks to see that the kinds of offer take turns.
 */
#include <set>

#include "game/board/player/PlayerData.h"
#include "game/economy/cyclegift/UIPanel_CycleGift.h"
#include "game/economy/gifts/CombinatieGiftManager.h"
#include "game/economy/gifts/PushGiftManager.h"
#include "game/economy/oneandone/OneAndOneGiftPack.h"
#include "game/shell/manager/GameManager.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using Osprey::EventManager::EventManager;
using Osprey::Timer::TimerSystem;

/// Tests gifts that are offered between two dates. Times are in hours from now.
class DatedGiftsTest : public GameTest {
 protected:
  static std::string At(double hours) { return TimerSystem::ServerUtcNow().AddHours(hours).GeneralText(); }
  void Configure(const char* key, const std::string& value) {
    Phone().SetRemoteValue(key, value);
    Run(0.1f);
  }
  // The reward list is JSON text inside a string. Its second entry has no number and its third has
  // 0, so the three gems are all that should remain.
  static Json Gift(const char* id, double start, double end, int loopDay = 0) {
    return Json::Object{
        {"saveID", id},
        {"startTime", At(start)},
        {"endTime", At(end)},
        {"loopDay", loopDay},
        {"rewardList",
         R"([{"name": "gems", "number": "3"}, {"name": "coins"}, {"name": "coins", "number": 0}])"}};
  }
  void Offer(Json::List gifts, int openLv = 1) {
    Configure("PushGift",
              Json(Json::Object{{"isOpen", "TRUE"}, {"openLv", openLv}, {"data", std::move(gifts)}}).Text());
    Pushed() = {};
    Pushed().InitPushGift();
  }
  static PushGiftManager& Pushed() { return PushGiftManager::Instance(); }
  static std::string OnShow() { return Pushed().hasGift ? Pushed().curPushGift.saveId : "none"; }

  static CombinatieGiftManager& Three() { return CombinatieGiftManager::Instance(); }
  void OfferThree(const std::string& periods) {
    Configure("CombiatieGift", periods);
    Three().Init();
  }
};

TEST_F(DatedGiftsTest, FirstAvailableUntakenGiftIsOffered) {
  // Weekly last ended 10 days ago and repeats every 7 days, so its next end is at -10 + 7 + 7 = 4
  // days from now. It keeps index 2, because unavailable gifts stay in the list.
  const std::string inFourDays = At(4 * 24);
  Offer({Gift("Later", 1, 5), Gift("Gone", -5, -1), Gift("Weekly", -10 * 24 - 2, -10 * 24, 7),
         Gift("A", -1, 1), Gift("B", -1, 2)});
  EXPECT_EQ(Pushed().totalPushGiftList[2].endTime.GeneralText(), inFourDays);
  EXPECT_EQ(Pushed().curPushGift.rewardList, (std::vector<MergeRewardItem>{{"gems", 3}}));
  // The last round buys while nothing is on offer. This must leave no record, as the count of 2
  // below confirms.
  for (const char* const expected : {"A", "B", "none"}) {
    EXPECT_EQ(OnShow(), expected);
    Pushed().BuyCurPushGift();
  }
  EXPECT_EQ(Pushed().GetPushGiftLeftTime(), "");
  const auto taken = Pushed().hasBuyDic;
  Pushed().hasBuyDic = {};
  Pushed().LoadData();
  EXPECT_EQ(Pushed().hasBuyDic.Count(), 2u);
  // The stored time is the end of the period in which the gift was taken, so a time in the past
  // makes A available again.
  Pushed().hasBuyDic.Set("A", TimerSystem::ServerUtcNow().AddSeconds(-1));
  Pushed().CheckCurPushGift(1);
  EXPECT_EQ(OnShow(), "A") << "A gift whose saved period has ended must be offered again.";
}

TEST_F(DatedGiftsTest, GiftsStartAtTheirLevel) {
  Offer({Gift("A", -1, 1)}, 3);
  EXPECT_EQ(OnShow(), "none");
  EventManager::ExecuteEvent("MapEvent_UpdateLevel", 2);
  EXPECT_EQ(OnShow(), "none");
  EventManager::ExecuteEvent("MapEvent_UpdateLevel", 3);
  EXPECT_EQ(OnShow(), "A");
}

TEST_F(DatedGiftsTest, TakingOnePackOfThreeClosesTheOffer) {
  GameManager::Instance()->playerData->CurrentExpLevel = 6;
  // One list is plain JSON and the other is JSON text in a string; both forms must be read. Pack 2
  // has no list, so it is empty.
  const std::string rewards =
      R"("gift1List": [{"name": "coins", "number": 1}], "gift3List": "[{\"name\": \"gems\", \"number\": 2}]")";
  OfferThree(R"([{"isOpen": true, )" + rewards + "}]");
  EXPECT_TRUE(Three().IsOpen());
  EXPECT_EQ(Three().curCombinatieGift->m_startTime, TimerSystem::ServerUtcNow().Date());
  EXPECT_EQ(Three().packDefinitionAll->RewardItems,
            (std::vector<MergeRewardItem>{{"coins", 1}, {"gems", 2}}));
  GameManager::Instance()->playerData->CurrentExpLevel = 5;
  EXPECT_FALSE(Three().IsOpen());
  GameManager::Instance()->playerData->CurrentExpLevel = 6;
  std::vector<int> taken;
  for (const int pack : {-1, 4, 2, 3, 0, 1}) Three().BuyGift(pack, [&] { taken.push_back(pack); });
  EXPECT_EQ(taken, std::vector<int>{3})
      << "Exactly one pack must be taken: -1, 4 and 2 are invalid or empty, and pack 3 ends the offer.";
  // Reading the same offer again must not reopen it after the purchase.
  Three().Init();
  EXPECT_FALSE(Three().IsOpen());

  const struct {
    const char* config;
    bool isInit, isOn;
  } cases[] = {
      {"", false, false},
      {R"([{"isOpen": true, "gift1List": [{"name": "gems", "number": "many"}]}])", false, false},
      {R"([{"isOpen": "false"}, {"isOpen": "true"}])", true, false},
      {R"([{"isOpen": "true", "startTime": "2020-01-01", "endTime": "2020-01-02", "loopDay": 0}])", true,
       false},
  };
  // The same manager reads every case, so an unreadable text must also clear the result of the
  // offer before it.
  for (const auto& [config, isInit, isOn] : cases) {
    OfferThree(config);
    EXPECT_EQ(Three().isInit, isInit) << config;
    EXPECT_EQ(Three().IsOpen(), isOn) << config;
  }
}

TEST_F(DatedGiftsTest, WeeklyOffersNeverOverlap) {
  GameManager::Instance()->playerData->CurrentExpLevel = 20;
  std::set<std::string> came;
  // 4 * 14 steps of 6 hours make 14 days.
  for (int i = 0; i < 4 * 14; ++i) {
    Engine::Step(6 * 3600);
    Pushed() = {};
    Pushed().InitPushGift();
    Three().Init();
    OneAndOneGiftPack::Instance().RefreshActivity();
    std::vector<std::string> open;
    if (Pushed().hasGift) open.push_back("the gift");
    if (Three().IsOpen()) open.push_back("three in one");
    if (OneAndOneGiftPack::Instance().hasPackOpen) open.push_back("one and one");
    if (UIPanel_CycleGift::IsOnOffer()) open.push_back("the wheel");
    EXPECT_LE(open.size(), 1u) << TimerSystem::ServerUtcNow().GeneralText();
    came.insert(open.begin(), open.end());
  }
  // Each kind must have come at least once, or the limit of one could hold simply because nothing
  // was on offer.
  EXPECT_EQ(came.size(), 4u);
}

}  // namespace
}  // namespace tansy
