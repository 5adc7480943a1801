/*
 * Drives the in-game shop through its buttons and checks which page, goods and red points the
 * player sees. Most steps are a tap followed by Run, which gives the panels time to open, close or
 * refresh. The restocking tests don't wait for a new day but move saved dates into the past, and
 * the open shop must notice this by itself. Shop state is held by the ShopSystem singleton and
 * SaveUtils, so the tests read and change it there.
 */
#include "engine/core/Clock.h"
#include "game/board/player/PlayerData.h"
#include "game/board/tips/UIPanelData_ShowTip.h"
#include "game/economy/shop/CurrencyNotEnough.h"
#include "game/economy/shop/UI_InternalShop.h"
#include "game/events/cards/CollectCardSystem_Quillon.h"
#include "game/profile/topbar/TopResourceManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/InternalShopData.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using Osprey::SaveData::SaveUtils;

class UI_InternalShopTest : public GameTest {
 protected:
  // Joins the names of all active pages, so that two pages shown at once give a text such as
  // "gemsenergy" and fail the comparison. The second of running time lets a panel finish opening
  // or closing first.
  std::string Page() {
    Run(1);
    Ref<UI_InternalShop> shop;
    if (!UISystem::Instance().TryGetUI("UI_InternalShop", shop)) return "closed";
    std::string pages;
    if (shop->page_Gems->ActiveInScene()) pages += "gems";
    if (shop->page_Energy->ActiveInScene()) pages += "energy";
    if (shop->page_Item->ActiveInScene()) pages += "things";
    return pages;
  }
  Ref<UI_InternalShop> Open(TopResourceType page) {
    return Show<UI_InternalShop>(std::make_shared<InternalShopData>(page));
  }
  bool IsShown(std::string_view path) { return Object(path)->ActiveInScene(); }
};

TEST_F(UI_InternalShopTest, EachEntryOpensThePageOfWhatIsMissing) {
  // Takes one way into the shop, compares the page and hides all panels, so that the next way
  // starts without an open shop.
  const auto leads = [this](const char* name, const std::function<void()>& way, const char* page) {
    SCOPED_TRACE(name);
    way();
    EXPECT_EQ(Page(), page);
    UISystem::Instance().HideAllUI();
    Run(1);
  };
  Run(1);
  leads(
      "energy", [this] { Tap("gO_Energy"); }, "energy");
  leads(
      "gems", [this] { Tap("gO_Gem"); }, "gems");
  leads(
      "the shop's button", [this] { Tap("btn_Shop"); }, "gems");
  // The same button led to the gems in the case above. While this flag is set, it must lead to the
  // things.
  leads(
      "the first free chest",
      [this] {
        *TopResourceManager::IsTutoringShopFree = true;
        Tap("btn_Shop");
      },
      "things");
  leads(
      "too few gems", [] { Currencies::CanAffordOrTip(CurrencyID::Gems, 9999); }, "gems");
  // Missing coins lead to the gems, too, because the shop has no page of its own for coins among
  // those that Page knows.
  leads(
      "too few coins", [] { Currencies::CanAffordOrTip(CurrencyID::Coins, 9999); }, "gems");
  leads(
      "the tip of a thing that is sold",
      [this] {
        UISystem::Instance().ShowUI(
            std::make_shared<UIPanelData_ShowTip>("CommonChest_1", MergeItemWindowType::output));
        // The tip needs time to appear before its button can be tapped.
        Run(1);
        Tap("btn_shopView");
      },
      "things");
  leads(
      "the dialog about gems",
      [this] {
        UISystem::Instance().ShowUI(std::make_shared<CurrencyNotEnoughPanel>(CurrencyID::Gems));
        Run(1);
        Tap("btn_ToShop");
      },
      "gems");
  leads(
      "later",
      [this] {
        UISystem::Instance().ShowUI(std::make_shared<CurrencyNotEnoughPanel>(CurrencyID::Gems));
        Run(1);
        Tap("btn_Cancel");
      },
      "closed");
  leads(
      "a thing that is too dear",
      [this] {
        // With the whole balance spent, the purchase must fail and turn the open shop from the
        // things to the gems.
        Currencies::Spend(CurrencyID::Gems, Currencies::Gems(), "test");
        Open(TopResourceType::MainLineItem);
        Tap("shopItem_Base1/btn_buy");
      },
      "gems");
}

TEST_F(UI_InternalShopTest, NewDayRestocksDailyGoods) {
  Open(TopResourceType::Energy);
  Tap("UI_Shop_NoEnergyPackage/btn_Buy");
  Run(1);
  EXPECT_TRUE(IsShown("UI_Shop_NoEnergyPackage/btn_SellOut"));
  ShopSystem& shop = ShopSystem::Instance();
  // The refresh date and the saved date of the purchase go back by the same day. The purchase then
  // belongs to the previous day, and a refresh is due without a change of the clock.
  shop.lastRefreshDateTime = shop.lastRefreshDateTime.AddDays(-1);
  SaveUtils::SetString("BuyNoEnergyTime", shop.lastRefreshDateTime.GeneralText());
  // The shop stays open, so it has to notice the new day within 1.2 seconds.
  Run(1.2f);
  EXPECT_TRUE(IsShown("UI_Shop_NoEnergyPackage/btn_Buy"));
}

TEST_F(UI_InternalShopTest, BoughtDailyPackageIsFollowedByTheNext) {
  Open(TopResourceType::Gem);
  // Looks the text up at each call, because the package is replaced while the shop is open.
  const auto name = [this] { return Object("UI_Shop_DailyGiftPackage/t_Name")->Get<Text>()->GetText(); };
  EXPECT_EQ(name(), "Breakfast in bed");
  Tap("UI_Shop_DailyGiftPackage/btn_Buy");
  Run(1);
  // Only one second has passed since the first purchase, so the replacement is still under way.
  Tap("UI_Shop_DailyGiftPackage/btn_Buy");
  Run(3);
  EXPECT_EQ(name(), "Second breakfast")
      << "The second tap must not buy anything while the first package is being replaced.";
  // Together with the purchase above, these two use up the three packages of the day. Each waits
  // four seconds, since a tap during the replacement would be ignored.
  for (int i = 0; i < 2; ++i) {
    Tap("UI_Shop_DailyGiftPackage/btn_Buy");
    Run(4);
  }
  EXPECT_TRUE(ShopSystem::Instance().dailyPackageDataList.empty());
  EXPECT_FALSE(IsShown("UI_Shop_DailyGiftPackage"));
}

TEST_F(UI_InternalShopTest, ShelvesAreRestockedWhileTheShopIsOpen) {
  const auto shop = Open(TopResourceType::MainLineItem);
  EXPECT_TRUE(shop->itemRedPoint->ActiveInScene());
  Tap("shopItem_Base3/btn_buy");
  // Base3 and Base2 are the goods that still count as free. The red point goes out only after both
  // have been taken.
  Tap("shopItem_Base2/btn_watchAD");
  Run(0.5f);
  EXPECT_FALSE(shop->itemRedPoint->ActiveInScene())
      << "The shop still has a red point although nothing is free.";
  EXPECT_TRUE(IsShown("shopItem_Base3/btn_noBuy"));
  // A saved refresh time that has already passed makes the restock due at once.
  const DateTime longAgo = ShopSystem::Instance().GetMainLineTaskNextRefreshTime().AddDays(-1);
  SaveUtils::SetString("Shop_MainLineTaskRefreshTime", longAgo.GeneralText());
  Run(2.2f);
  EXPECT_TRUE(IsShown("shopItem_Base3/btn_buy"));
  EXPECT_TRUE(shop->itemRedPoint->ActiveInScene());
}

TEST_F(UI_InternalShopTest, CardSeasonAddsItsPacksOnce) {
  GameManager::Instance()->playerData->CurrentExpLevel = 8;
  CollectCardSystem_Quillon::Instance().InitCollectCardSystem();
  const auto shop = Open(TopResourceType::Gem);
  // Opening the shop has already filled the list. A second refresh must not add the packs of the
  // season again.
  shop->RefreshShopUI(TopResourceType::Gem);
  std::vector<std::string> extras;
  // Every pack gets an entry, even one that holds nothing but gems, whose text stays empty. The
  // position of a pack is therefore checked together with its contents.
  for (const auto& pack : ShopSystem::Instance().gemsPayPackDefList) {
    std::string& extra = extras.emplace_back();
    for (const MergeRewardItem& reward : pack->RewardItems)
      if (!reward.IsRewardGems()) extra += reward.name + " x" + std::to_string(reward.num);
  }
  EXPECT_EQ(extras, (std::vector<std::string>{"", "Season1_Pack3 x1", "Season1_Pack4 x1", "Season1_Pack5 x1",
                                              "Season1_Pack5 x2", "Season1_Pack5 x4"}));
  // The items of the shop count from one: the sixth matches "Season1_Pack5 x4" in the list above,
  // and the first matches the pack without cards.
  EXPECT_TRUE(IsShown("shopItemArray/6/cardRoot"));
  EXPECT_FALSE(IsShown("shopItemArray/1/cardRoot"));
  // This button opens a bubble that explains the pack of cards.
  Tap("shopItemArray/6/cardRoot/btn_CardInfo");
  EXPECT_TRUE(IsShown("shopItemArray/6/cardRoot/btn_CardInfo/ShowCardPackage"));
}

}  // namespace
}  // namespace tansy
