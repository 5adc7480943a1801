// Lists all tables of the game and their readers. A reader comes after the readers that it depends on.

#include "game/shell/tables/GameConfig.h"

#include "base/Guard.h"
#include "base/Log.h"
#include "game/app/tables/TableChecks.h"
#include "game/board/bags/StorageDefinition.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/player/PlayerActionConfig.h"
#include "game/board/player/PlayerLanguageConfig.h"
#include "game/board/record/MapDefinition.h"
#include "game/board/rewards/CurrencyChest.h"
#include "game/board/rewards/LootTable.h"
#include "game/board/rewards/SpecialEatenPropsPondDefinition.h"
#include "game/economy/gifts/CombinatieGiftManager.h"
#include "game/economy/gifts/GiftPackageDefinition.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/economy/piggybank/PiggyBankDefinition.h"
#include "game/economy/piggybank/PiggyBankManager.h"
#include "game/economy/shop/PayPackDefinition.h"
#include "game/economy/shop/ShopPackDefinition.h"
#include "game/events/activities/ActivityDefinition.h"
#include "game/events/battle_pass/BattlePassDefinition.h"
#include "game/events/wishing_trees/WishingTreeDefinition.h"
#include "game/events/wishing_trees/WishingTreeManager.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/characters/CharactorConfig.h"
#include "game/map/characters/CharactorMoveAnimConfig.h"
#include "game/map/decorations/DressGroupDefinition.h"
#include "game/map/decorations/DressupDefinition.h"
#include "game/map/objects/MapObjectConfig.h"
#include "game/map/points/MapPointConfig.h"
#include "game/map/skins/SkinConfig.h"
#include "game/orders/customers/RandomOrderDefinition.h"
#include "game/orders/customers/TaskOrderFixedDefinition.h"
#include "game/orders/customers/TimedOrderDefinition.h"
#include "game/profile/achievements/AchievementConfig.h"
#include "game/profile/notices/PushNotificationSystem.h"
#include "game/profile/ranking/LeaderBoardConfig.h"
#include "game/shell/tables/TableReader.h"
#include "game/story/characters/CharacterInfoConfig.h"
#include "game/story/events/EventConfig.h"
#include "game/story/talk/CloseupConfig.h"
#include "game/story/talk/TalkConfig.h"
#include "game/story/tasks/TaskConfig.h"
#include "sdk/foundation/core/ConfigService.h"

namespace tansy {

namespace {

enum class Missing { IsTold, IsFine };

// The name labels the step for `RunGuarded`, and in `Readers` it is also the key with which
// `LoadAllConfig` looks up the table's content. An entry with `IsTold` must therefore spell the
// table's name exactly, while a mere label such as "The storage's slots" needs `IsFine`.
struct Reader {
  const char* name;
  void (*read)();
  /// Whether a missing or empty table is logged (`IsTold`) or not (`IsFine`). `IsFine` is for tables that
  /// this game doesn't need, and for readers without a table of their own.
  Missing missing = Missing::IsTold;
};
// Turns a table type that has a static `Current()` with an `Init()` into a plain function. The
// lambda calls `Current()` when the reader runs, so listing a table in `Readers` doesn't touch its
// instance yet.
template <class Table>
constexpr void (*OfCurrent)() = [] { Table::Current().Init(); };

constexpr Reader Readers[] = {
    {"TaskConfig", OfCurrent<TaskConfig>},
    {"TalkConfig", OfCurrent<TalkConfig>},
    {"SkinConfig", OfCurrent<SkinConfig>},
    {"MapPointConfig", OfCurrent<MapPointConfig>},
    {"Closeup", OfCurrent<CloseupConfig>},
    {"CharactorConfig", OfCurrent<CharactorConfig>},
    {"CharactorMoveAnimConfig", OfCurrent<CharactorMoveAnimConfig>},
    {"ObjectConfig", OfCurrent<MapObjectConfig>},
    {"AreaConfig", OfCurrent<AreaConfig>},
    {"CharacterInfo", OfCurrent<CharacterInfoConfig>},
    {"EventConfig", OfCurrent<EventConfig>},
    {"LootTable", LootTable::Init},
    {"Currency_Chest", CurrencyChest::Init},
    {"SpecialEatenPropsPond", SpecialEatenPropsPondDefinition::LoadDefinitions},
    {"MergeObjectConfig", MergeItemDefinition::LoadDefinition},
    {"MergeMapConfig", MapDefinition::Init},
    {"The storage's slots", StorageDefinition::Init, Missing::IsFine},
    {"MergeGiftBagConfig", GiftPackageDefinition::Init},
    {"MergeShopNormal", ShopPackDefinition::Init, Missing::IsFine},
    {"MergeShopPayConfig", PayPackDefinition::Init},
    {"MergeBattlepass", BattlePassDefinition::Init},
    {"LevelAndReward", MergeLevelDefinition::Init},
    {"sActivePond", PlayerActionConfig::Init, Missing::IsFine},
    {"sActiveTextPond", PlayerLanguageConfig::Init, Missing::IsFine},
    {"ActivityCount", ActivityDefinition::Init, Missing::IsFine},
    {"Dungeon2Function", WishingTreeDefinition::Init, Missing::IsFine},
    {"DressupGroup", DressGroupDefinition::Init},
    {"DressupConfig", DressupDefinition::Init},
    {"AchievementReward", AchievementConfig::Init},
    {"order", TaskOrderFixedDefinition::Init},
    {"RandomOrder", RandomOrderDefinition::Init},
    {"TimedOrder", TimedOrderDefinition::Init},
    {"leaderboard", LeaderBoardConfig::Init},
};
// These steps run after the whole of `Readers`, even if some readers failed. Their names are only
// labels: `LoadAllConfig` neither looks up rows for them nor adds them to `readTables_`.
constexpr Reader NeedTables[] = {
    {"Notifications", [] { PushNotificationSystem::Instance().InitSystem(); }},
    {"Gift packs", [] { GiftPackageManager::Instance().ManagerInit(); }},
    {"Combined gifts", [] { CombinatieGiftManager::Instance().Init(); }},
    {"The piggy bank",
     [] {
       // The definitions are read before the manager loads its data. Both calls form one guarded
       // step, so an exception from the first also skips the second.
       PiggyBankDefinition::Init();
       PiggyBankManager::Instance().LoadData();
     }},
    {"Wishing trees", [] { WishingTreeManager::Instance().LoadData(); }},
};

}  // namespace

// Works in three stages: the readers, the systems that build on the tables, then the checks.
// `CheckNames` is put in place only at the end because it looks names up in several tables, which
// must have been read by then.
void GameConfig::LoadAllConfig() {
  // Without this, a table that had rows in an earlier load would still count as read after a
  // reload in which it has none.
  readTables_.clear();
  for (const Reader& reader : Readers) {
    // A failed reader doesn't stop the loop. Its table isn't counted as read, and no message about
    // missing rows is added here.
    if (!RunGuarded(reader.name, reader.read)) continue;
    if (HasRows(reader.name)) {
      readTables_.insert(reader.name);
    } else if (reader.missing == Missing::IsTold) {
      // The text is fetched only to tell two cases apart: an empty text means that the
      // configuration has no such table, while a text such as [] means that the table is there
      // without rows, and is quoted in the message.
      const std::string found = Osprey::Config::ConfigService::GetJson(reader.name);
      Log::Error(std::string("[GameConfig] The table ") + reader.name +
                 (found.empty() ? " is missing" : " has no rows: " + Json(found).Quoted()));
    }
  }
  for (const Reader& reader : NeedTables) RunGuarded(reader.name, reader.read);
  // Only check the names in the tables if the tables were shipped with this version of the game. Newer tables
  // from the server may contain names that only a later version knows.
  const bool isShipped = Osprey::Config::ConfigService::IsShipped();
  *CheckRows = isShipped ? CheckNames : nullptr;
  // If the tables came from the server, the files in the folder could differ from them without
  // anyone having forgotten to pack.
  if (isShipped) TellUnpackedTables();
  TellUnreadColumns();
}

}  // namespace tansy
