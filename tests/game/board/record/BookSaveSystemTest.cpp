/*
 * Checks how the discovery state of each item is read from its own BookMap_ key and how cloud data
 * replaces it. Loading goes record by record, so a damaged one is reported and set aside while the
 * rest are read. A cloud book takes the place of the local one in memory and in the saves, unless
 * there is none.
 */
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/shell/tables/TablesTest.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {
namespace {

using Osprey::SaveData::SaveUtils;
using State = MergeItemDiscoveryState;
using States = BookSaveSystem::States;

class BookSaveSystemTest : public TablesTest {
 protected:
  BookSaveSystemTest()
      : TablesTest(R"(
          "MergeObjectConfig": [{"PrefabName": "A"}, {"PrefabName": "B"}, {"PrefabName": "C"}, {"PrefabName": "D"}])") {
    MergeItemDefinition::LoadDefinition();
  }
};

TEST_F(BookSaveSystemTest, DamagedBookRecordDoesntCostTheOthers) {
  SaveUtils::SetString("BookMap_A", R"({"prefab": "A", "state": "undiscovered"})");
  SaveUtils::SetString("BookMap_B", "{broken");
  // This is readable JSON with an unknown state, so C stays in the book as `NONE`, whereas B is
  // left out.
  SaveUtils::SetString("BookMap_C", R"({"prefab": "C", "state": "lost"})");
  SaveUtils::SetString("BookMap_D", R"({"prefab": "D", "state": "discovered"})");
  ExpectError("What is saved under BookMap_B can't be read");
  ExpectError("无法解析lost");
  BookSaveSystem::LoadData();
  EXPECT_EQ(BookSaveSystem::GetSaveDataToFirestore(),
            (States{{"A", State::Undiscovered}, {"C", State::NONE}, {"D", State::Discovered}}));
  EXPECT_EQ(SaveUtils::GetString("BookMap_B_unreadable"), "{broken");
}

TEST_F(BookSaveSystemTest, CloudsBookReplacesTheLocalOne) {
  BookSaveSystem::SaveData("A", State::Discovered);
  BookSaveSystem::SaveData("B", State::Unlock);
  BookSaveSystem::SetSaveDataFromFirestore({});
  EXPECT_EQ(BookSaveSystem::StateOf("A"), State::Discovered);
  // A is missing here, so its key must go, and Gone isn't in the item table, so it is dropped.
  BookSaveSystem::SetSaveDataFromFirestore(States{{"B", State::Discovered}, {"Gone", State::Unlock}});
  BookSaveSystem::LoadData();
  EXPECT_EQ(BookSaveSystem::GetFirestoreData(), (States{{"B", State::Discovered}}));
  EXPECT_FALSE(SaveUtils::HasKey("BookMap_A"));
}

}  // namespace
}  // namespace tansy
