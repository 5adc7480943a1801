/*
 * Reads the tables of two wheels and checks which rows and prizes are kept when cells are missing,
 * empty or repeated.
 */
#include <gmock/gmock.h>

#include "game/events/wheels/LuckWheelDefinition.h"
#include "game/events/wheels/SpinWheelDefinition.h"
#include "support/MoreTablesTest.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;

class WheelsTest : public MoreTablesTest {};

TEST_F(WheelsTest, WheelsReadTheirTables) {
  RestartWith(R"({
    "LuckWheel": {"Sheet1": {
      "1": {"ID": "1", "Round": "1", "Reward1": "1", "Weight1": "10", "Reward3": "3", "Reward4": "4", "Weight4": "", "Continue_Cost": "20"},
      "2": {"Round": "2"}}},
    "MergeSpinWheelConfig": {"Sheet1": {
      "1": {"Save ID": "S1", "SetID": "Loot_ConA_4", "weight": "10", "Cost": "gems,30"},
      "2": {"Save ID": "S2", "SetID": "Nothing"},
      "3": {"Save ID": "S1", "weight": "7"}}}})");
  LuckWheelDefinition::Init();
  ASSERT_EQ(LuckWheelDefinition::LuckWheelList->size(), 1u);
  // Prize 3 has no weight cell and is left out, while prize 4 has an empty one and stays with the
  // weight 0. The second row has no ID and adds no wheel.
  EXPECT_THAT(LuckWheelDefinition::LuckWheelList->front().LuckWheelPools,
              ElementsAre(LuckWheelPoolWidget{1, 10}, LuckWheelPoolWidget{4, 0}));
  SpinWheelDefinition::Init();
  // Three rows share two IDs. S1 keeps the weight 10 of its first row, not the 7 of the later one,
  // and its cost is the number from "gems,30".
  EXPECT_EQ(SpinWheelDefinition::DefinitionDict->Count(), 2u);
  const auto first = SpinWheelDefinition::DefinitionDict->Get("S1");
  EXPECT_EQ(first->weight, 10);
  EXPECT_EQ(first->cost, 30);
}

}  // namespace
}  // namespace tansy
