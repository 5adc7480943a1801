#include <algorithm>
#include <numeric>
#include <set>

#include "base/Numbers.h"
#include "base/Utf.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ContentJson.h"
#include "engine/assets/Texts.h"
#include "engine/effects/SkeletalAnim.h"
#include "engine/effects/SkeletalData.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/ui/Styles.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MapDefinition.h"
#include "game/events/cards/CollectCardSystem_Quillon.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/goals/experience/UIPanel_LevelUp.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/objects/MapObjectConfig.h"
#include "game/orders/customers/RandomOrderDefinition.h"
#include "game/orders/customers/TaskOrderFixedDefinition.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/orders/customers/TimedOrderDefinition.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/story/talk/CloseupConfig.h"
#include "game/story/tasks/TaskConfig.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class ShippedTablesTest : public GameTest {
 protected:
  static CollectCardSystem& OpenAlbum() {
    CollectCardSystem& cards = CollectCardSystem::Instance();
    GameManager::Instance()->playerData->CurrentExpLevel = cards.startLevel;
    CollectCardSystem_Quillon::Instance().CheckOpen(cards.startLevel);
    return cards;
  }
};

bool IsItem(const std::string& name) { return MergeItemDefinition::Find(name) != nullptr; }
bool IsAsset(const std::string& name) { return AssetSystem::Instance().ContainsKey(name); }
bool IsTerm(const std::string& name) { return Texts::Find(name).has_value(); }
bool IsFamily(const std::string& name) {
  return std::ranges::count(MergeItemDefinition::SameKindInOrder, name) > 0;
}
bool IsTask(const std::string& name) { return TaskConfig::Current().GetItem(name) != nullptr; }
bool IsInTown(const std::string& name) { return MapObjectConfig::Current().GetItem(name) != nullptr; }
bool IsArea(const std::string& name) { return AreaConfig::Current().GetItem(name) != nullptr; }
/// Returns whether packs of cards can draw `name`: it is the tag of a card, or another pool.
bool IsDrawn(const std::string& name) {
  const CollectCardSystem& cards = CollectCardSystem::Instance();
  return cards.cardListByTag.Has(name) || cards.pondDic.Has(name);
}
/// Returns whether `name` is a reward, or a loot table or a range of items that leads to a reward.
bool IsReward(const std::string& name) { return MergeRewardItem::GetRandomItem(name).IsKnown(); }
/// Returns whether `name` is an item for the board, or a loot table or a range of items that leads to one.
bool IsThing(const std::string& name) { return IsItem(MergeRewardItem::GetRandomName(name)); }

/// A column whose cells contain names, and the function that tells whether a name exists. If a table has
/// several such columns, their names may end in numbers.
struct Names {
  const char* table;
  const char* column;
  bool (*exists)(const std::string& name);
};
const Names Columns[] = {
    {"MergeObjectConfig", "PrefabName", IsAsset},
    {"MergeObjectConfig", "Key - Name", IsTerm},
    {"MergeObjectConfig", "Key - Desc", IsTerm},
    {"MergeObjectConfig", "Key - Chain", IsTerm},
    {"MergeObjectConfig", "SameKind", IsFamily},
    {"MergeObjectConfig", "Default Output", IsItem},
    {"MergeObjectConfig", "Origin", IsItem},
    {"MergeObjectConfig", "FixdSpawn", IsItem},
    {"MergeObjectConfig", "BubbleDieCoin", IsItem},
    {"MergeObjectConfig", "Pond", IsReward},
    {"MergeObjectConfig", "Strength", IsReward},
    {"MergeObjectConfig", "DieCreate", IsThing},
    {"MergeObjectConfig", "AutomaticOutput", IsThing},
    {"MergeObjectConfig", "EatenProps", IsThing},
    {"SpecialEatenPropsPond", "PrefabName", IsItem},
    {"SpecialEatenPropsPond", "EatenProps", IsThing},
    {"MergeMapConfig", "Prefab", IsItem},
    {"LootTable", "Item_", IsReward},
    {"LevelAndReward", "Reward", IsReward},
    {"LevelAndReward", "store", IsItem},
    {"order", "Price", IsItem},
    {"order", "Reward", [](const std::string& name) { return name == "calc" || IsReward(name); }},
    {"order", "Conditions_Target_1",
     [](const std::string& name) {
       int32_t level = 0;
       return TryParseInt32(name, level) || IsItem(name) ||
              TaskOrderFixedDefinition::TotalDefinitionDict->Has(name);
     }},
    {"RandomOrder", "Uid", [](const std::string& name) { return IsTerm("Orders/" + name); }},
    {"RandomOrder", "Price", IsItem},
    {"RandomOrder", "Reward", IsReward},
    {"TimedOrder", "Price", IsItem},
    {"TimedOrder", "Reward", IsReward},
    {"TaskConfig", "active", IsTask},
    {"TaskConfig", "areaId", IsArea},
    {"TaskConfig", "need_items", IsItem},
    {"TaskConfig", "reward_exp", IsReward},
    {"TaskConfig", "reward_item", IsReward},
    {"TaskConfig", "TaskDescribe", IsTerm},
    {"CharactorMoveAnimConfig", "id", IsInTown},
    {"TalkConfig", "objectId", IsInTown},
    {"TalkConfig", "talkKey", IsTerm},
    {"TalkConfig", "talkKey_inactive", IsTerm},
    {"CollectCards", "Prefab", IsAsset},
    {"CollectCards", "Pond", IsDrawn},
    {"CollectCards", "Key_Name", IsTerm},
    {"CollectCards", "Group_Icon", IsAsset},
    {"CollectCards", "Group_Name", IsTerm},
    {"Lootable_CollectCards", "Default_Item", IsDrawn},
    {"Lootable_CollectCards", "Item_", IsDrawn},
    {"AreaConfig", "active",
     [](const std::string& name) { return name == "PendingEditing" || IsTask(name); }},
    {"AreaConfig", "finish", IsTask},
    {"AreaConfig", "Reward", IsReward},
    {"AreaConfig", "K-Title", IsTerm},
    {"leaderboard", "Reward", IsReward},
    {"MergeBattlepass", "Reward_Free", IsReward},
    {"MergeBattlepass", "Reward_Unlock", IsReward},
    {"MergeShopPayConfig", "Default Reward", IsReward},
    {"MergeGiftBagConfig", "Reward", IsReward},
    {"MergeGiftBagConfig", "PagName", IsTerm},
    {"MergeShopPayConfig", "Icon Prefab", IsAsset},
};

bool IsOf(const Names& names, const std::string& column) {
  const size_t numbered = column.find_last_not_of("0123456789") + 1;
  return column == names.column || column.substr(0, numbered) == names.column;
}

/// Returns the names in a cell, such as "Coin_1" and "EXP_1" for "Coin_1,2;EXP_1".
std::vector<std::string> NamesIn(const Json& cell) {
  std::vector<std::string> names;
  if (cell.IsList())
    for (const Json& one : cell.Elements()) names.push_back(one.ToText());
  else
    names = Split(cell.ToText(), ";");
  for (std::string& name : names) name = name.substr(0, name.find(','));
  std::erase(names, "");
  return names;
}

/// Returns the rows of a table, which is either a list of rows or has them in a sheet.
std::vector<Json> RowsIn(const Json& table) {
  if (table.IsList()) return table.Elements();
  std::vector<Json> rows;
  for (const JsonMember& row : table.Members().front().value.Members()) rows.push_back(row.value);
  return rows;
}

TEST_F(ShippedTablesTest, EveryNameInTheTablesExists) {
  // The player knows only one item. Even then, every range of items must lead to an item.
  GameManager::Instance()->TryNewDiscoveryItem("A_a1");
  OpenAlbum();
  const Json document =
      Json::Parse(*Files::Read(Engine::Options().contentFolder + "/Resources/net_config.json"));
  for (const Names& names : Columns) {
    int found = 0;
    for (const Json& row : RowsIn(document[names.table]))
      for (const JsonMember& cell : row.Members()) {
        if (!IsOf(names, cell.name)) continue;
        ++found;
        for (const std::string& name : NamesIn(cell.value))
          EXPECT_TRUE(names.exists(name))
              << names.table << ", " << cell.name << ": " << name << " in " << row.Text();
      }
    EXPECT_TRUE(found > 0) << names.table << " has no column " << names.column;
  }
}

TEST_F(ShippedTablesTest, EveryAlbumPageHasARewardAndItsPacksAndJokersExist) {
  const CollectCardSystem& cards = OpenAlbum();
  ASSERT_EQ(cards.collectActivityState, ActivityModuleState::Success);
  EXPECT_TRUE(IsAsset(cards.seasonBookName()));
  EXPECT_TRUE(cards.totalRewardDic.Has("final"));
  EXPECT_EQ(cards.totalRewardDic.Count(), cards.cardGroupDic.Count() + 1);
  for (const auto& [name, rewards] : cards.totalRewardDic) {
    EXPECT_TRUE(name == "final" || cards.cardGroupDic.Has(name)) << name << " is no page";
    for (const auto& reward : rewards.Rewards())
      EXPECT_TRUE(IsReward(reward.Name) && IsAsset(reward.Name)) << reward.Name << " of " << name;
  }
  for (const auto& [name, pack] : cards.cardPackageDic)
    EXPECT_TRUE(CollectCardSystem_Quillon::IsCollectCardItem(name)) << name;
  for (const char* const joker : {"Joker_Card", "Joker_GoldenCard"})
    EXPECT_TRUE(cards.totalCardDic.Has(joker) && CollectCardSystem_Quillon::IsCollectCardItem(joker))
        << joker;
}

TEST_F(ShippedTablesTest, EveryTaskCountsForItsAreaAndHasItsPicture) {
  for (const auto& [id, task] : TaskConfig::Current().items) {
    const auto area = AreaConfig::Current().GetItem(task->areaId);
    EXPECT_TRUE(area && std::ranges::count(area->finishTasks, id) == 1)
        << id << " is not in the column \"finish\" of its area";
    EXPECT_TRUE(Assets::Load<Sprite>("Tasks[" + id + "]")) << id << " is not in atlases/Tasks.json";
  }
}

/// Calls `call` with the values of all components with this name, at any depth of the template.
void EachComponent(const Json& json, const std::string& name, const std::function<void(const Json&)>& call) {
  if (json.IsList())
    for (const Json& one : json.Elements()) EachComponent(one, name, call);
  if (!json.IsObject()) return;
  for (const JsonMember& member : json.Members())
    if (member.name != name)
      EachComponent(member.value, name, call);
    else if (member.value.IsList())
      for (const Json& one : member.value.Elements()) call(one);
    else
      call(member.value);
}

TEST_F(ShippedTablesTest, EveryDialogueHasItsLinesAndItsSpeakers) {
  const auto isLine = [](const std::string& id) { return CloseupConfig::Current().GetItem(id) != nullptr; };
  const auto looks = Assets::Load<SkeletalData>("Speakers");
  for (const auto& [id, line] : CloseupConfig::Current().items) {
    SCOPED_TRACE(id);
    EXPECT_TRUE(IsTerm(line->text)) << line->text;
    EXPECT_TRUE(line->nextId.empty() || isLine(line->nextId)) << line->nextId << " is no line";
    EXPECT_NE(line->objectId[0].empty(), line->objectId[1].empty()) << "one speaks at a time";
    for (const std::string& speaker : line->objectId) {
      if (speaker.empty()) continue;
      EXPECT_TRUE(IsTerm("Obj/Role/Name/" + speaker)) << speaker << " has no name";
      const Ref<SceneObject> head = Assets::Load<SceneObject>("C_" + speaker);
      const Ref<SkeletalGraphic> face = head ? head->Get<SkeletalGraphic>() : Ref<SkeletalGraphic>();
      EXPECT_TRUE(face && looks->skins.Has(face->Skin())) << speaker << " has no head, or no skin for it";
      EXPECT_TRUE(Styles::Has("img_frame_dialogueBg_" + speaker)) << speaker << " has no frame of his own";
    }
  }
  int count = 0;
  for (const std::string& file : Files::List(Folders::Data() + "/templates", "*.json"))
    EachComponent(ReadContent("templates/" + file), "DialogueEvent", [&](const Json& event) {
      ++count;
      const std::string id = event.IsObject() ? event["dialogueID"].ToText() : event.ToText();
      // A template that is only the base for others may have no dialogue.
      EXPECT_TRUE(id.empty() || isLine(id)) << file << " plays the dialogue " << id;
    });
  EXPECT_GT(count, 0);
}

TEST_F(ShippedTablesTest, CustomersWithTheFaceOfAStoryPersonHaveTheSameName) {
  const auto picture = [](const char* data, const std::string& figure) {
    const std::string skin = Assets::Load<SceneObject>(figure)->Get<SkeletalGraphic>()->Skin();
    return ReadContent(std::string("data/") + data + ".json")["skins"][skin]["Body"].ToText();
  };
  const Json customers = ReadContent("texts/customers.json"), people = ReadContent("texts/story.json");
  int met = 0;
  for (const JsonMember& figure : ReadContent("items/customers.json").Members())
    for (const char* const speaker : {"C1", "C2", "C3", "C4", "C5", "C6"}) {
      if (picture("Customers", figure.name) != picture("Speakers", std::string("C_") + speaker)) continue;
      ++met;
      EXPECT_EQ(customers["Customers/" + figure.name], people[std::string("Obj/Role/Name/") + speaker]);
    }
  EXPECT_GT(met, 0);
}

TEST_F(ShippedTablesTest, ItemInABubbleLastsAsLongAsItsBubbleAndLeavesSomething) {
  for (const auto& [name, item] : *MergeItemDefinition::TotalDefinitionsDict) {
    if (item->BubbleEqul <= 0 || item->MergeOutputPrefab.empty()) continue;
    const auto inside = MergeItemDefinition::Find(item->MergeOutputPrefab);
    EXPECT_EQ(inside->DieTime, item->DieTime) << inside->PrefabName;
    EXPECT_FALSE(inside->BubbleDieOutputPrefab.empty()) << inside->PrefabName;
  }
}

/// If an item's text contains a number, it must be the amount that the item gives. A text like "a gem" has
/// none.
TEST_F(ShippedTablesTest, ItemsGiveTheAmountThatTheirTextSays) {
  const Json texts = ReadContent("texts/items.json");
  int count = 0;
  for (const auto& [name, item] : *MergeItemDefinition::TotalDefinitionsDict) {
    if (item->Strength.num <= 0) continue;
    for (const JsonMember& text : texts[item->locKey_Description].Members()) {
      const std::string words = text.value.ToText(), digits = "0123456789";
      const size_t begin = words.find_first_of(digits);
      if (begin == std::string::npos) continue;
      ++count;
      EXPECT_EQ(words.substr(begin, words.find_first_not_of(digits, begin) - begin),
                std::to_string(item->Strength.num))
          << name << " in " << text.name;
    }
  }
  EXPECT_GT(count, 100);
}

TEST_F(ShippedTablesTest, LevelUpPanelHasRoomForAllRewardsOfALevel) {
  const size_t places =
      Assets::Load<SceneObject>("UIPanel_LevelUp")->Get<UIPanel_LevelUp>()->itemRoots.size();
  for (const auto& [number, level] : *MergeLevelDefinition::LevelDefinitionDict)
    EXPECT_LE(level.levelRewardList.size(), places) << "level " << number;
}

/// The orders of a level only need items from generators that the player got at earlier levels, whatever
/// their luck. That also holds for special orders.
TEST_F(ShippedTablesTest, OrdersOfALevelOnlyNeedGeneratorsThatThePlayerHas) {
  TaskOrderSystem& orders = TaskOrderSystem::Instance();
  const auto& levels = *MergeLevelDefinition::LevelDefinitionDict;
  std::vector<std::string> chains;
  const auto grant = [&chains](const std::string& name) {
    const auto item = MergeItemDefinition::Find(name);
    if (!item || item->CategoryType != MergeItemCategoryType::container) return;
    GameManager::Instance()->TryNewDiscoveryItem(name);
    for (const auto& output : MergeRewardItem::GetPotentialDefinitionsWithRange(item->PondList))
      chains.push_back(MergeItemDefinition::Find(output.name)->ChainID());
  };
  const auto check = [&chains](const std::vector<MergeRewardItem>& needs) {
    for (const MergeRewardItem& need : needs)
      EXPECT_NE(std::ranges::find(chains, MergeItemDefinition::Find(need.name)->ChainID()), chains.end())
          << "nothing gives " << need.name;
  };
  for (const auto& [cell, item] : MapDefinition::TotalDefinitionsDict->At("MergeMapConfig").itemDataDict)
    if (!item->IsInBox && !item->IsLocked) grant(item->PrefabName);
  for (const auto& [number, level] : levels) {
    SCOPED_TRACE("level " + std::to_string(number));
    GameManager::Instance()->playerData->CurrentExpLevel = number;
    orders.currentList.clear();
    orders.RefreshOrder();
    const auto count = [](const std::vector<int32_t>& ofEachDifficulty, int32_t all) {
      return std::accumulate(ofEachDifficulty.begin(), ofEachDifficulty.end(), all);
    };
    EXPECT_GE(std::ssize(orders.currentList), count(level.coin_num_difficults, level.order_coin_num));
    EXPECT_GT(count(level.coin_num_difficults, level.order_coin_num), 0);
    for (const TaskOrderRef& order : orders.currentList) {
      EXPECT_FALSE(order->needItems.empty());
      check(order->needItems);
    }
    for (const auto& row : RandomOrderDefinition::OfLevel(number)) check(row->needItems);
    if (const auto* const special = TimedOrderDefinition::OfLevel(number))
      for (const auto& row : *special) check(row->needItems);
    else
      EXPECT_LT(number, orders.frenzyOpenLv_Remote) << "no special order";
    for (const MergeRewardItem& reward : level.levelRewardList) grant(reward.name);
  }
  // The last level needs so much experience that no player passes it.
  const auto& last = levels.EntryAt(levels.Count() - 1).second;
  EXPECT_GT(last.AllExp, 1'000'000'000);
}

TEST_F(ShippedTablesTest, SpecialOrdersPayMoreThanTheirItemsAreWorth) {
  for (const auto& [number, level] : *MergeLevelDefinition::LevelDefinitionDict) {
    GameManager::Instance()->playerData->CurrentExpLevel = number;
    const auto* const rows = TimedOrderDefinition::OfLevel(number);
    if (!rows) continue;
    for (const auto& row : *rows) {
      int32_t worth = 0, coins = 0;
      for (const MergeRewardItem& need : row->needItems)
        worth += need.num * TaskOrderSystem::CoinsForOne(*MergeItemDefinition::Find(need.name));
      for (const MergeRewardItem& reward : row->rewardItems)
        if (reward.IsRewardCoins()) coins += reward.num;
      EXPECT_GT(coins, worth) << row->id << " on level " << number;
    }
  }
}

TEST_F(ShippedTablesTest, EveryLastItemOfAChainIsWantedByARepeatedOrder) {
  std::set<std::string> wanted;
  for (const auto& [id, row] : *TaskOrderFixedDefinition::TotalDefinitionDict)
    if (row->ComesAgain())
      for (const MergeRewardItem& need : row->needItems) wanted.insert(need.name);
  for (const auto& [name, item] : *MergeItemDefinition::TotalDefinitionsDict)
    if (item->taskScoreBase > 0 && item->MergeOutputPrefab.empty()) {
      EXPECT_TRUE(wanted.contains(name)) << name;
    }
}

TEST_F(ShippedTablesTest, GoalsOfADayAreAllDifferent) {
  for (const auto& [name, day] : NewDailyTaskSystem::Instance().dailyTaskConfig->dailyConfigDic)
    for (const auto& [level, goals] : day.dailyDic) {
      SCOPED_TRACE(name + " from level " + std::to_string(level));
      std::set<dailyTaskType> kinds;
      for (const auto& [id, goal] : goals.goals) {
        EXPECT_TRUE(kinds.insert(goal->objectiveType).second) << goal->desc_Key;
        EXPECT_FALSE(goal->isHide == 0 && goal->taskReward.IsRewardCoins())
            << "what is claimed counts as earned";
      }
    }
}

}  // namespace
}  // namespace tansy
