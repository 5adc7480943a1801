#include "device/NativeStore.h"
#include "game/board/bags/StoreManager.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/economy/piggybank/PiggyBankManager.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/user/UserModel.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "support/GameTest.h"
#include "support/MainBoard.h"
#include "support/RemoveStore.h"

namespace tansy {

/// A town as this version saves it. Players have such towns, so all later versions must be able to read it.
/// If you rename a key, a field or a constant, or reorder an enum, read the old form, too, instead of
/// changing this list.
constexpr std::pair<const char*, const char*> SavedTown[] = {
    {"TANSY2_NEWDATATAG2", "true"},
    {"firstPlayDate", "638712864000000000"},
    {"Currency_Coins", "1782"},
    {"Currency_Gems", "139"},
    {"Currency_Energy", "300"},
    {"PlayerData_Exp", "165"},
    {"PlayerData_CurrentExpLevel", "8"},
    {"playerName", "Ann"},
    {"Tutorial_FirstEnterMergePage", "true"},
    {"StoreUnlock", "7"},
    {"LevelData_MergeMapConfig", R"([{"name":"ConA_4","x":3,"y":4,"remainUse":5,"remainTotal":1}])"},
    {"LevelStoreData_MergeMapConfig", R"([{"name":"A_a5","x":1,"y":1}])"},
    {"LevelContainerStoreData_MergeMapConfig", R"([{"name":"ConB_3","x":1,"y":1,"remainTotal":4}])"},
    {"LevelToolsStoreData_MergeMapConfig", R"([{"name":"Splitter","x":1,"y":1}])"},
    {"RewardBox_Reward2", R"({"MergeMapConfig":["ToolBox_1"]})"},
    {"BookMap_A_a1", R"({"prefab":"A_a1","state":"discovered"})"},
    {"TaskOrder_Current", R"([{"level":8,"orderType":2,"needItems":[{"name":"A_a2","num":1}],)"
                          R"("rewardItem":{"name":"coins","num":12},"figure_npc":"Figure_Man9"}])"},
    {"TaskOrder_FinishedFixed", R"(["order_1"])"},
    {"Area_Info", R"({"skins":{"GardenGate":{"ownSkins":[0,1],"unlockedSkins":[0,1],"currSkin":1}},)"
                  R"("tasks":{"Garden_Gate":{"status":3}}})"},
    {"Dressup_OwnIndexDict", R"({"Garden_Gate":[1]})"},
    {"PiggyBankData", R"({"hasBuyPiggyBank":true,"curGemNum":170,"leftMaxGems":300})"},
    {"SaveKey_CollectCard", R"({"season":"Season1","totalCards":"{\"Card_A1\":2}"})"},
    {"BP_MonthIndex", "0"},
    {"BP_RefreshDate", "638712864016000000"},
    {"BP_TotalExp", "97"},
    {"BP_IsGoldVip", "1"},
    {"BP_FreeClaimed", R"({"0":true})"},
    {"BP_PayClaimed", R"({"1":true})"},
};

/// The same town as it is saved in the cloud.
constexpr const char* TownInTheCloud = R"({
  "dataVersion": 1, "dataDate": "1/1/2025 12:00:04 AM +00:00", "playerName": "Ann",
  "Totur_FirstEnterMergePage": true,
  "currencies": {"Coins": 1782, "Gems": 139, "Energy": 300}, "Experience": 165, "CurrentExpLevel": 8,
  "totalMapDataDict": {"MergeMapConfig": {
    "mapData": [{"name": "ConA_4", "x": 3, "y": 4, "remainUse": 5, "remainTotal": 1}],
    "storeData": [{"name": "A_a5", "x": 1, "y": 1}],
    "containerData": [{"name": "ConB_3", "x": 1, "y": 1, "remainTotal": 4}],
    "toolsStoreData": [{"name": "Splitter", "x": 1, "y": 1}]}},
  "storeDic": {"count": 7}, "rewardItemDic": {"MergeMapConfig": ["ToolBox_1"]}, "bookUnlockState": {"A_a1": 3},
  "taskOrder": {"TaskOrder_Current": "[{\"level\":8,\"orderType\":2,\"needItems\":[{\"name\":\"A_a2\",\"num\":1}],\"rewardItem\":{\"name\":\"coins\",\"num\":12},\"figure_npc\":\"Figure_Man9\"}]",
                "TaskOrder_FinishedFixed": "[\"order_1\"]"},
  "areaInfo": "{\"skins\":{\"GardenGate\":{\"ownSkins\":[0,1],\"unlockedSkins\":[0,1],\"currSkin\":1}},\"tasks\":{\"Garden_Gate\":{\"status\":3}}}",
  "dressDataDict": {"ownIndexDict": "{\"Garden_Gate\":[1]}"},
  "piggyBank": {"hasBuyPiggyBank": true, "curGemNum": 170, "leftMaxGems": 300},
  "collectCard": "{\"season\":\"Season1\",\"totalCards\":\"{\\\"Card_A1\\\":2}\"}",
  "battlePass": {"month": 0, "lastRefresh": 638712864016000000, "isGoldVip": true, "totalExp": 97,
                 "freeClaimed": "{\"0\":true}", "payClaimed": "{\"1\":true}"}})";

class SavedNamesTest : public GameTest, protected MainBoard {
 protected:
  static void ExpectWholeTown() {
    const auto names = [](const MergeMapData::ItemList& items) {
      std::string all;
      for (const ItemRef& item : items) all += item->PrefabName + " ";
      return all;
    };
    EXPECT_EQ(Currencies::Coins(), 1782);
    EXPECT_EQ(Currencies::Gems(), 139);
    EXPECT_EQ(Currencies::Energy(), 300);
    EXPECT_EQ(PlayerData::Level(), 8);
    EXPECT_EQ(GameManager::Instance()->playerData->Experience, 165);
    EXPECT_EQ(PlayerData::GetLocalPlayerName(), "Ann");
    EXPECT_EQ(StoreManager::Instance().commonGridCount, 7);
    EXPECT_TRUE(UI_TutorManager::HasHad("FirstEnterMergePage"));
    ASSERT_TRUE(At({3, 4}));
    EXPECT_EQ(At({3, 4})->chargeRemainUseTimes, 5);
    EXPECT_EQ(names(Board().storePackList) + names(Board().containerPackList) + names(Board().toolsPackList),
              "A_a5 ConB_3 Splitter ");
    EXPECT_EQ(RewardBoxManager::Instance().GetLeftRewardNum(Board().LevelName), 1);
    EXPECT_EQ(BookSaveSystem::StateOf("A_a1"), MergeItemDiscoveryState::Discovered);
    const TaskOrderSystem& orders = TaskOrderSystem::Instance();
    EXPECT_EQ(orders.currentList.front()->orderType, TaskOrderType::LevelFixed);
    EXPECT_EQ(orders.currentList.front()->needItems.front().name, "A_a2");
    EXPECT_EQ(orders.currentList.front()->rewardItem.num, 12);
    EXPECT_EQ(orders.finishedFixedList, std::vector<std::string>{"order_1"});
    UserModel& story = *GameManager::Instance()->User;
    EXPECT_TRUE(story.IsFinished("Garden_Gate"));
    EXPECT_EQ(story.GetSkinStatus("GardenGate")->CurrSkin(), 1);
    EXPECT_TRUE(DressupSystem::Instance().IsOwnDress("Garden_Gate", 1));
    EXPECT_EQ(PiggyBankManager::Instance().curGemNum, 170);
    EXPECT_EQ(CollectCardSystem::Instance().saveCardDic.At("Card_A1"), 2);
    const BattlePassSystem& pass = BattlePassSystem::Instance();
    EXPECT_EQ(pass.TotalScore(), 97);
    EXPECT_TRUE(pass.IsGoldVIP());
    EXPECT_TRUE(pass.freeClaimedData.Has(0) && pass.payClaimedData.Has(1));
  }
};

TEST_F(SavedNamesTest, UpdateKeepsTownsOnThePhone) {
  Restart(0, [this] {
    RemoveStore(PersistentFolder());
    NativeStore store(PersistentFolder() + "/device/store.db");
    for (const auto& [key, value] : SavedTown) store.Set(key, std::string(value));
  });
  ExpectWholeTown();
}

TEST_F(SavedNamesTest, UpdateKeepsTownsInTheCloud) {
  Restart(0, [this] {
    RemoveStore(PersistentFolder());
    const std::string device = PersistentFolder() + "/device/", account = device + "documents/players/a1";
    Files::Write(
        device + "accounts.json",
        R"({"current": "a1", "accounts": [{"id": "a1", "providers": {"playgames.google.com": "Ann"}}]})");
    Files::MakeFolder(account);
    Files::Write(account + "/player_data_2.json", TownInTheCloud);
  });
  ExpectWholeTown();
  EXPECT_TRUE(FirebaseSystem::IsGooglePlayGamesLinked());
}

}  // namespace tansy
