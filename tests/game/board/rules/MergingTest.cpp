/*
 * Drops items onto cells of the small board from RulesTest and compares the whole board, written
 * as a string by Cells(), with the expected picture. Items are placed with Put() and dropped with
 * DropOn(), which goes through TryMergeItem; the last test takes items from the bag with
 * TryMergeItemFromStore instead. Cells are given as {column, row}, counted from 1, and the string
 * lists the rows from y = 1 on, separated by slashes.
 */
#include <gmock/gmock.h>

#include "game/board/rules/RulesTest.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;

class MergingTest : public RulesTest {};

TEST_F(MergingTest, DropDoesWhatBothItemsAllow) {
  enum State { Free, Locked, Boxed };
  struct Case {
    const char* dragged;
    const char* target;
    State state;
    const char* cells;
  };
  // Only the first row differs between the cases. The other two rows must stay empty, so an item
  // that lands there fails the case.
  const std::string rest = "/. . . ./. . . .";
  // A locked target accepts a merge and its result has no "L", but a boxed one refuses. W3 has no
  // MergeOutputPrefab, so nothing raises it. Splitter on W3 leaves a W2 in the target's cell and
  // another in {2, 1}. Where Splitter, Broom or Stone can't be used on a free W1, the W1 moves
  // aside to {2, 1} and the dragged item takes {3, 1}.
  for (const Case& one : {Case{"W1", "W1", Free, ". . W2 ."},
                          {"W1", "W1", Locked, ". . W2 ."},
                          {"W1", "W1", Boxed, "W1 . W1B ."},
                          {"W1", "W2", Locked, "W1 . W2L ."},
                          {"W3", "W3", Free, "W3 . W3 ."},
                          {"Joker", "W2", Free, ". . W3 ."},
                          {"Joker", "W3", Free, "Joker . W3 ."},
                          {"Splitter", "W3", Free, ". W2 W2 ."},
                          {"Splitter", "W1", Free, ". W1 Splitter ."},
                          {"Better", "W1", Locked, ". . W2 ."},
                          {"Better", "W3", Free, "Better . W3 ."},
                          {"Halves", "W2", Free, ". W1 W1 ."},
                          {"Halves", "W1", Free, "Halves . W1 ."},
                          {"Halves", "W2", Locked, "Halves . W2L ."},
                          {"Broom", "W1", Locked, ". . W1 ."},
                          {"Broom", "W1", Free, ". W1 Broom ."},
                          {"Stone", "W1", Free, ". W1 Stone ."}}) {
    SCOPED_TRACE(std::string(one.dragged) + " on " + one.target + " gives " + one.cells);
    // The cases share one board, so items of the previous case must go first.
    Board().itemDataDict.Clear();
    const ItemRef target = Put(one.target, {3, 1});
    target->IsLocked = one.state == Locked;
    target->IsInBox = one.state == Boxed;
    DropOn(Put(one.dragged, {1, 1}), {3, 1});
    EXPECT_EQ(Cells(), one.cells + rest);
  }
}

TEST_F(MergingTest, ToolInABubbleDoesNothing) {
  for (const char* const tool : {"Joker", "Splitter", "Better", "Halves"}) {
    Board().itemDataDict.Clear();
    Put("W2", {3, 1});
    const ItemRef bubble = Put(tool, {1, 1});
    bubble->IsInBubble = true;
    DropOn(bubble, {3, 1});
    // The W2 keeps its level and only moves aside to {2, 1}, as it would for an ordinary item.
    EXPECT_EQ(Cells(), ". W2 " + std::string(tool) + " ./. . . ./. . . .");
  }
}

TEST_F(MergingTest, DropMovesTheItemOnlyWithinTheBoard) {
  const ItemRef wood = Put("W1", {1, 1});
  DropOn(wood, {4, 3});
  EXPECT_EQ(Cells(), ". . . ./. . . ./. . . W1");
  // Column 5 is outside the four columns, so the wood must stay at {4, 3}. The next drop, on its
  // own cell, must neither remove it nor merge it with itself.
  DropOn(wood, {5, 3});
  DropOn(wood, {4, 3});
  EXPECT_EQ(Cells(), ". . . ./. . . ./. . . W1");
  Board().ChangeItemData({4, 3}, nullptr, true);
  DropOn(wood, {1, 1});
  EXPECT_EQ(Cells(), ". . . ./. . . ./. . . .") << "An item that was already removed is back on the board.";
}

TEST_F(MergingTest, ItemsSwapPlacesWithoutAFreeNeighbour) {
  for (const Cell side : {Cell{2, 2}, {3, 1}, {3, 3}, {4, 2}}) Put("Stone", side);
  Put("W1", {3, 2});
  DropOn(Put("W2", {1, 1}), {3, 2});
  // With all four direct neighbours taken, W1 goes to {1, 1}, which W2 has just left, and not to
  // another free cell such as {2, 1}.
  EXPECT_EQ(Cells(), "W1 . Stone ./. Stone W2 Stone/. . Stone .");
}

TEST_F(MergingTest, MergeGivesExtrasAndOpensNeighbouringBoxes) {
  Define("Egg", [](MergeItemDefinition& egg) {
    egg.CanMerge = true;
    egg.MergeOutputPrefab = "Stone";
    egg.fixedSpawnList = {{"W1", 2, ""}};
    egg.BubbleEqul = 100;
    egg.DieTime = 30;
  });
  // Only the box at {3, 1} opens. The one at {2, 2} is also a neighbour of the merge but has a
  // limit of 99, and the one at {4, 3} has limit 0 but is too far away.
  struct {
    Cell cell;
    int32_t limit;
  } const boxes[] = {{{3, 1}, 0}, {{2, 2}, 99}, {{4, 3}, 0}};
  for (const auto& [cell, limit] : boxes) {
    const ItemRef box = Put("Tree", cell);
    box->IsInBox = true;
    box->OpenBoxLimit = limit;
  }
  Put("Egg", {2, 1});
  std::vector<std::string> merged;
  Osprey::EventManager::EventManager::RegisterEvent<std::string>(
      "MergeEvent_Merge", {&*rules, [&](const std::string& name) { merged.push_back(name); }});
  DropOn(Put("Egg", {1, 1}), {2, 1});
  EXPECT_EQ(Cells(), "W1 Stone Tree ./W1 TreeB Stone ./. . . TreeB");
  EXPECT_TRUE(Board().itemDataDict.At({3, 2})->IsInBubble);
  EXPECT_EQ(rules->currentSelectItemData, Board().itemDataDict.At({2, 1}));
  EXPECT_EQ(rules->mergeNum, 1);
  // The event carries the name of the merged items, not that of the Stone they become.
  EXPECT_THAT(merged, ElementsAre("Egg"));
}

TEST_F(MergingTest, EatenItemIsRemovedAtOnce) {
  Define("Bird", [](MergeItemDefinition& bird) { bird.CategoryType = Category::swallowC; });
  const ItemRef bird = Put("Bird", {2, 1});
  bird->curSwallowItemDic.Set("W1", 2);
  DropOn(Put("W1", {1, 1}), {2, 1});
  // Checked without a Run() in between, so the removal can't wait for a later frame.
  EXPECT_EQ(Cells(), ". Bird . ./. . . ./. . . .");
  EXPECT_EQ(bird->swallowedItemDic.At("W1"), 1);
}

TEST_F(MergingTest, DropFromTheBagMergesFillsOrSwaps) {
  const auto stored = [](const char* name) {
    // {0, 0} lies outside the board, whose cells start at 1.
    const ItemRef item = MergeItemData::Create(name, {0, 0});
    Board().AddToStorePackList(item);
    return item;
  };
  const auto bag = [] {
    std::string names;
    for (const ItemRef& item : Board().storePackList) names += item->PrefabName + " ";
    return names;
  };
  const ItemRef wood = stored("W1"), stone = stored("Stone"), other = stored("W2");
  EXPECT_TRUE(rules->TryMergeItemFromStore(wood, {1, 1}));
  EXPECT_FALSE(rules->TryMergeItemFromStore(wood, {2, 1}))
      << "An item that has left the bag was merged from there again.";
  EXPECT_TRUE(rules->TryMergeItemFromStore(stone, {1, 1}));
  // The bag held "Stone W2". Stone doesn't merge with the W1 on {1, 1}, so the two change places
  // and W1 becomes the first entry.
  EXPECT_EQ(bag(), "W1 W2 ") << "The item from the board must take the slot of the item that replaced it.";
  Put("W2", {2, 1})->IsLocked = true;
  // A locked item can't be swapped into the bag, but the matching W2 in the next line still merges
  // with it into W3.
  EXPECT_FALSE(rules->TryMergeItemFromStore(wood, {2, 1}));
  EXPECT_TRUE(rules->TryMergeItemFromStore(other, {2, 1}));
  Put("W2", {4, 3})->IsInBubble = true;
  EXPECT_FALSE(rules->TryMergeItemFromStore(wood, {4, 3}))
      << "An item in a bubble was merged before the player has paid for it.";
  EXPECT_EQ(bag(), "W1 ");
  EXPECT_EQ(Cells(), "Stone W3 . ./. . . ./. . . W2");
}

}  // namespace
}  // namespace tansy
