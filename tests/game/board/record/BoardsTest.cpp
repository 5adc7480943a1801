/*
 * Builds a small main board from two tables and checks what survives a save, a restart and a
 * request to remove items. The item table is loaded before the layout, and the tests then change
 * the live items that `Board()` reaches. `Reload()` reads the boards from the saves again, so a
 * change that wasn't saved is gone afterwards. Errors that a test provokes are announced with
 * `ExpectError` before the call that reports them.
 */
#include <gmock/gmock.h>

#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MapDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/shell/tables/TablesTest.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {
namespace {

using Osprey::SaveData::SaveUtils;
using ::testing::HasSubstr;
using ::testing::SizeIs;

// Row 4 has no PositionY and row 5 no Id, so both are left out. Row 6 names cell (1, 1) again, and
// the Tree of row 1 stays there. This leaves the Tree, a locked Wood_1 at (2, 1) and a free Wood_1
// at (3, 1).
class BoardsTest : public TablesTest {
 protected:
  BoardsTest()
      : TablesTest(R"(
          "MergeObjectConfig": [
            {"PrefabName": "Wood_1"}, {"PrefabName": "Tree", "Categories": "container", "LoopTime": "3"}],
          "MergeMapConfig": {"sheet": {
            "1": {"Id": "1", "PositionX": "1", "PositionY": "1", "Prefab": "Tree"},
            "2": {"Id": "2", "PositionX": "2", "PositionY": "1", "Prefab": "Wood_1", "Lock": "x"},
            "3": {"Id": "3", "PositionX": "3", "PositionY": "1", "Prefab": "Wood_1"},
            "4": {"Id": "4", "PositionX": "4"},
            "5": {"PositionX": "5", "PositionY": "1"},
            "6": {"Id": "6", "PositionX": "1", "PositionY": "1", "Prefab": "Wood_1"}}})") {
    MergeItemDefinition::LoadDefinition();
    MapDefinition::Init();
  }

  static MergeMapData& Board() {
    return *MergeLevelManager::Instance().Find(MergeLevelManager::MapName_Main);
  }
  /// Reads the boards again, as the next start of the game does.
  static void Reload() { MergeLevelManager::Instance().InitManager(); }
};

TEST_F(BoardsTest, ClosedBoardIsRestoredAsItWasLeft) {
  EXPECT_EQ(Board().gridDataDict.Count(), 3u)
      << "Cells without an id or without both coordinates must be left out.";
  const auto tree = Board().itemDataDict.At({1, 1});
  EXPECT_EQ(tree->totalChargedCount, 3) << "A new generator must be fully charged.";
  tree->totalChargedCount = 0;
  tree->ChargeFinishDate = DateTime(2030, 5, 1, 13, 4, 5);
  Board().toolsPackList.push_back(MergeItemData::Create("Wood_1", {0, 0}));
  // `CloseMapData` takes no board, so the main board is made the current one first. The test calls
  // no save function itself.
  MergeLevelManager::Instance().ChangeMergeLevelByLevelType(MergeLevelManager::MapName_Main);
  MergeLevelManager::Instance().CloseMapData();

  Reload();
  // The item is looked up again, because `tree` still points to the object changed above and would
  // prove nothing about the save.
  const auto later = Board().itemDataDict.At({1, 1});
  EXPECT_TRUE(later->IsInCD());
  EXPECT_EQ(later->ChargeFinishDate, DateTime(2030, 5, 1, 13, 4, 5));
  EXPECT_TRUE(Board().itemDataDict.At({2, 1})->IsLocked);
  EXPECT_THAT(Board().toolsPackList, SizeIs(1));
}

TEST_F(BoardsTest, NewBoardStartsFromItsLayout) {
  Board().itemDataDict.At({1, 1})->totalChargedCount = 0;
  Board().itemDataDict.At({2, 1})->IsLocked = false;
  Board().itemDataDict.At({3, 1})->SetData_GridPos({1, 1});

  // Nothing has been saved here, so the reload must go back to the layout. This also shows that
  // changes to live items don't reach the layout itself.
  Reload();
  EXPECT_EQ(Board().itemDataDict.At({1, 1})->totalChargedCount, 3);
  EXPECT_TRUE(Board().itemDataDict.At({2, 1})->IsLocked);
  EXPECT_EQ(Board().itemDataDict.At({3, 1})->GridPos, (Osprey::IntVector2{3, 1}));
}

TEST_F(BoardsTest, RequiredItemsAreTakenFromCellsThenFromBags) {
  Board().storePackList.push_back(MergeItemData::Create("Wood_1", {0, 0}));
  ExpectError("MergeLevelManager_RemoveDateFromMapOrBag_Error,prefabName:Wood_1");
  // The first call takes the Wood_1 from the bag and the second the one at (3, 1). The third finds
  // just the locked one at (2, 1), which stays with the Tree, hence the final count of 2.
  const auto take = [](bool onlyBags) {
    return MergeLevelManager::Instance().RemoveDateFromMap("MergeMapConfig", {{"Wood_1", 1, ""}}, true,
                                                           onlyBags);
  };
  EXPECT_THAT(take(true), SizeIs(1));
  EXPECT_THAT(Board().storePackList, SizeIs(0));
  const auto controller = Scene::Create("Rules")->Add<MergeController>();
  controller->SetMergeSystem(nullptr);
  controller->currentSelectItemData = Board().itemDataDict.At({3, 1});
  EXPECT_THAT(take(false), SizeIs(1));
  EXPECT_EQ(controller->currentSelectItemData, nullptr)
      << "The item is gone, but still selected, so the player could sell it.";
  EXPECT_THAT(take(false), SizeIs(0)) << "The last item is locked and must not be taken.";
  EXPECT_EQ(Board().itemDataDict.Count(), 2u);
}

TEST_F(BoardsTest, UnknownAndUnreadableItemsAreKept) {
  SaveUtils::SetString("LevelStoreData_MergeMapConfig", R"([{"name": "FromLater", "x": 1, "y": 1}])");
  SaveUtils::SetString("LevelData_MergeMapConfig", "{broken");
  ExpectError("What is saved under LevelData_MergeMapConfig can't be read");
  ExpectError("error!FromLater");
  Reload();
  EXPECT_EQ(Board().itemDataDict.Count(), 3u)
      << "If the saved board can't be read, the board must begin again with the items of the table.";
  Board().SaveLevelStorePackData();
  EXPECT_THAT(SaveUtils::GetString("LevelStoreData_MergeMapConfig"), HasSubstr("FromLater"));
  EXPECT_EQ(SaveUtils::GetString("LevelData_MergeMapConfig_unreadable"), "{broken");

  MergeItemDefinition::TotalDefinitionsDict->Clear();
  // The key is removed first, so that `HasKey` can be true afterwards only if `SaveLevelData`
  // wrote it.
  SaveUtils::DeleteKey("LevelData_MergeMapConfig");
  Board().SaveLevelData();
  EXPECT_FALSE(SaveUtils::HasKey("LevelData_MergeMapConfig"))
      << "The board was saved while the table of items is missing, so all its items would be lost.";
}

}  // namespace
}  // namespace tansy
