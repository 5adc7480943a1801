/*
 * Checks the bar that shows the player's coins and the shop button. The tests change coins, the
 * shop or the bar itself, let game time pass with `Run` or `Frame`, and then read the label or the
 * state of the button. The displayed number lags behind the real one because it rolls, so most
 * checks depend on how much time has passed.
 */
#include "game/economy/shop/ShopSystem.h"
#include "game/profile/topbar/TopResourceManager.h"
#include "game/profile/topbar/UI_Currency_Item.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class TopResourceManagerTest : public GameTest {
 protected:
  // The bar must be active before a test starts. `bar` is already set here, because members are
  // initialized before the constructor's body runs.
  TopResourceManagerTest() { bar->Object().SetActive(true); }
  const Ref<TopResourceManager> bar = UISystem::Instance().topResourceManager;
  std::string Coins() const { return bar->ui_Taskcoin->lbl_Count->GetText(); }
};

TEST_F(TopResourceManagerTest, CounterRollsToItsLatestValue) {
  EXPECT_EQ(Coins(), std::to_string(Currencies::Coins()))
      << "The first value must be shown without an animation.";
  bar->SetTaskCoinValue(20'000'001);
  Run(0.5f);
  const std::string onTheWay = Coins();
  // Both texts have ten characters, so comparing them as strings gives the same order as comparing
  // the numbers.
  EXPECT_TRUE(onTheWay.size() == 10 && onTheWay < "20,000,001") << onTheWay;
  bar->SetTaskCoinValue(10);
  Frame();
  EXPECT_EQ(Coins().size(), 10U) << "The counter must roll back from " << onTheWay << ", not from "
                                 << Coins();
  Run(0.9f);
  // The roll to 10 is still under way after 0.9 s and must be over 0.2 s later.
  EXPECT_NE(Coins(), "10");
  Run(0.2f);
  EXPECT_EQ(Coins(), "10");
  Run(1);
  EXPECT_EQ(Coins(), "10");
}

TEST_F(TopResourceManagerTest, CoinsAddedWhileTheBarWasHiddenShowWhenItReturns) {
  bar->Object().SetActive(false);
  Currencies::Add(CurrencyID::Coins, 30, "test", true);
  Run(1);
  bar->Object().SetActive(true);
  Run(1.1f);
  EXPECT_EQ(Coins(), std::to_string(Currencies::Coins()));
}

TEST_F(TopResourceManagerTest, ArrivingCoinsAreShownEvenWhileTheShopOpensOrCloses) {
  GameManager::Instance()->Give({.rewards = {{"coins", 30}}, .show = RewardShow::Flight});
  for (int frame = 0; frame < 180; ++frame) {
    // Switching the buttons in every frame must not cut off the flight or the roll of the counter.
    bar->SetAllBTNActive(frame % 2 == 0);
    Frame();
  }
  Run(1.1f);
  EXPECT_EQ(Coins(), "30");
}

TEST_F(TopResourceManagerTest, ShopButtonIsDisabledWhileTheShopIsOpen) {
  UISystem::Instance().ShowUI("UI_InternalShop", UIShowLayer::Popup);
  Run(1);
  EXPECT_FALSE(bar->btn_Shop->Enabled());
  UISystem::Instance().HideUI("UI_InternalShop");
  Run(1);
  EXPECT_TRUE(bar->btn_Shop->Enabled());
}

TEST_F(TopResourceManagerTest, FreeGiftsOfTheShopAreMarked) {
  const Ref<SceneObject> mark = Object("btn_Shop/shopRedPoint");
  EXPECT_TRUE(mark->ActiveSelf());
  ShopSystem& shop = ShopSystem::Instance();
  // The loop walks a copy, so a purchase may change the shop's own list without breaking the
  // iteration.
  for (const auto& pack : std::vector(shop.mainLineTaskPackDataList))
    if (pack->IsFree()) shop.BuyShopItem(ShopSystem::ShopTag::mainLineTask, pack, Vec3(0), nullptr, nullptr);
  Run(1);
  EXPECT_FALSE(mark->ActiveSelf());
}

}  // namespace
}  // namespace tansy
