#include <functional>

#include "engine/core/Clock.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/economy/gifts/CombinatieGiftManager.h"
#include "game/economy/gifts/GiftPackageDefinition.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/economy/gifts/GiftPackagePanel.h"
#include "game/economy/gifts/UIPanel_CombinatieGift.h"
#include "game/economy/gifts/UIPanel_PushGift.h"
#include "game/economy/oneandone/OneAndOneGiftPack.h"
#include "game/economy/piggybank/PiggyBankManager.h"
#include "game/economy/piggybank/UIPanel_PiggyBank.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using Osprey::Timer::TimerSystem;

/// The contents of each offer in this test.
const std::vector<MergeRewardItem> Rewards{{"coins", 1000}, {"Splitter", 1}};
/// Id of the pack that is offered after the current one.
constexpr int32_t NextPack = 6;

/// An offer that the player can take with a tap on a button in its panel.
struct Offer {
  const char* name;
  const char* panel;
  std::function<Ref<Button>(UIPanelBase&)> button;
  /// Starts the offer, which then ends after `seconds`. The piggy bank ignores `seconds`, since its offer has
  /// no end.
  std::function<void(double seconds)> begin;
  /// Returns whether the game has recorded that the offer was taken, or has replaced it with another offer.
  std::function<bool()> isOver;
  /// What a tap on the button does if the offer's time has run out while the panel was open: 1 if the player
  /// still gets the rewards, 0 if they get nothing.
  int afterItsTime = 0;
  /// Whether the next offer replaces this one when its time has run out.
  bool makesRoom = false;
};

template <class Panel>
std::function<Ref<Button>(UIPanelBase&)> ButtonOf(Ref<Button> Panel::*button) {
  return [button](UIPanelBase& panel) { return dynamic_cast<Panel&>(panel).*button; };
}

Offer Pack(const char* panel, int32_t id, bool countsDown) {
  const auto begin = [id](double seconds) {
    GiftPackageDefinition pack = *GiftPackageDefinition::Find(id);
    pack.CoinOrGemRewardList = {Rewards[0]};
    pack.ItemRewardList = {Rewards[1]};
    pack.ReplaceBag = 0;
    GiftPackageDefinition::GiftDefinitionsDict->Set(id, std::make_shared<GiftPackageDefinition>(pack));
    GiftPackageManager& packs = GiftPackageManager::Instance();
    packs.GiftIndexList = {id, NextPack};
    packs.PushGiftEndTime = TimerSystem::UtcNow().AddSeconds(seconds);
    packs.SaveData();
  };
  return {panel,
          panel,
          ButtonOf(&GiftPackagePanel::btn_Buy),
          begin,
          [] { return GiftPackageManager::Instance().GiftIndexList == std::vector<int32_t>{NextPack}; },
          countsDown ? 0 : 1,
          countsDown};
}

void BeginPushed(double seconds) {
  PushGiftManager& gifts = PushGiftManager::Instance();
  const DateTime now = TimerSystem::ServerUtcNow();
  gifts.isOpen_Config = true;
  gifts.openLv = 1;
  gifts.hasBuyDic = {};
  gifts.totalPushGiftList = {{now.AddDays(-1), now.AddSeconds(seconds), 0, "First", Rewards},
                             {now.AddDays(-1), now.AddDays(9), 0, "Second", Rewards}};
  gifts.CheckCurPushGift(1);
  gifts.SaveData();
}

void BeginThree(double seconds) {
  CombinatieGiftManager& gifts = CombinatieGiftManager::Instance();
  const DateTime now = TimerSystem::ServerUtcNow();
  gifts.curCombinatieGift =
      std::make_shared<CombinatieGiftManager::CombinatieGift>(CombinatieGiftManager::CombinatieGift{
          true, 1, now.AddDays(-1), now.AddSeconds(seconds), 7, {Rewards[0]}, {}, {Rewards[1]}});
  gifts.isInit = true;
  gifts.lastBuyGiftStartTime.clear();
  gifts.Save();
  gifts.InitPayInfo();
}

void BeginBank(double /*seconds*/) {
  PiggyBankManager::Instance().hasBuyPiggyBank = false;
  PiggyBankManager::Instance().SaveData();
  (*PayPackDefinition::DefinitionMap->Find("PiggyBank"))->RewardItems = Rewards;
}

const Offer Offers[] = {
    Pack("UIPanel_DressUpPackage", 4, true),
    Pack("UIPanel_DreamBagPackage", 5, true),
    Pack("UIPanel_GourmetPackage", 3, true),
    Pack("UIPanel_NovicePackage", 1, false),
    {"The pushed gift", "UIPanel_PushGift", ButtonOf(&UIPanel_PushGift::btn_Buy), BeginPushed,
     [] {
       // The gift "First" has been taken if `hasBuyDic` lists it. If its time has run out, it isn't listed
       // any more, but then the next gift, "Second", is on offer.
       const PushGiftManager& gifts = PushGiftManager::Instance();
       return gifts.hasBuyDic.Has("First") || gifts.curPushGift.saveId == "Second";
     },
     1},
    {"All three", "UIPanel_CombinatieGift", ButtonOf(&UIPanel_CombinatieGift::btn_buyAll), BeginThree,
     [] { return !CombinatieGiftManager::Instance().lastBuyGiftStartTime.empty(); }},
    {"The piggy bank", "UIPanel_PiggyBank", ButtonOf(&UIPanel_PiggyBank::btn_Buy), BeginBank,
     [] { return PiggyBankManager::Instance().hasBuyPiggyBank; }, 1},
};

class OffersTest : public GameTest {
 protected:
  /// Calls the button's listeners, even if a finger couldn't reach the button.
  void Tap(const Offer& offer) {
    Ref<UIPanelBase> panel;
    if (UISystem::Instance().TryGetUI(offer.panel, panel)) offer.button(*panel)->Clicked.Raise();
  }
  void Open(const Offer& offer) { UISystem::Instance().ShowUI(offer.panel, UIShowLayer::TopPopup); }
  void TapAllTheWhile(const Offer& offer, float seconds) {
    for (float time = 0; time < seconds; time += 1.0f / 60) {
      Tap(offer);
      Frame();
    }
  }
};

/// Whatever happens, the player gets the rewards of an offer only if the saved game says that they have taken
/// it.
TEST_F(OffersTest, OffersAreTakenOnceDespiteDoubleTapsKillsAndClockChanges) {
  constexpr double Day = 86400;
  const struct {
    const char* trouble;
    /// Seconds until the offer ends.
    double stays;
    std::function<void(const Offer&)> happen;
    std::function<int(const Offer&)> taken;
  } troubles[] = {
      {"two taps in one frame", Day,
       [this](const Offer& offer) {
         Open(offer);
         Run(2);
         Tap(offer);
         Tap(offer);
       },
       [](const Offer&) { return 1; }},
      {"taps during every animation", Day,
       [this](const Offer& offer) {
         Open(offer);
         TapAllTheWhile(offer, 4);
       },
       [](const Offer&) { return 1; }},
      {"taps while the panel leaves", Day,
       [this](const Offer& offer) {
         Open(offer);
         Run(2);
         UISystem::Instance().HideUI(offer.panel);
         TapAllTheWhile(offer, 1);
       },
       [](const Offer&) { return 0; }},
      {"the time ends, then a tap", 3,
       [this](const Offer& offer) {
         Open(offer);
         Run(4.2f);
         Tap(offer);
       },
       [](const Offer& offer) { return offer.afterItsTime; }},
      {"a tap, then the time ends", 2.5,
       [this](const Offer& offer) {
         Open(offer);
         Run(2.4f);
         Tap(offer);
       },
       [](const Offer&) { return 1; }},
      {"the clock goes back an hour", 1800,
       [this](const Offer& offer) {
         Open(offer);
         Run(2);
         Clock::ShiftDevice(TimeSpan::FromHours(-1));
         Tap(offer);
         Run(2);
         Clock::ShiftDevice(TimeSpan::FromHours(1));
       },
       [](const Offer&) { return 1; }},
      {"the clock goes forward an hour", 1800,
       [this](const Offer& offer) {
         Open(offer);
         Run(2);
         Clock::ShiftDevice(TimeSpan::FromHours(1));
         Tap(offer);
         Run(2);
         Clock::ShiftDevice(TimeSpan::FromHours(-1));
       },
       [](const Offer&) { return 1; }},
      {"a kill right after the tap", Day,
       [this](const Offer& offer) {
         Open(offer);
         Run(2);
         Tap(offer);
         Frame();
         Kill();
       },
       [](const Offer&) { return 1; }},
  };
  RestartWithoutMessages();
  for (const Offer& offer : Offers)
    for (const auto& [trouble, stays, happen, taken] : troubles) {
      SCOPED_TRACE(std::string(offer.name) + ": " + trouble);
      offer.begin(stays);
      const int coins = Currencies::Coins();
      const int things = RewardBoxManager::Instance().GetLeftRewardNum("MergeMapConfig");
      happen(offer);
      Run(3);
      const int expected = taken(offer);
      EXPECT_EQ(Currencies::Coins() - coins, 1000 * expected);
      EXPECT_EQ(RewardBoxManager::Instance().GetLeftRewardNum("MergeMapConfig") - things, expected);
      EXPECT_EQ(offer.isOver(), expected == 1 || (stays < 10 && offer.makesRoom));
      UISystem::Instance().HideUI(offer.panel);
      Run(1);
    }
}

/// An offer may end while its panel is queued, or right before the player taps the offer's button in the
/// town.
TEST_F(OffersTest, EndedOffersDontOpen) {
  for (const char* panel : {"UIPanel_PushGift", "UIPanel_CombinatieGift", "UIPanel_OneAddOneGift",
                            "UIPanel_NovicePackage", "UIPanel_GourmetPackage"}) {
    UISystem::Instance().ShowUI(panel, UIShowLayer::TopPopup);
    Run(0.6f);
    EXPECT_FALSE(UISystem::Instance().HasUI()) << panel;
  }
  PushGiftManager::Instance().hasGift = true;
  Run(1.1f);
  const Ref<SceneObject> button = Object("UIPanel_LevelSelect/BTN_PushGift");
  EXPECT_TRUE(button->ActiveInScene());
  PushGiftManager::Instance().hasGift = false;
  GameTest::Tap(*button);
  EXPECT_FALSE(UISystem::Instance().HasUI()) << "The button opened the panel of an offer that has ended.";
}

TEST_F(OffersTest, DueOffersOpenOneAfterAnotherAtEachNewLevel) {
  GiftPackageManager::Instance().GiftIndexList.clear();
  BeginPushed(3600);
  BeginThree(3600);
  OneAndOneGiftPack::Instance().hasPackOpen = true;
  OneAndOneGiftPack::Instance().endTime = TimerSystem::ServerUtcNow().AddDays(1);
  /// Reaches a level, closes each panel that opens then, and returns the names of these panels.
  const auto opened = [this](int level) {
    Osprey::EventManager::EventManager::ExecuteEvent("MapEvent_UpdateLevel", level);
    std::vector<std::string> panels;
    for (Run(2); UISystem::Instance().TopUI(); Run(2)) {
      panels.push_back(UISystem::Instance().TopUI()->UIPanelData->UIPrefabName);
      UISystem::Instance().HideUI(panels.back());
    }
    return panels;
  };
  using Names = std::vector<std::string>;
  EXPECT_EQ(opened(2), Names()) << "An offer has opened before the end of the first tutorials.";
  Osprey::SaveData::SaveUtils::SetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2, true);
  EXPECT_EQ(opened(3), (Names{"UIPanel_PushGift", "UIPanel_CombinatieGift", "UIPanel_OneAddOneGift"}));
  Offers[2].begin(3600);
  EXPECT_EQ(opened(4), Names{"UIPanel_GourmetPackage"}) << "The gift pack comes before the pushed gift.";
  EXPECT_EQ(opened(5), Names{"UIPanel_PushGift"}) << "The gift pack has opened already.";
  GameManager::Instance()->User->last_Task_Id = "Garden_Tea";
  EXPECT_EQ(opened(6), Names{"UIPanel_Evaluate"});
}

/// The offer may end while its panel is open. A tap must not take the next offer, which the player hasn't
/// seen.
TEST_F(OffersTest, TapTakesOnlyTheOfferThatIsShown) {
  const int coins = Currencies::Coins(), gems = Currencies::Gems();
  for (const Offer& offer : {Offers[0], Offers[3]}) {
    offer.begin(86400);
    Open(offer);
    Run(2);
    GiftPackageManager::Instance().TimeOutPushNextGiftPackage();
    Tap(offer);
    Run(2);
    EXPECT_TRUE(offer.isOver()) << offer.name;
    EXPECT_FALSE(UISystem::Instance().HasUI());
  }
  Offers[4].begin(86400);
  Open(Offers[4]);
  Run(2);
  PushGiftManager::Instance().hasBuyDic.Set("First", PushGiftManager::Instance().curPushGift.endTime);
  PushGiftManager::Instance().CheckCurPushGift(1);
  Tap(Offers[4]);
  EXPECT_EQ(PushGiftManager::Instance().curPushGift.saveId, "Second");
  EXPECT_EQ(Currencies::Coins(), coins);
  EXPECT_EQ(Currencies::Gems(), gems);
}

}  // namespace
}  // namespace tansy
