/*
 * Checks that a board with its cells, bags and bubbles comes back unchanged after the game is
 * killed, restored from the cloud or given damaged records. Changes are made on the open board,
 * written to the save at the end of a frame, and read again when the map definitions are loaded.
 * The tests therefore change something, let a frame end, kill and start the game, and compare the
 * board as text. One test moves items at random to show that none is lost or doubled. The last
 * ones cover bag limits and the order of notifications.
 */
#include <algorithm>
#include <gmock/gmock.h>

#include "base/Random.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MapDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/shell/tables/TablesTest.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {
namespace {

using Osprey::SaveData::SaveUtils;
using ::testing::ElementsAre;
using ::testing::HasSubstr;

// The board has four cells, (1, 1) to (2, 2), with a Tree on the first. It is small on purpose: a
// few items fill it, and the tests for occupied or missing cells depend on that.
class BoardSavesTest : public TablesTest {
 protected:
  BoardSavesTest()
      : TablesTest(R"(
          "MergeObjectConfig": [
            {"PrefabName": "Wood", "Can Merge": "x"}, {"PrefabName": "Stone"},
            {"PrefabName": "Tree", "Categories": "container", "LoopTime": "3", "CreateCount": "2", "LoopCD": "60"},
            {"PrefabName": "Bird", "Categories": "swallowC", "EatenProps": "Wood,2"}],
          "MergeMapConfig": {"sheet": {
            "1": {"Id": "1", "PositionX": "1", "PositionY": "1", "Prefab": "Tree"},
            "2": {"Id": "2", "PositionX": "2", "PositionY": "1"},
            "3": {"Id": "3", "PositionX": "1", "PositionY": "2"},
            "4": {"Id": "4", "PositionX": "2", "PositionY": "2"}}})") {
    Load();
  }

  // Loads the items before the map, whose cells name items, and opens the main board last. It
  // serves both the first start and each later one.
  static void Load() {
    MergeItemDefinition::LoadDefinition();
    MapDefinition::Init();
    MergeLevelManager::Instance().ChangeMergeLevelByLevelType(MergeLevelManager::MapName_Main);
  }
  /// Kills the game, as a phone does, and starts it again.
  void KillAndStart() {
    // The SDK's start is a routine that needs some time to run before the configuration and the
    // tables can be read. Loading then creates new boards, so items fetched before this call no
    // longer belong to the open board and must be looked up again.
    Kill();
    Osprey::SceneAttachment::AttachRoutine(Osprey::KestrelSdk::Instance().InitAsync());
    Run(0.1f);
    Osprey::Config::ConfigService::Initialize();
    Load();
  }

  // Asks the manager each time, because loading replaces the board.
  static MergeMapData& Board() { return *MergeLevelManager::Instance().CurrentMapData; }
  static std::shared_ptr<MergeItemData> New(const char* name) { return MergeItemData::Create(name, {1, 1}); }
  /// Returns everything that the board holds, as one string.
  static std::string Everything() {
    // Bubbles are appended separately, so that a change to them shows in the comparison too.
    std::string all = CustomJSON::Serialize(Board().ToCloud(), false);
    for (const auto& bubble : Board().bubbleDataList)
      all += CustomJSON::Serialize(MergeItemData::DataToJson(*bubble), false);
    return all;
  }
  // The part is the start of a key: "LevelData_" reads "LevelData_MergeMapConfig", the record of
  // the cells.
  static std::string Saved(const std::string& part) { return SaveUtils::GetString(part + "MergeMapConfig"); }
};

// Puts something into each place that is saved, with changed counters, marks and times, and
// expects all of it back.
TEST_F(BoardSavesTest, ChangesOfAFinishedFrameSurviveAKill) {
  const auto tree = Board().itemDataDict.At({1, 1});
  tree->SpawnOneItem_ByInfiniteContainer();
  const auto bird = New("Bird");
  Board().ChangeItemData({2, 2}, bird, true);
  // A Bird needs two "Wood". It gets one now, so that the saved record has to remember a
  // half-finished meal.
  EXPECT_TRUE(bird->SwallowMergeItem("Wood"));
  const auto boxed = New("Wood");
  boxed->IsInBox = boxed->IsLocked = true;
  boxed->OpenBoxLimit = 7;
  Board().ChangeItemData({2, 1}, boxed, true);
  const auto bubble = New("Stone");
  bubble->IsInBubble = true;
  bubble->bubbleDieTime = DateTime(2030, 5, 1, 13, 4, 5);
  Board().AddDataToBubbleList(bubble);
  EXPECT_TRUE(Board().AddToStorePackList(New("Stone")));
  // Index 0 puts the Wood in front of the Stone, where the second half of the test picks it up.
  EXPECT_TRUE(Board().AddToStorePackList(New("Wood"), 0));
  EXPECT_TRUE(Board().AddToContainerPackList(New("Tree")));
  Board().AddToToolsPackList(New("Stone"));
  // Taken before the frame ends, because only the end of the frame writes the board.
  const std::string before = Everything();
  EXPECT_EQ(Saved("LevelData_"), "") << "The board was saved before the end of the frame.";
  Frame();

  KillAndStart();
  EXPECT_EQ(Everything(), before);
  EXPECT_TRUE(Board().itemDataDict.At({2, 2})->CanSwallowItem("Wood"))
      << "The item must still accept one more \"Wood\".";

  // Move an item from the bag to a cell. After a kill, the board must contain it exactly once.
  const auto wood = Board().storePackList[0];
  EXPECT_EQ(Board().RemoveStorePackListWithCount(wood), 0);
  // A frame ends between taking and placing, so the two changes are written separately. If the
  // bag's old record stayed, the Wood would be there twice after the start.
  Frame();
  Board().ChangeItemData({1, 2}, wood, true);
  Frame();
  KillAndStart();
  // The Wood at (2, 1) is still locked in its box and isn't counted; the 1 is the item that was
  // moved.
  EXPECT_EQ(Board().CountItems("Wood"), 1);
  EXPECT_EQ(Board().RemoveStorePackListWithCount(Board().storePackList[0]), -1)
      << "The result must be -1 for the last item in the bag.";
  Frame();
  // An empty bag is saved by deleting its key, not by writing an empty list.
  EXPECT_FALSE(SaveUtils::HasKey("LevelStoreData_MergeMapConfig"));
}

TEST_F(BoardSavesTest, EachChangeOfASingleItemSurvivesAKill) {
  // Looks the Tree up at each use, since every round below ends with a new board.
  const auto tree = [] { return Board().itemDataDict.At({1, 1}); };
  // Sets all three marks, so that each of the first three changes has something to open.
  tree()->IsLocked = tree()->IsInBox = tree()->IsInBubble = true;
  Board().ChangeItemData({2, 2}, New("Bird"), true);
  Board().AddToToolsPackList(New("Stone"));
  Frame();
  // The order matters, as each change starts from the state that the last one left: the Tree must
  // be opened before it can be emptied, and must be empty before there is a cooldown to shorten or
  // end. The last two changes use the Bird and the Stone placed above.
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"its bubble is opened", [&] { tree()->SetData_OpenBubble(); }},
      {"its box is opened", [&] { tree()->SetData_OpenBox(false); }},
      {"it is unlocked", [&] { tree()->SetData_OpenPack(); }},
      {"it gives everything",
       [&] {
         while (tree()->CanSpawnItem_WithClick()) tree()->SpawnOneItem_ByInfiniteContainer();
       }},
      {"all cooldowns are shortened", [] { Board().ClearMapItemCD(10); }},
      {"its cooldown is ended", [&] { tree()->ClearCD(); }},
      {"it starts to help others", [&] { tree()->StartUpBooster(); }},
      {"its opening begins", [&] { tree()->StartOpenDelay(); }},
      {"it eats",
       [] {
         Board().itemDataDict.At({2, 2})->SwallowMergeItem("Wood");
       }},
      {"it is taken from a bag",
       [] {
         Vec3 place;
         Board().DeleteItemInMapOrBag("Stone", place, false, true);
       }},
  };
  for (const auto& [what, change] : changes) {
    const std::string before = Everything();
    change();
    const std::string after = Everything();
    // A change that did nothing would survive a kill trivially, so it must first be seen to alter
    // the board.
    EXPECT_NE(after, before) << what;
    Frame();
    KillAndStart();
    // Compares with the state after the change, so a change that wasn't marked for saving fails
    // here under its own name.
    EXPECT_EQ(Everything(), after) << what;
  }
}

TEST_F(BoardSavesTest, NoItemIsLostOrDoubledWhereverItMoves) {
  // Returns the numbers of all items, sorted. The test gives each item a number of its own, which it stores
  // in `spawnCount`.
  const auto numbers = [] {
    std::vector<int32_t> found;
    for (const auto& [cell, item] : Board().itemDataDict) {
      // An item stores its cell as well, and the two must agree after each move.
      EXPECT_EQ(item->GridPos, cell);
      found.push_back(item->spawnCount);
    }
    // The container bag isn't searched, because this test puts nothing into it.
    for (const auto* const list : {&Board().storePackList, &Board().toolsPackList, &Board().bubbleDataList})
      for (const auto& item : *list) found.push_back(item->spawnCount);
    std::ranges::sort(found);
    return found;
  };
  // Removes the Tree that the map put there, since it has no number of its own.
  Board().ChangeItemData({1, 1}, nullptr, false);
  std::vector<int32_t> all;
  for (int32_t number = 1; number <= 6; ++number) {
    const auto item = New("Wood");
    item->spawnCount = number;
    Board().AddToToolsPackList(item);
    all.push_back(number);
  }
  Frame();
  for (int step = 1; step <= 400; ++step) {
    SCOPED_TRACE(step);
    // Take an item from a random place.
    MergeMapData::ItemRef item;
    const auto takeFrom = [&](const MergeMapData::ItemList& list, auto remove) {
      // The assignment stores the item in `item` before `remove` is called. The call then works on
      // that reference and not on an element of the list that it is changing.
      if (!list.empty()) remove(item = list[static_cast<size_t>(Random::Index(list.size()))]);
    };
    // If the chosen place is empty, nothing is taken and the step ends early.
    const int32_t place = Random::Int(0, 3);
    if (place == 0) takeFrom(Board().storePackList, [](auto& one) { Board().RemoveStorePackList(one); });
    if (place == 1) takeFrom(Board().toolsPackList, [](auto& one) { Board().RemoveToolsPackList(one); });
    if (place == 2)
      takeFrom(Board().bubbleDataList, [](auto& one) { Board().RemoveDataFromBubbleList(one); });
    if (place == 3 && !Board().itemDataDict.Empty()) {
      item = Board()
                 .itemDataDict.EntryAt(static_cast<size_t>(Random::Index(Board().itemDataDict.Count())))
                 .second;
      // Passing null empties the cell.
      Board().ChangeItemData(item->GridPos, nullptr, true);
    }
    if (!item) continue;
    if (step % 80 == 0) {
      // The game is killed while the player holds the item.
      KillAndStart();
      // No frame has ended since the item was taken, so the save still has it in its old place.
      // The held one belongs to the old board and is dropped; putting it back would double it.
      ASSERT_EQ(numbers(), all);
      continue;
    }
    // Put the item into another random place.
    const Osprey::IntVector2 cell{Random::Int(1, 2), Random::Int(1, 2)};
    const int32_t target = Random::Int(0, 3);
    // If the cell is occupied, the item goes on to the bag, as it does for target 2. The tools bag
    // takes it for target 3 or when the bag is full, so each item ends up somewhere.
    if (target == 0 && !Board().itemDataDict.Has(cell))
      Board().ChangeItemData(cell, item, true);
    else if (target == 1)
      Board().AddDataToBubbleList(item);
    else if (target == 3 || !Board().AddToStorePackList(item))
      Board().AddToToolsPackList(item);
    Frame();
    ASSERT_EQ(numbers(), all);
  }
}

// Reads one record that contains all fields and writes it again. No number is 0 and no mark is
// false, so a field that is lost can't hide behind its default, and the dates all differ, so
// swapped ones would show. Comparing text also fixes the order of the fields and the format of
// dates.
TEST_F(BoardSavesTest, EachFieldOfAnItemIsSaved) {
  const std::string record =
      R"({"name":"Bird","x":2,"y":1,"lock":true,"box":true,"boxLimit":7,"bubble":true,)"
      R"("dieDate":"5/1/2030 1:00:00 PM +00:00","remainUse":1,"remainTotal":2,)"
      R"("chargeFinish":"5/2/2030 1:00:00 PM +00:00","remainUse_auto":3,"remainTotal_auto":4,)"
      R"("chargeFinish_auto":"5/3/2030 1:00:00 PM +00:00","boxOpen":true,)"
      R"("boxDelay":"5/4/2030 1:00:00 PM +00:00","spawnCount":5,"autoSpawnCount":6,"poolSpawnCount":7,)"
      R"("canSwallow":true,"swallowCount":8,"ISReduceCD":true,)"
      R"("modelSwitchStartTime":"5/5/2030 1:00:00 PM +00:00","modelSwitchChanged":true,)"
      R"("boosterDieTime":"5/6/2030 1:00:00 PM +00:00","boosterAffectEndTime":"5/7/2030 1:00:00 PM +00:00",)"
      R"("boosterAffectLastCheckTime":"5/8/2030 1:00:00 PM +00:00","curSwallowItemDic":"{\"Wood\":3}",)"
      R"("swallowedItemDic":"{\"Wood\":2}","dieEndTime":"5/9/2030 1:00:00 PM +00:00"})";
  const auto item = MergeItemData::JsonToData(CustomJSON::Deserialize(record, false));
  EXPECT_EQ(CustomJSON::Serialize(MergeItemData::DataToJson(*item), false), record);
}

// Loads one damaged text after another into the open board. What can be read must stay, and what
// can't must cost no more than its own record.
TEST_F(BoardSavesTest, BadRecordDoesntCostTheOthers) {
  const std::string wood = R"({"name":"Wood","x":1,"y":1})", stone = R"({"name":"Stone","x":2,"y":1})";
  struct Case {
    const char* what;
    std::string text;
    // How many cells must hold an item after loading.
    size_t items;
    // A part of the text that the next save must contain. An empty string is contained in any text
    // and so checks nothing.
    std::string kept;
    // The error to expect while loading, or empty if there must be none.
    std::string error;
  };
  // If nothing can be read, the one item is the Tree from the map; "[]" is a valid empty board and
  // gives 0. Two Woods on one cell both stay, as the second moves to a free one. A Wood saved at
  // (9, 9) moves to (1, 1). "Later" isn't in the tables, so it is not on the board, but its record
  // is written back with its unknown field. A Bird whose recipe names the missing "Old" gets the
  // Wood of its table row.
  const Case cases[] = {
      {"no list", R"({"Wood":1})", 1, "", "can't be read"},
      {"not whole", "[" + stone + "," + wood.substr(0, 20), 1, "Stone", "can't be read"},
      {"a wrong character", "[" + stone + R"(,{"name":"Tree","x":1.1.1,"y":1},)" + wood + "]", 2, "Stone",
       "can't be read"},
      {"an early end", "[" + wood + "]" + stone + "]", 2, "Stone", "can't be read"},
      {"a huge number", "[" + stone + R"(,{"name":"Tree","x":99999999999999999999},)" + wood + "]", 2,
       "Stone", "can't be read"},
      {"two on one cell", "[" + wood + "," + wood + "," + stone + "]", 3, "", ""},
      {"a cell that is gone", R"([{"name":"Wood","x":9,"y":9},)" + stone + "]", 2, wood, ""},
      {"a cell far outside", R"([{"name":"Wood","x":99999999999,"y":1},)" + stone + "]", 2, "Wood",
       "x:99999999999,y:1"},
      {"no cell", R"([{"name":"Wood","x":1},)" + stone + "]", 2, "Wood", "没有格子坐标！"},
      {"no number", R"([{"name":"Wood","x":"a","y":1},)" + stone + "]", 2, "Wood", "x:a,y:1"},
      {"unknown", R"([{"name":"Later","x":1,"y":1,"new":5},)" + stone + "]", 1, R"("new":5)", "error!Later"},
      {"no record", "[5,null," + stone + "]", 1, "Stone", "can't be read"},
      {"no record at all", "[5,null,{}]", 1, "", "can't be read"},
      {"a strange recipe", R"([{"name":"Bird","x":1,"y":1,"curSwallowItemDic":"{\"Wood\":[]}"}])", 1, "", ""},
      {"a recipe of a wrong number", R"([{"name":"Bird","x":1,"y":1,"curSwallowItemDic":"{\"Wood\":1e5}"}])",
       1, "Wood", ""},
      {"a dish that is gone", R"([{"name":"Bird","x":1,"y":1,"curSwallowItemDic":"{\"Old\":1}"}])", 1, "Wood",
       ""},
      {"numbers beyond all",
       R"([{"name":"Tree","x":1,"y":1,"remainUse":99999999999,"spawnCount":"many",)"
       R"("chargeFinish":"99/99/99999"}])",
       1, "", ""},
      {"no room", "[" + wood + "," + wood + "," + wood + R"(,{"name":"Tree","x":1,"y":1},)" + stone + "]", 4,
       "Tree", ""},
      {"nothing", "[]", 0, "[]", ""},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.what);
    SaveUtils::SetString("LevelData_MergeMapConfig", one.text);
    // Removes the copy from the previous case, which could otherwise satisfy the last check.
    SaveUtils::DeleteKey("LevelData_MergeMapConfig_unreadable");
    if (!one.error.empty()) ExpectError(one.error);
    Board().LoadLevelData();
    EXPECT_EQ(Board().itemDataDict.Count(), one.items);
    // Saves at once instead of at the end of a frame, to see what the loaded board would write.
    Board().Save();
    EXPECT_THAT(Saved("LevelData_"), HasSubstr(one.kept));
    // The original text is set aside when part of it can't be parsed. Errors about a single cell
    // or an unknown item don't need this, because those records are kept.
    if (one.error == "can't be read") {
      EXPECT_EQ(SaveUtils::GetString("LevelData_MergeMapConfig_unreadable"), one.text);
    }
  }
}

TEST_F(BoardSavesTest, CloudRestoresABoardOnAnotherPhone) {
  Board().ChangeItemData({2, 2}, New("Wood"), true);
  Board().AddToToolsPackList(New("Stone"));
  const std::string before = Everything();
  // The copy keeps the changes below out of what stands for the cloud's record.
  const CustomJSONObject cloud = MergeLevelManager::Instance().GetSaveDataToFirestore().Clone();

  // Makes the board differ in its cells, tools and bag. The extra Wood matters most: restoring has
  // to remove what the cloud doesn't know, not only add what is missing.
  Board().ChangeItemData({1, 1}, nullptr, true);
  Board().ResetToolsPack();
  Board().AddToStorePackList(New("Wood"));
  MergeLevelManager::Instance().SetSaveDataFromFirestore(cloud);
  EXPECT_EQ(Everything(), before);
  // The restored board also needs the end of a frame to be saved.
  Frame();
  KillAndStart();
  EXPECT_EQ(Everything(), before);

  // One map doesn't exist here, and the other has a number in place of its list; both must be
  // ignored.
  MergeLevelManager::Instance().SetSaveDataFromFirestore(
      CustomJSON::Deserialize(R"({"Elsewhere": {"mapData": []}, "MergeMapConfig": {"mapData": 5}})", false));
  EXPECT_EQ(Everything(), before) << "A damaged record from the cloud has changed a board.";

  MapDefinition::Init();
  EXPECT_EQ(&Board(), MergeLevelManager::Instance().Find(MergeLevelManager::MapName_Main).get())
      << "The open board must be replaced by the one that was read again.";
}

TEST_F(BoardSavesTest, EachBagTakesOnlyWhatFits) {
  EXPECT_TRUE(Board().AddToContainerPackList(New("Tree")));
  // The container bag has taken one Tree and refuses a second.
  EXPECT_FALSE(Board().AddToContainerPackList(New("Tree")));
  size_t slots = 0;
  while (slots < 100 && Board().AddToStorePackList(New("Stone"))) ++slots;
  // The limit of 100 ends the loop even if the bag takes everything. The exact size isn't fixed
  // here, only that there is one.
  EXPECT_GT(slots, 0u);
  EXPECT_LT(slots, 100u);
  // An item that was refused must not be left in the list.
  EXPECT_EQ(Board().storePackList.size(), slots);
}

TEST_F(BoardSavesTest, OpeningAnItemNotifiesItsViewThenTheBoard) {
  const auto wood = New("Wood");
  // The marks are set before anyone listens, so only the three openings are noted.
  wood->IsLocked = wood->IsInBox = wood->IsInBubble = true;
  Board().ChangeItemData({2, 2}, wood, false);
  EXPECT_FALSE(wood->CanMerge());
  wood->Changed.Add(
      this, [&](MergeItemChange change) { Note("view " + std::to_string(static_cast<int>(change))); });
  Board().MarksChanged.Add(this, [&] { Note("marks"); });
  wood->SetData_OpenBubble();
  wood->SetData_OpenBox(false);
  EXPECT_TRUE(wood->CanMerge())
      << "A locked item that is neither in a box nor in a bubble must be mergeable.";
  // Being mergeable isn't the same as being free: the lock still holds the item.
  EXPECT_FALSE(wood->IsFree());
  wood->SetData_OpenPack();
  EXPECT_TRUE(wood->IsFree());
  // Each opening tells the item's own listeners first and the board's second. The numbers are
  // values of `MergeItemChange`, so reordering that enum changes this list.
  EXPECT_THAT(happened, ElementsAre("view 1", "marks", "view 3", "marks", "view 2", "marks"));
  // (1, 1) touches (2, 2) only at a corner, so diagonal cells count as neighbours; the two empty
  // cells beside it add nothing.
  EXPECT_THAT(wood->CalculateAroundGridItem(), ElementsAre(Board().itemDataDict.At({1, 1})));
}

}  // namespace
}  // namespace tansy
