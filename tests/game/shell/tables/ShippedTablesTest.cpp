/*
 * Checks that the game's real tables, texts, pictures and templates fit together: names used in
 * one place must exist in another, and amounts, rewards and orders must agree. The tests mostly
 * walk a whole table and put the row's name into the failure message, so that one run lists the
 * bad rows. The tables are reached through shared singletons, and tests that depend on the
 * player's level write `CurrentExpLevel` before they ask the game systems for anything. Searches
 * that could pass by finding nothing are backed by a counter that must end above a minimum.
 */
#include <algorithm>
#include <gmock/gmock.h>
#include <numeric>
#include <set>

#include "engine/assets/Assets.h"
#include "engine/assets/ContentJson.h"
#include "engine/assets/Texts.h"
#include "engine/effects/SkeletalAnim.h"
#include "engine/effects/SkeletalData.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/ui/Styles.h"
#include "game/app/tables/TableChecks.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MapDefinition.h"
#include "game/events/cards/CollectCardSystem_Quillon.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/goals/experience/UIPanel_LevelUp.h"
#include "game/map/areas/AreaConfig.h"
#include "game/orders/customers/RandomOrderDefinition.h"
#include "game/orders/customers/TaskOrderFixedDefinition.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/orders/customers/TimedOrderDefinition.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/tables/TableReader.h"
#include "game/story/talk/CloseupConfig.h"
#include "game/story/tasks/TaskConfig.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class ShippedTablesTest : public GameTest {
 protected:
  // Puts the player at exactly the level where the album starts, the lowest one at which it can be
  // expected to open. The level goes both into the player data and into `CheckOpen`, so the two
  // can't disagree. Tests that read the card dictionaries call this first.
  static CollectCardSystem& OpenAlbum() {
    CollectCardSystem& cards = CollectCardSystem::Instance();
    GameManager::Instance()->playerData->CurrentExpLevel = cards.startLevel;
    CollectCardSystem_Quillon::Instance().CheckOpen(cards.startLevel);
    return cards;
  }
};

bool IsAsset(const std::string& name) { return AssetSystem::Instance().ContainsKey(name); }
bool IsTerm(const std::string& name) { return Texts::Find(name).has_value(); }

TEST_F(ShippedTablesTest, ShippedTablesLogNoErrors) {
  // Opening the album before looking at the log means that errors logged on the way are caught
  // too.
  OpenAlbum();
  EXPECT_THAT(log, ::testing::IsEmpty());
}

/// Each column in the list `NameColumns` must exist in its table. If its name was misspelt in the list, the
/// column would never be checked.
TEST_F(ShippedTablesTest, EveryColumnWithNamesIsChecked) {
  const Json document =
      Json::Parse(*Files::Read(Engine::Options().contentFolder + "/Resources/net_config.json"));
  for (const NameColumn& names : NameColumns()) {
    const std::string table(names.table), column(names.column);
    SCOPED_TRACE(table + ", " + column);
    // Searches the text of the table. The opening quote makes the match begin at the start of a
    // name, so a column `Item` isn't found inside `"MergeItem"`.
    EXPECT_NE(document[table].Text().find("\"" + column), std::string::npos)
        << "No row of the table has this column.";
    // The log must hold nothing from the previous column, because the size and the first entry are
    // compared below.
    log.clear();
    CustomJSONObject cells = CustomJSONObject::CreateDict();
    cells.Set(column, "Nonsense");
    // A made-up table with the single row `First` and one wrong name must give exactly one
    // message. No message would mean that `CheckNames` passes over this column. The size is
    // asserted, not just expected, because `log[0]` is read next.
    CheckNames(table, {{"First", cells}});
    ASSERT_EQ(log.size(), 1u);
    EXPECT_THAT(log[0], ::testing::StartsWith("[GameConfig] " + table + ", row First, \"" + column +
                                              "\": \"Nonsense\" names no "));
  }
}

TEST_F(ShippedTablesTest, EveryAlbumPageHasARewardAndItsPacksAndJokersExist) {
  const CollectCardSystem& cards = OpenAlbum();
  // If the album isn't open, the test stops here, as the checks below would say nothing about the
  // tables.
  ASSERT_EQ(cards.collectActivityState, ActivityModuleState::Success);
  EXPECT_TRUE(IsAsset(cards.seasonBookName()));
  EXPECT_TRUE(cards.totalRewardDic.Has("final"));
  // One reward for each page and one for the whole album, `final`. With 9 pages there must be 10
  // rewards. The loop below shows that each reward belongs to a page or is `final`, so equal
  // numbers also prove that no page is without a reward.
  EXPECT_EQ(cards.totalRewardDic.Count(), cards.cardGroupDic.Count() + 1);
  for (const auto& [name, rewards] : cards.totalRewardDic) {
    EXPECT_TRUE(name == "final" || cards.cardGroupDic.Has(name))
        << name << " has a reward, but is no page of the album";
    // The amount 1 and the empty text only fill the reward's other fields. The question is about
    // the name.
    for (const auto& reward : rewards.Rewards())
      EXPECT_TRUE((MergeRewardItem{reward.Name, 1, ""}.IsKnown()) && IsAsset(reward.Name))
          << reward.Name << " doesn't exist or has no picture. It is a reward of " << name;
  }
  for (const auto& [name, pack] : cards.cardPackageDic)
    EXPECT_TRUE(CollectCardSystem_Quillon::IsCollectCardItem(name)) << name;
  // The jokers are named in this test, so they must be in the card table under exactly these
  // names, and must also be recognised as card items.
  for (const char* const joker : {"Joker_Card", "Joker_GoldenCard"})
    EXPECT_TRUE(cards.totalCardDic.Has(joker) && CollectCardSystem_Quillon::IsCollectCardItem(joker))
        << joker;
}

TEST_F(ShippedTablesTest, EveryTaskCountsForItsAreaAndHasItsPicture) {
  for (const auto& [id, task] : TaskConfig::Current().items) {
    // The count must be exactly 1, so a task that is listed twice in its area fails as well as one
    // that is missing. An unknown area fails before `finishTasks` is read.
    const auto area = AreaConfig::Current().GetItem(task->areaId);
    EXPECT_TRUE(area && std::ranges::count(area->finishTasks, id) == 1)
        << id << " is not in the column \"finish\" of its area";
    EXPECT_TRUE(Assets::Load<Sprite>("Tasks[" + id + "]")) << id << " is not in atlases/Tasks.json";
  }
}

/// Calls `call` for each component with this name, at any depth of the template, and passes the component's
/// values.
void EachComponent(const Json& json, const std::string& name, const std::function<void(const Json&)>& call) {
  // A list passes the search on to its elements and then ends at the next check, because a list is
  // no object.
  if (json.IsList())
    for (const Json& one : json.Elements()) EachComponent(one, name, call);
  if (!json.IsObject()) return;
  // The search goes down through members with other names. Once the name matches, the value goes
  // to `call` and isn't searched further, so a component of the same name inside it isn't visited.
  // If the value is a list, `call` runs once for each element.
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
    EXPECT_TRUE(line->nextId.empty() || isLine(line->nextId)) << line->nextId << " isn't the id of a line";
    // Compares two truth values: they differ exactly when one of the two speaker places is filled
    // and the other is empty. Both filled or both empty fails.
    EXPECT_NE(line->objectId[0].empty(), line->objectId[1].empty())
        << "A line must have exactly one speaker.";
    for (const std::string& speaker : line->objectId) {
      if (speaker.empty()) continue;
      EXPECT_TRUE(IsTerm("Obj/Role/Name/" + speaker)) << speaker << " has no name";
      const Ref<SceneObject> head = Assets::Load<SceneObject>("C_" + speaker);
      // Without a head, `face` stays an empty reference, so the check below fails with its message
      // and doesn't read a missing object.
      const Ref<SkeletalGraphic> face = head ? head->Get<SkeletalGraphic>() : Ref<SkeletalGraphic>();
      EXPECT_TRUE(face && looks->skins.Has(face->Skin()))
          << speaker << " has no head, or the head has no skin for this character";
      EXPECT_TRUE(Styles::Has("img_frame_dialogueBg_" + speaker))
          << speaker << " has no style for the frame of the dialogue";
    }
  }
  // Counts the components found in the templates. Without it, a renamed component or a wrong
  // folder would let this part pass with nothing checked.
  int count = 0;
  for (const std::string& file : Files::List(Folders::Data() + "/templates", "*.json"))
    EachComponent(ReadContent("templates/" + file), "DialogueEvent", [&](const Json& event) {
      ++count;
      // The component is written either as an object with a `dialogueID` or as the bare id, and
      // both forms are read.
      const std::string id = event.IsObject() ? event["dialogueID"].ToText() : event.ToText();
      // A template that is only the base for others may have no dialogue.
      EXPECT_TRUE(id.empty() || isLine(id)) << file << " plays a dialogue that doesn't exist: " << id;
    });
  EXPECT_GT(count, 0);
}

TEST_F(ShippedTablesTest, CustomersWithTheFaceOfAStoryPersonHaveTheSameName) {
  // Follows a figure to its picture: the template names a skin, and the skin's `Body` entry in the
  // data file names the picture. `data` chooses the file, `Customers` or `Speakers`.
  const auto picture = [](const char* data, const std::string& figure) {
    const std::string skin = Assets::Load<SceneObject>(figure)->Get<SkeletalGraphic>()->Skin();
    return ReadContent(std::string("data/") + data + ".json")["skins"][skin]["Body"].ToText();
  };
  const Json customers = ReadContent("texts/customers.json"), people = ReadContent("texts/story.json");
  int met = 0;
  for (const JsonMember& figure : ReadContent("items/customers.json").Members())
    for (const char* const speaker : {"C1", "C2", "C3", "C4", "C5", "C6"}) {
      // Two figures have the same face if their skins lead to the same picture, whatever the skins
      // are called. Pairs with different pictures may have different names.
      if (picture("Customers", figure.name) != picture("Speakers", std::string("C_") + speaker)) continue;
      ++met;
      EXPECT_EQ(customers["Customers/" + figure.name], people[std::string("Obj/Role/Name/") + speaker]);
    }
  // At least one shared face must turn up, or the comparison of names never ran.
  EXPECT_GT(met, 0);
}

TEST_F(ShippedTablesTest, ItemInABubbleLastsAsLongAsItsBubbleAndLeavesSomething) {
  for (const auto& [name, item] : *MergeItemDefinition::TotalDefinitionsDict) {
    // Skips items that are no bubble and bubbles that turn into nothing. For the others,
    // `MergeOutputPrefab` is the item inside.
    if (item->BubbleEqul <= 0 || item->MergeOutputPrefab.empty()) continue;
    const auto inside = MergeItemDefinition::Find(item->MergeOutputPrefab);
    // If the bubble has a `DieTime` of 60, the item inside must have 60 too. Changing one row
    // means changing the other.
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
      // Finds the first run of digits in the text: "Gives 25 gems" yields "25". Later numbers are
      // ignored, and a thousands separator would end the run. If the digits reach the end of the
      // text, the second search finds nothing and `substr` takes the rest.
      const size_t begin = words.find_first_of(digits);
      if (begin == std::string::npos) continue;
      ++count;
      EXPECT_EQ(words.substr(begin, words.find_first_not_of(digits, begin) - begin),
                std::to_string(item->Strength.num))
          << name << " gives another amount than its text says in " << text.name;
    }
  }
  // Shows that many texts really were compared. If the descriptions weren't found, no number would
  // be met and the loop would pass silently.
  EXPECT_GT(count, 100);
}

TEST_F(ShippedTablesTest, LevelUpPanelHasRoomForAllRewardsOfALevel) {
  // The places come from the panel's template, so either the template or the level table can cause
  // a failure here.
  const size_t places =
      Assets::Load<SceneObject>("UIPanel_LevelUp")->Get<UIPanel_LevelUp>()->itemRoots.size();
  for (const auto& [number, level] : *MergeLevelDefinition::LevelDefinitionDict)
    EXPECT_LE(level.levelRewardList.size(), places)
        << "The panel has too few places for the rewards of level " << number;
}

/// The orders of a level, including special orders, only need items from generators that every player has got
/// at earlier levels, whichever random rewards they received.
TEST_F(ShippedTablesTest, OrdersOfALevelOnlyNeedGeneratorsThatThePlayerHas) {
  TaskOrderSystem& orders = TaskOrderSystem::Instance();
  const auto& levels = *MergeLevelDefinition::LevelDefinitionDict;
  // The chains of the items that the player's generators can give so far. It only grows, and
  // duplicates do no harm because it is only searched.
  std::vector<std::string> chains;
  // Records an item that the player receives. Items that aren't containers add nothing. A
  // container is reported as discovered, and the chain of each possible output is added, however
  // unlikely that output is.
  const auto grant = [&chains](const std::string& name) {
    const auto item = MergeItemDefinition::Find(name);
    if (!item || item->CategoryType != MergeItemCategoryType::container) return;
    GameManager::Instance()->TryNewDiscoveryItem(name);
    for (const auto& output : MergeRewardItem::GetPotentialDefinitionsWithRange(item->PondList))
      chains.push_back(MergeItemDefinition::Find(output.name)->ChainID());
  };
  // Compares chains, not single items: if a generator gives the first item of a chain, the higher
  // ones count as reachable by merging.
  const auto check = [&chains](const std::vector<MergeRewardItem>& needs) {
    for (const MergeRewardItem& need : needs)
      EXPECT_NE(std::ranges::find(chains, MergeItemDefinition::Find(need.name)->ChainID()), chains.end())
          << "No generator that the player has gives " << need.name;
  };
  // The player starts with the items on the board that are neither in a box nor locked. Generators
  // still hidden there don't count.
  for (const auto& [cell, item] : MapDefinition::TotalDefinitionsDict->At("MergeMapConfig").itemDataDict)
    if (!item->IsInBox && !item->IsLocked) grant(item->PrefabName);
  // The levels must come in ascending order, because `chains` carries over from one to the next. A
  // level's rewards are granted at the end of its round, so a generator earned by finishing level
  // 5 counts from level 6 on.
  for (const auto& [number, level] : levels) {
    SCOPED_TRACE("level " + std::to_string(number));
    GameManager::Instance()->playerData->CurrentExpLevel = number;
    // Empties the list so that orders of the previous level don't count for this one.
    orders.currentList.clear();
    orders.RefreshOrder();
    // Adds the numbers for the single difficulties to the general number: {2, 1} and 3 give 6.
    const auto count = [](const std::vector<int32_t>& ofEachDifficulty, int32_t all) {
      return std::accumulate(ofEachDifficulty.begin(), ofEachDifficulty.end(), all);
    };
    EXPECT_GE(std::ssize(orders.currentList), count(level.coin_num_difficults, level.order_coin_num));
    EXPECT_GT(count(level.coin_num_difficults, level.order_coin_num), 0);
    for (const TaskOrderRef& order : orders.currentList) {
      EXPECT_FALSE(order->needItems.empty());
      check(order->needItems);
    }
    // Checks all rows of the level, whether or not the refresh above put them into the list.
    if (const auto* const own = RandomOrderDefinition::orderListByLevelDic->Find(number))
      for (const auto& row : *own) check(row->needItems);
    // A level without special orders is accepted only below the level at which rushes start.
    if (const auto* const special = TimedOrderDefinition::TimedOrderListByLevelDic->Find(number))
      for (const auto& row : *special) check(row->needItems);
    else
      EXPECT_LT(number, orders.frenzyOpenLv_Remote)
          << "The level has no special orders, although rushes can start at this level.";
    for (const MergeRewardItem& reward : level.levelRewardList) grant(reward.name);
  }
  // The last level needs so much experience that no player passes it.
  const auto& last = levels.EntryAt(levels.Count() - 1).second;
  EXPECT_GT(last.AllExp, 1'000'000'000);
}

TEST_F(ShippedTablesTest, SpecialOrdersPayMoreThanTheirItemsAreWorth) {
  for (const auto& [number, level] : *MergeLevelDefinition::LevelDefinitionDict) {
    // `CoinsForOne` is given just the item, so the player's level is set before the worth is added
    // up.
    GameManager::Instance()->playerData->CurrentExpLevel = number;
    const auto* const rows = TimedOrderDefinition::TimedOrderListByLevelDic->Find(number);
    if (!rows) continue;
    for (const auto& row : *rows) {
      // Two items worth 30 coins each and one worth 15 make 75, so the order must pay at least 76.
      // Rewards other than coins aren't counted.
      int32_t worth = 0, coins = 0;
      for (const MergeRewardItem& need : row->needItems)
        worth += need.num * TaskOrderSystem::CoinsForOne(*MergeItemDefinition::Find(need.name));
      for (const MergeRewardItem& reward : row->rewardItems)
        if (reward.IsRewardCoins()) coins += reward.num;
      EXPECT_GT(coins, worth) << row->id << " pays less than its items are worth on level " << number;
    }
  }
}

TEST_F(ShippedTablesTest, EveryLastItemOfAChainIsWantedByARepeatedOrder) {
  // Names wanted by fixed orders that come again. Orders that don't repeat are left out, so an
  // item wanted only by those still fails.
  std::set<std::string> wanted;
  for (const auto& [id, row] : *TaskOrderFixedDefinition::TotalDefinitionDict)
    if (TaskOrderFixedDefinition::ComesAgain(id))
      for (const MergeRewardItem& need : row->needItems) wanted.insert(need.name);
  // The end of a chain is an item that merges into nothing. Those with a `taskScoreBase` of 0 or
  // less are exempt.
  for (const auto& [name, item] : *MergeItemDefinition::TotalDefinitionsDict)
    if (item->taskScoreBase > 0 && item->MergeOutputPrefab.empty()) {
      EXPECT_TRUE(wanted.contains(name)) << name;
    }
}

TEST_F(ShippedTablesTest, GoalsOfADayAreAllDifferent) {
  for (const auto& [name, day] : NewDailyTaskSystem::Instance().dailyTaskConfig->dailyConfigDic)
    for (const auto& [level, goals] : day.dailyDic) {
      SCOPED_TRACE(name + " from level " + std::to_string(level));
      // Starts empty for each group of goals, so the same type may return on another day or from
      // another level. `insert` reports false for a type that is already there.
      std::set<dailyTaskType> kinds;
      for (const auto& [id, goal] : goals.goals) {
        EXPECT_TRUE(kinds.insert(goal->objectiveType).second)
            << "The day has two goals of one type. The second one is " << goal->desc_Key;
        EXPECT_FALSE(goal->isHide == 0 && goal->taskReward.IsRewardCoins())
            << "A goal must not reward coins, because claimed coins count towards the goal of earning coins.";
      }
    }
}

}  // namespace
}  // namespace tansy
