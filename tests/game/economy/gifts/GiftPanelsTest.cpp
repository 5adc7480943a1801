/*
 * Runs the gift panels, the map's offer buttons and the pack queue together, mostly through real
 * taps and simulated time. Offer puts chosen packs in the queue and starts the first one; a test
 * then shows a panel, lets time pass with Run, and checks texts, rewards and what is left in the
 * queue. Opening and closing are animated, so a check right after a tap sees a different state
 * than one a second or two later. The pushed gift has its own manager, and its panel stays open
 * only while hasGift is set.
 */
#include "engine/core/Clock.h"
#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/board/rules/MergeController.h"
#include "game/economy/gifts/GiftPackageDefinition.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/economy/gifts/PushGiftManager.h"
#include "game/economy/gifts/ThemedPackagePanels.h"
#include "game/economy/gifts/UIPanel_NovicePackage.h"
#include "game/economy/gifts/UIPanel_PushGift.h"
#include "game/economy/gifts/UIPanel_push1Package.h"
#include "game/economy/shop/ShopSystem.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/profile/topbar/TopResourceManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/InternalShopData.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using Osprey::SaveData::SaveUtils;

class GiftPanelsTest : public GameTest {
 protected:
  static GiftPackageManager& Packs() { return GiftPackageManager::Instance(); }
  // Resets the end time before starting the first pack, so that nothing of an earlier offer's time
  // carries over. An empty list leaves no pack on offer.
  static void Offer(std::vector<int32_t> ids) {
    Packs().GiftIndexList = std::move(ids);
    Packs().PushGiftEndTime = DateTime::Min;
    Packs().PushNextGiftData();
  }
  template <class Panel>
  static bool IsShown() {
    Ref<Panel> panel;
    return UISystem::Instance().TryGetUI(std::string(TypeName<Panel>()), panel);
  }
  // Joins item name and count text, so two of the item "Energy_2" give "Energy_2X2". Hidden cells
  // are skipped, because a panel can have more cells than the pack has rewards.
  static std::vector<std::string> Counts(const std::vector<Ref<UINovicePackageItem>>& cells) {
    std::vector<std::string> counts;
    for (const Ref<UINovicePackageItem>& cell : cells)
      if (cell->Object().ActiveInScene())
        counts.push_back(cell->rewardItem().name + cell->text_count->GetText());
    return counts;
  }
};

TEST_F(GiftPanelsTest, FirstPackIsOfferedAtLevelSeven) {
  const auto player = GameManager::Instance()->playerData;
  // Level 6 with the full experience of that level makes CheckExpLevel raise the player to 7, so
  // this covers the real path of a level-up and not just the queue's handler.
  player->CurrentExpLevel = 6;
  player->Experience = MergeLevelDefinition::LevelDefinitionDict->At(6).AllExp;
  GameManager::Instance()->CheckExpLevel();
  EXPECT_EQ(Packs().GiftIndexList, std::vector<int32_t>{1});
  EXPECT_TRUE(Packs().IsPushingNovice());
  Restart(3600);
  EXPECT_TRUE(Packs().IsPushingNovice());
  // Pack 1 has survived a restart after one hour. Six more hours end it, and pack 2 takes its
  // place.
  Restart(6 * 3600);
  EXPECT_TRUE(Packs().GetIsPop());
  EXPECT_EQ(Packs().GiftIndexList, std::vector<int32_t>{2});
}

TEST_F(GiftPanelsTest, PackPanelShowsItsContentsAndClosesWhenItEnds) {
  Offer({3, 4});
  Packs().OpenGiftPackageView();
  Run(1.5f);
  Ref<UIPanel_GourmetPackage> panel;
  ASSERT_TRUE(UISystem::Instance().TryGetUI("UIPanel_GourmetPackage", panel));
  EXPECT_EQ(panel->text_gemNum->GetText(), "+15");
  EXPECT_EQ(panel->text_des->GetText(), "A present is a present. No returns.");
  EXPECT_EQ(Counts(panel->uINovicePackageItems),
            (std::vector<std::string>{"energyX40", "Energy_2X2", "coinsX50", "Helper_HandbagX1"}));
  Tap(panel->btn_close->Object());
  Run(1);
  EXPECT_EQ(Packs().GiftIndexList, (std::vector<int32_t>{3, 4}));

  panel = Show<UIPanel_GourmetPackage>();
  // Makes the open panel believe that its time is over. The queue moves on first, while the panel
  // is still visible, and the panel leaves a little later.
  panel->timeOffset = DateTime::Min;
  Run(1);
  EXPECT_EQ(Packs().GiftIndexList, std::vector<int32_t>{4});
  EXPECT_TRUE(IsShown<UIPanel_GourmetPackage>());
  Run(1.5f);
  EXPECT_FALSE(IsShown<UIPanel_GourmetPackage>());
}

/// Panels show only one gem reward, and no coins, of the first reward column.
TEST_F(GiftPanelsTest, ShippedPacksShowAllTheirRewards) {
  for (const auto& [id, pack] : *GiftPackageDefinition::GiftDefinitionsDict) {
    ASSERT_EQ(pack->CoinOrGemRewardList.size(), 1u) << pack->SaveID;
    EXPECT_TRUE(pack->CoinOrGemRewardList.front().IsRewardGems()) << pack->SaveID;
  }
}

/// The button and the panel must show the correct remaining time, even if the device's clock differs from the
/// server's time by days.
TEST_F(GiftPanelsTest, PackButtonShowsTheSameTimeAsItsPanel) {
  // The shift is far longer than the offer, so a mix of the two clocks would show at once. After
  // 1.5 seconds of a six-hour offer, 5h 59m 58s are left, and the seconds are cut off.
  Clock::ShiftDevice(TimeSpan::FromHours(-50));
  Offer({3});
  Run(1.5f);
  EXPECT_TRUE(Object("Btn_Gourmet")->ActiveInScene());
  EXPECT_EQ(Object("Btn_Gourmet/Label")->Get<Text>()->GetText(), "5h 59m");
  EXPECT_EQ(Show<UIPanel_GourmetPackage>()->text_countDown->GetText(), "5h 59m");
  Offer({1});
  Run(1.5f);
  EXPECT_EQ(Object("Btn_Novice/Name")->Get<Text>()->GetText(), "Bread and salt");
}

TEST_F(GiftPanelsTest, EndedPackIsReplacedByTheNext) {
  Offer({3, 4});
  // Ends pack 3 behind the manager's back. Refreshing the map's icon must be enough to move the
  // queue on, without opening a panel.
  Packs().PushGiftEndTime = DateTime::Min;
  GameManager::Instance()->uIPanel_LevelSelect->RefreshGiftIcon();
  EXPECT_EQ(Packs().GiftIndexList, std::vector<int32_t>{4});
}

TEST_F(GiftPanelsTest, PanelOfAnEndedOfferClosesAtOnce) {
  // With an empty queue and no pushed gift, these panels have nothing to show and must close by
  // themselves.
  Offer({});
  for (const char* const name : {"UIPanel_GourmetPackage", "UIPanel_NovicePackage", "UIPanel_PushGift"}) {
    UISystem::Instance().ShowUI(name, UIShowLayer::Popup);
    Run(2);
    EXPECT_FALSE(UISystem::Instance().HasUI()) << name;
  }
}

/// The basket is the pack for new players. Its panel also opens when the player has no energy. If they close
/// it without taking the pack, the shop opens.
TEST_F(GiftPanelsTest, LeavingTheBasketOpensTheShop) {
  for (const std::string way : {"a tap beside it", "the back key", "taking it"}) {
    SCOPED_TRACE(way);
    const bool takesIt = way == "taking it";
    // A new controller in each round keeps the energy flag of one way of closing from affecting
    // the next.
    const auto controller = Scene::Create("Board")->Add<MergeController>();
    *MergeController::CurrentController = controller;
    controller->NeedShowNoEnergy = true;
    Offer({1});
    const auto panel = Show<UIPanel_NovicePackage>();
    // The buy button appears only after the opening animation, so the tap below has to wait for
    // it.
    EXPECT_FALSE(panel->btn_Buy->Object().ActiveInScene());
    Run(1.5f);
    EXPECT_EQ(Counts(panel->uINovicePackageItems),
              (std::vector<std::string>{"gemsX15", "energyX30", "ToolBox_1X1"}));
    // To close the panel, tap outside the pack's card, near the lower edge of the screen.
    const Vec2 middle = MiddleOf(panel->BgCloseBtn->Object());
    if (way == "the back key")
      UISystem::Instance().ExitUI();
    else
      Tap(takesIt ? MiddleOf(panel->btn_Buy->Object()) : Vec2(middle.x, middle.y / 20));
    Run(1.5f);
    EXPECT_FALSE(IsShown<UIPanel_NovicePackage>());
    EXPECT_EQ(UISystem::Instance().HasUI(), !takesIt);
    // Leaving the basket clears the request and opens the shop instead. Taking it keeps the
    // request and opens nothing.
    EXPECT_EQ(controller->NeedShowNoEnergy, takesIt);
    UISystem::Instance().HideAllUI();
    Run(1);
  }
}

TEST_F(GiftPanelsTest, FreeShopItemTutorialFollowsTheFirstPackOnce) {
  // Shows and closes the basket once, and returns whether the tutorial has started a second later.
  // The flag is reset first, so an earlier start can't be mistaken for a new one.
  const auto isTaught = [&](bool isLedToShop = false) {
    *TopResourceManager::IsTutoringShopFree = false;
    Offer({1});
    UISystem::Instance().HideUI(Show<UIPanel_NovicePackage>());
    if (isLedToShop) UISystem::Instance().ShowUI(std::make_shared<InternalShopData>(TopResourceType::Energy));
    Run(1);
    return *TopResourceManager::IsTutoringShopFree;
  };
  const auto& freeThing = ShopSystem::Instance().mainLineTaskPackDataList.at(2);
  // With the item's daily limit used up there is nothing free to lead to. This attempt must not
  // use up the tutorial, which still has to start further down.
  freeThing->todayBuyCount = freeThing->countLimit;
  EXPECT_FALSE(isTaught());
  freeThing->todayBuyCount = 0;
  EXPECT_FALSE(isTaught(true)) << "The tutorial that leads to the shop started while the shop was open.";
  UISystem::Instance().HideAllUI();
  Run(1);
  EXPECT_TRUE(*TopResourceManager::IsTutoringShopFree) << "The tutorial must start once the shop is closed.";
  // The tutorial has run, so closing the basket again must not repeat it. The saved flag records
  // this.
  EXPECT_FALSE(isTaught());
  EXPECT_TRUE(SaveUtils::GetBool("Tutorial_ShopFree"));
}

TEST_F(GiftPanelsTest, PushedGiftsAreArrangedInRows) {
  // A cell is 180 wide and a row 180 high, with y counted from the bottom. Up to four gifts share
  // one row; five are split into three above and two below, and the lower two are centred at -90
  // and 90.
  const struct {
    size_t count;
    float height;
    std::vector<Vec2> places;
  } cases[] = {{1, 180, {{0, 90}}},
               {4, 180, {{-270, 90}, {-90, 90}, {90, 90}, {270, 90}}},
               {5, 360, {{-180, 270}, {0, 270}, {180, 270}, {-90, 90}, {90, 90}}},
               {6, 360, {{-180, 270}, {0, 270}, {180, 270}, {-180, 90}, {0, 90}, {180, 90}}}};
  PushGiftManager::Instance().hasGift = true;
  const auto panel = Show<UIPanel_PushGift>();
  for (const auto& [count, height, places] : cases) {
    // The same panel is refilled with a growing number of gifts, so cells must be shown and moved
    // again, not just placed once.
    panel->RefreshRewardItem(std::vector<MergeRewardItem>(count, {"coins", 7}));
    Frame();
    EXPECT_EQ(panel->rect_RewardBg->Size(), Vec2(780, height));
    std::vector<Vec2> found;
    for (const Ref<Node>& root : panel->itemRoot)
      if (root->Object().ActiveInScene()) found.emplace_back(root->Parent()->LocalPosition());
    EXPECT_EQ(found, places);
  }
}

TEST_F(GiftPanelsTest, LastMinutesOfAPushedGiftAreCountedDown) {
  PushGiftManager::Instance().hasGift = true;
  PushGiftManager::Instance().curPushGift.endTime =
      Osprey::Timer::TimerSystem::ServerUtcNow().AddSeconds(100.5);
  const auto panel = Show<UIPanel_PushGift>();
  // Of the 100.5 seconds at most 91 are left after this, and the moment that opening the panel
  // takes brings the text down to 90 seconds.
  Run(9.5f);
  EXPECT_EQ(panel->t_LeftTime->GetText(), "1m 30s");
}

TEST_F(GiftPanelsTest, PushPackDoesntChangeTheQueue) {
  Offer({4});
  // This panel counts down its own 48 hours and pays out its own coins. Pack 4 must still be on
  // offer after the purchase.
  const auto panel = Show<UIPanel_push1Package>();
  EXPECT_EQ(panel->text_countDown->GetText(), "48:00:00");
  const int coins = Currencies::Coins();
  Tap(panel->btn_Buy->Object());
  Run(1);
  EXPECT_EQ(Currencies::Coins(), coins + 80);
  EXPECT_TRUE(IsShown<UIPanel_push1Package>());
  Run(1.5f);
  EXPECT_FALSE(IsShown<UIPanel_push1Package>());
  EXPECT_EQ(Packs().GiftIndexList, std::vector<int32_t>{4});
}

}  // namespace
}  // namespace tansy
