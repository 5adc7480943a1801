/*
 * Checks what the shop has in stock: how its shelves are first filled, when they are restocked,
 * and what happens to saved, remote or cloud data that is damaged or outdated. The tests change
 * the ShopSystem singleton or its saved texts directly, then restart the game or call a loading
 * method, and compare the shelves. A number passed to Restart is the time in seconds that goes by,
 * while Clock::ShiftDevice changes the device's clock.
 */
#include "engine/core/Clock.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/economy/shop/ShopStamp.h"
#include "game/economy/shop/ShopSystem.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using Osprey::SaveData::SaveUtils;

class ShopSystemTest : public GameTest {
 protected:
  static ShopSystem& Shop() { return ShopSystem::Instance(); }

  /// Returns how often each pack can still be bought and how often it could at first, such as "Joker 1/1".
  static std::vector<std::string> Left(const ShopSystem::Shelf& packs) {
    std::vector<std::string> texts;
    for (const auto& pack : packs)
      texts.push_back(pack->rewardItem.at(0).name + " " + std::to_string(pack->LeftToday()) + "/" +
                      std::to_string(pack->countLimit));
    return texts;
  }
  static std::vector<std::string> Names(const std::vector<ShopSystem::PayPack>& packs) {
    std::vector<std::string> names;
    for (const auto& pack : packs) names.push_back(pack->SaveID);
    return names;
  }
  // Relies on the free chest being the third pack of this shelf, which
  // NewPlayerFindsEveryShelfFull verifies.
  void BuyFreeChest() {
    Shop().BuyShopItem(ShopSystem::ShopTag::mainLineTask, Shop().mainLineTaskPackDataList[2], Vec3(0),
                       nullptr, nullptr);
  }
};

TEST_F(ShopSystemTest, NewPlayerFindsEveryShelfFull) {
  EXPECT_EQ(Names(Shop().gemsPayPackDefList),
            (std::vector<std::string>{"Gems1", "Gems2", "Gems3", "Gems4", "Gems5", "Gems6"}));
  EXPECT_EQ(Names(Shop().dailyPackageDataList),
            (std::vector<std::string>{"Daily_Breakfast", "Daily_SecondBreakfast", "Daily_Tea"}));
  EXPECT_EQ(Shop().noEnergyPackage->SaveID, "NoEnergy1");
  const auto& offer = Shop().mainLineTaskPackDataList;
  ASSERT_EQ(offer.size(), 3u);
  // The test doesn't assume which tool is on offer. It takes the name from the shelf and derives
  // the expected price and texts from it.
  const std::string tool = offer[0]->rewardItem[0].name;
  EXPECT_EQ(offer[0]->cost, MergeItemDefinition::Find(tool)->PriceGems);
  EXPECT_TRUE(Shop().IsItemInMainLineTaskItemShop(tool));
  EXPECT_EQ(Left(offer),
            (std::vector<std::string>{tool + " 1/1", "EnergyChest_Free 1/1", "CommonChest_1 1/1"}));
  ASSERT_EQ(Shop().hotSellPackDataList.size(), 6u);
  for (const auto& pack : Shop().hotSellPackDataList) {
    // A new player is at level 1, so the item's range must include it: 1 to 5 would pass, 2 to 6
    // would not.
    const auto item = MergeItemDefinition::Find(pack->rewardItem[0].name);
    EXPECT_TRUE(item->taskLevelStart <= 1 && item->taskLevelEnd >= 1) << item->PrefabName;
    EXPECT_TRUE(pack->countLimit >= 1 && pack->countLimit <= 4);
    EXPECT_EQ(pack->currencyID, CurrencyID::Gems);
    EXPECT_EQ(pack->cost, item->PriceGems);
  }
  EXPECT_NE(SaveUtils::GetLong("Shop_LastRefreshDate"), 0);
}

TEST_F(ShopSystemTest, ShelvesAreRestockedAfterSixHours) {
  BuyFreeChest();
  const auto hot = Left(Shop().hotSellPackDataList);
  // 21500 seconds are 100 short of the six hours, which are 21600 seconds. The later restart adds
  // 200 and so passes the limit by 100.
  Restart(21500);
  EXPECT_EQ(Left(Shop().mainLineTaskPackDataList)[2], "CommonChest_1 0/1");
  EXPECT_EQ(Left(Shop().hotSellPackDataList), hot);
  EXPECT_EQ(Shop().GetMainLineTaskNextRefreshTime(),
            *ShopStamp::Read("Shop_MainLineTaskRefreshTime") + TimeSpan::FromSeconds(21600));
  Restart(200);
  EXPECT_EQ(Left(Shop().mainLineTaskPackDataList)[2], "CommonChest_1 1/1");
}

TEST_F(ShopSystemTest, ItemsThatNoLongerExistAreNotSold) {
  std::string saved = SaveUtils::GetString("Shop_HotSellData");
  const std::string name = Shop().hotSellPackDataList[0]->rewardItem[0].name;
  // Damages the first record by naming an item that doesn't exist. The record remains valid in
  // form.
  saved.replace(saved.find(name), name.size(), "Gone_7");
  // Damages the last record. A cost of 12 becomes "cost":[],"was":12, so the text is still valid
  // JSON but the cost has the wrong type. The 7 is the length of "cost": with its quotes and
  // colon.
  saved.replace(saved.rfind("\"cost\":"), 7, "\"cost\":[],\"was\":");
  SaveUtils::SetString("Shop_HotSellData", saved);
  SaveUtils::SetString("Shop_MainLineTaskData", "[null]");
  Frame();
  // Must come before the restart, because the error is reported while the shelves are loaded.
  ExpectError("A record of Shop_HotSellData");
  Restart();
  // Two of the six records were damaged, which leaves four.
  EXPECT_EQ(Shop().hotSellPackDataList.size(), 4u) << "Only the record that can't be read must be lost.";
  EXPECT_EQ(Shop().mainLineTaskPackDataList.size(), 3u)
      << "A shelf that can't be read must be filled with new packs.";
}

TEST_F(ShopSystemTest, WrongClockNeitherBlocksNorRepeatsPurchases) {
  // The purchases are made while the clock is 400 days ahead, so their times lie far in the future
  // once it is set back. The shop must neither forget them at once nor wait 400 days to restock: a
  // day later everything must be on sale again.
  Clock::ShiftDevice(TimeSpan::FromDays(400));
  Restart();
  BuyFreeChest();
  // Removing a pack and saving the list has the same effect on the stock as buying one of the
  // three daily packs.
  Shop().dailyPackageDataList.erase(Shop().dailyPackageDataList.begin());
  Shop().SaveDailyPackage();
  Shop().SaveNoEnergyPackage();
  Clock::ShiftDevice(TimeSpan::FromDays(-400));
  Restart();
  EXPECT_EQ(Left(Shop().mainLineTaskPackDataList)[2], "CommonChest_1 0/1");
  EXPECT_EQ(Shop().dailyPackageDataList.size(), 2u);
  EXPECT_FALSE(Shop().CanBuyNoEnergyPackage());
  Restart(24 * 3600);
  EXPECT_EQ(Left(Shop().mainLineTaskPackDataList)[2], "CommonChest_1 1/1");
  EXPECT_EQ(Shop().dailyPackageDataList.size(), 3u);
  EXPECT_TRUE(Shop().CanBuyNoEnergyPackage());
}

TEST_F(ShopSystemTest, MistakesInTheDailyPackagesAreSkipped) {
  // Sets the remote value, gives it time to arrive, lets the shop read it again and returns the
  // number of daily packs.
  const auto daily = [this](const char* text) {
    Phone().SetRemoteValue("shop_daliy_package", text);
    Run(0.1f);
    Shop().InitSystem();
    return Shop().dailyPackageDataList.size();
  };
  // "Time" says how often the pack is listed. The huge number must be cut to 100, or the list
  // would grow to two billion entries.
  EXPECT_EQ(daily(R"([{"SaveId": "Many", "Time": "2000000000", "Reward": "gems,1"}])"), 100u);
  EXPECT_EQ(daily("[{"), 100u) << "Invalid JSON must leave the list of packages unchanged.";
  // The first entry has no "Time" and adds nothing, while the second one adds two packs.
  EXPECT_EQ(
      daily(
          R"([{"SaveId": "None", "Reward": "gems,1"}, {"SaveId": "A", "Time": "2", "Reward": "x;gems,3;y,z"}])"),
      2u);
  // The rewards are separated by semicolons. "x" has no amount and the amount of "y,z" isn't a
  // number, so only the 3 gems remain.
  EXPECT_EQ(Shop().dailyPackageDataList[0]->RewardItems, (std::vector<MergeRewardItem>{{"gems", 3, ""}}));
}

TEST_F(ShopSystemTest, OnlySeasonExtrasKeepAChangedGemPackOnSale) {
  // Gems2 gets a reward from the list of season extras and must stay on sale. Gems3 gets coins,
  // which make it differ from its definition, and must disappear.
  Shop().gemsPayPackDefList[1]->RewardItems.push_back(ShopSystem::SeasonExtras.back());
  Shop().gemsPayPackDefList[2]->RewardItems.push_back({"coins", 5, ""});
  Clock::ShiftDevice(TimeSpan::FromDays(1));
  // The earliest possible date makes a refresh due. The first call must record the new date, so
  // that the second one finds nothing to do.
  Shop().lastRefreshDateTime = DateTime::Min;
  EXPECT_TRUE(Shop().TryRefreshAllData());
  EXPECT_FALSE(Shop().TryRefreshAllData());
  EXPECT_EQ(Names(Shop().gemsPayPackDefList),
            (std::vector<std::string>{"Gems1", "Gems2", "Gems4", "Gems5", "Gems6"}));
}

TEST_F(ShopSystemTest, CloudRestoresTheShopsPacks) {
  CustomJSONObject record = CustomJSONObject::CreateDict();
  record.Set("lastRefreshDateTime", "3/9/2025 4:05:06 PM +00:00");
  // The lists are stored as JSON text inside the record, and their numbers may be text as well.
  record.Set("mainLineTaskPackDataList",
             R"([{"SaveID": "MainLineTask_Base_Free", "prefabNames": ["CommonChest_1"], "todayBuyCount": "1",
                  "purchaseLimit": 3, "cost": "0", "currency": "Free"}, {"prefabNames": ["Gone_7"]}])");
  // This pack has neither an item nor a readable count, so the list contains no valid pack.
  record.Set("hotSellPackDataList", R"([{"todayBuyCount": "many"}])");
  const auto hot = Left(Shop().hotSellPackDataList);
  ExpectError("A pack of the cloud's record");
  Shop().SetSaveDataFromFirestore(record);
  // 4 PM in the record is hour 16, and the offset of zero leaves it unchanged.
  EXPECT_EQ(Shop().lastRefreshDateTime, DateTime(2025, 3, 9, 16, 5, 6));
  ASSERT_EQ(Shop().mainLineTaskPackDataList.size(), 1u)
      << "A pack with an item that doesn't exist must be left out.";
  // One of the three allowed purchases was already made, so two are left.
  EXPECT_EQ(Shop().mainLineTaskPackDataList[0]->LeftToday(), 2);
  EXPECT_EQ(Shop().mainLineTaskPackDataList[0]->currencyID, CurrencyID::Free);
  EXPECT_EQ(Left(Shop().hotSellPackDataList), hot)
      << "A list without valid packs must leave the shelf unchanged.";
  // An empty list is valid JSON but would leave the shelf bare, so reloading must fill it with six
  // new packs.
  SaveUtils::SetString("Shop_HotSellData", "[]");
  Shop().ReloadDataByFirestore();
  EXPECT_EQ(Shop().hotSellPackDataList.size(), 6u);
}

}  // namespace
}  // namespace tansy
