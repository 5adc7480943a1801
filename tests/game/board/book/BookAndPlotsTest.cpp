/*
 * Checks that discovery states and opened plot entries survive saving, loading and a replacement
 * from the cloud. The fixture hands small tables to its base class and builds the item and plot
 * definitions from them. The tests then change state through the systems or write raw records,
 * load again and compare the results.
 */
#include <gmock/gmock.h>

#include "game/board/book/BookSaveSystem.h"
#include "game/board/book/PlotManager.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/shell/tables/TablesTest.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {
namespace {

using Osprey::SaveData::SaveUtils;
using State = MergeItemDiscoveryState;
using States = BookSaveSystem::States;
using ::testing::ElementsAre;

class BookAndPlotsTest : public TablesTest {
 protected:
  BookAndPlotsTest()
      : TablesTest(R"(
          "MergeObjectConfig": [{"PrefabName": "A"}, {"PrefabName": "B"}, {"PrefabName": "C"}, {"PrefabName": "D"}],
          "MergeDungeonDrama": {"sheet": {
            "1": {"DungeonType": "Cave", "ID": "1", "UnlockPrefab": "Lamp"},
            "2": {"DungeonType": "Cave", "ID": "2", "UnlockPrefab": "Rope"},
            "3": {"DungeonType": "Cave", "ID": "3", "UnlockPrefab": "Lamp"},
            "4": {"DungeonType": "MergeMapConfig", "ID": "4", "UnlockPrefab": "Lamp"}}})") {
    MergeItemDefinition::LoadDefinition();
    PlotDefinition::Init();
  }
};

TEST_F(BookAndPlotsTest, ADamagedRecordOfTheBookCostsOnlyItself) {
  // A and D surround two bad records: B isn't JSON and is left out, while C has an unknown state
  // and comes back as `NONE`.
  SaveUtils::SetString("BookMap_A", R"({"prefab": "A", "state": "undiscovered"})");
  SaveUtils::SetString("BookMap_B", "{broken");
  SaveUtils::SetString("BookMap_C", R"({"prefab": "C", "state": "lost"})");
  SaveUtils::SetString("BookMap_D", R"({"prefab": "D", "state": "discovered"})");
  ExpectError("What is saved under BookMap_B can't be read");
  ExpectError("无法解析lost");
  BookSaveSystem::LoadData();
  EXPECT_EQ(BookSaveSystem::GetSaveDataToFirestore(),
            (States{{"A", State::Undiscovered}, {"C", State::NONE}, {"D", State::Discovered}}));
  EXPECT_EQ(SaveUtils::GetString("BookMap_B_unreadable"), "{broken");
}

TEST_F(BookAndPlotsTest, TheCloudsBookReplacesTheOneHere) {
  BookSaveSystem::SaveData("A", State::Discovered);
  BookSaveSystem::SaveData("B", State::Unlock);
  // An empty book from the cloud is ignored, so A keeps its state.
  BookSaveSystem::SetSaveDataFromFirestore({});
  EXPECT_EQ(BookSaveSystem::StateOf("A"), State::Discovered);
  // "Gone" has no row in the tables and is dropped. A isn't in the cloud's book, so its key is
  // deleted: the books aren't merged.
  BookSaveSystem::SetSaveDataFromFirestore(States{{"B", State::Discovered}, {"Gone", State::Unlock}});
  BookSaveSystem::LoadData();
  EXPECT_EQ(BookSaveSystem::GetFirestoreData(), (States{{"B", State::Discovered}}));
  EXPECT_FALSE(SaveUtils::HasKey("BookMap_A"));
}

TEST_F(BookAndPlotsTest, AnItemOpensItsSnippetsOfStoryOnce) {
  PlotManager& plots = PlotManager::Instance();
  plots.TryAddPlotId("MergeMapConfig", "Lamp");
  plots.TryAddPlotId("Nowhere", "Lamp");
  EXPECT_THAT(plots.plotList, ElementsAre());
  plots.TryAddPlotId("Cave", "Rope");
  plots.TryAddPlotId("Cave", "Lamp");
  plots.TryAddPlotId("Cave", "Lamp");
  // Without clearing the list, the check below would pass even if nothing had been saved.
  plots.plotList.clear();
  plots.LoadData();
  // Rope opens "2", then Lamp opens both "1" and "3"; its second use adds nothing.
  EXPECT_THAT(plots.plotList, ElementsAre("2", "1", "3"));
  EXPECT_EQ(plots.TryGetPlotDataByDungeonType("Cave").at(1).unlockPrefab, "Lamp");
  EXPECT_TRUE(plots.TryGetPlotDataByDungeonType("Nowhere").empty());
}

}  // namespace
}  // namespace tansy
