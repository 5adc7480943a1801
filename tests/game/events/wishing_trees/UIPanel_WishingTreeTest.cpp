/*
 * Opens the panel of the wishing trees and picks one tree over several minutes, measuring the
 * energy gained. The table gives the first tree 60 seconds to ripen and two harvests of 2 energy
 * each.
 */
#include <gmock/gmock.h>

#include "engine/play/TextCheck.h"
#include "game/events/wishing_trees/UIPanel_WishingTree.h"
#include "game/shell/wallet/Currencies.h"
#include "support/MoreTablesTest.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;

class WishingTreePanelTest : public MoreTablesTest {};

TEST_F(WishingTreePanelTest, TreeIsPickedOnceForEachRipeFruit) {
  RestartWith(R"({"Dungeon2Function": {"Sheet1": {
    "1": {"ID": "Tree1", "ProduceType": "energy", "MatureTime": "60", "OutputTime": "2", "OutputMin": "2", "OutputMax": "2", "unlock": "Map_Area1"},
    "2": {"ID": "Tree2", "ProduceType": "energy", "MatureTime": "60", "OutputTime": "2", "unlock": "Map_Area9"}}}})");
  const Ref<UIPanel_WishingTree> panel = Show<UIPanel_WishingTree>();
  EXPECT_THAT(TextCheck::FindProblemsInAllLanguages(panel->Object()), ElementsAre());
  Item_WishTree& tree = *panel->item_WishTrees[0];
  EXPECT_FALSE(panel->item_WishTrees[1]->Object().ActiveSelf())
      << "A tree without an area on the map must be hidden.";
  std::vector<int> energy;
  for (int i = 0; i < 4; ++i) {
    const int before = Currencies::Energy();
    // Picks twice in each round, so a fruit that paid for both clicks would show as 4.
    tree.CollectBtnClick();
    tree.CollectBtnClick();
    energy.push_back(Currencies::Energy() - before);
    Run(61);
  }
  // Nothing is ripe in the first round. After 61 seconds each, the next two rounds pay 2, and then
  // both harvests are used up.
  EXPECT_THAT(energy, ElementsAre(0, 2, 2, 0));
  EXPECT_EQ(tree.itemState, WishTreeItemState::HasGetAll);
}

}  // namespace
}  // namespace tansy
