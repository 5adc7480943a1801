/*
 * Loads three table rows with the same IndicatorID and checks that they are merged into one
 * definition whose lists keep the order of the rows.
 */
#include <gmock/gmock.h>

#include "game/map/decorations/DressupDefinition.h"
#include "game/shell/tables/TablesTest.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;

class DressupDefinitionTest : public TablesTest {
 protected:
  DressupDefinitionTest()
      : TablesTest(R"("DressupConfig": [
          {"IndicatorID": "Gate", "Skin": "0", "Icon": "Plain", "MapPointId": "Left;Right"},
          {"IndicatorID": "Gate", "MapPointId": "Behind"},
          {"IndicatorID": "Gate", "Skin": "1", "Icon": "Bunting"}])") {
    // Init builds DressupDict from the table that the base class has been given.
    DressupDefinition::Init();
  }
};

TEST_F(DressupDefinitionTest, RowWithoutALookStillAddsItsPoints) {
  const DressupDefinition& gate = *DressupDefinition::DressupDict->Find("Gate");
  // The second row has no skin, so it must not add another 0 here.
  EXPECT_THAT(gate.skinIndexList, ElementsAre(0, 1));
  EXPECT_THAT(gate.iconList, ElementsAre("Plain", "Bunting"));
  EXPECT_THAT(gate.mapPointIdList, ElementsAre("Left", "Right", "Behind"));
}

}  // namespace
}  // namespace tansy
