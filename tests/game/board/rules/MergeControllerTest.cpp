/*
 * Checks the moves on the board through the controller: finding a free cell, merging, selling,
 * bubbles, the bag and the time that passed while the game was closed. The shorter tests set up a
 * few cells and compare the outcome exactly, with `Cells()` writing the board row by row, parted
 * by slashes. The tests with views also require that items and views match one to one. Two long
 * random tests mix the moves and check such a rule after every step.
 */
#include <gmock/gmock.h>

#include "base/Random.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/rules/RulesTest.h"
#include "game/board/view/BubbleItem.h"
#include "game/board/view/MergeGrid.h"
#include "game/board/view/MergeItem.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {
namespace {

using Osprey::Timer::TimerSystem;
using ::testing::ElementsAre;

class MergeControllerTest : public RulesTest {
 protected:
  static void Fill() {
    for (const auto& [cell, grid] : Board().gridDataDict)
      if (!Board().itemDataDict.Has(cell)) Put("Stone", cell);
  }
  static ItemRef EndedBubble(const std::string& leaves) {
    Define("In" + leaves, [&](MergeItemDefinition& inside) { inside.BubbleDieOutputPrefab = leaves; });
    // The bubble lies in no cell, hence (0, 0), and it ended 5 s ago, so the next `ApplyTimeAway`
    // must settle it.
    const ItemRef bubble = MergeItemData::Create("In" + leaves, {0, 0});
    bubble->IsInBubble = true;
    bubble->bubbleDieTime = TimerSystem::UtcNow().AddSeconds(-5);
    Board().AddDataToBubbleList(bubble);
    return bubble;
  }
};

TEST_F(MergeControllerTest, SearchForAFreeCellReachesFurtherLeftAndUp) {
  Fill();
  // The odd start value shows that a failed search resets the cell.
  Cell cell{9, 9};
  EXPECT_FALSE(rules->TryGetNearEmptyGrid({2, 2}, cell));
  EXPECT_EQ(cell, Cell());
  Board().ChangeItemData({4, 3}, nullptr, true);
  EXPECT_TRUE(rules->TryGetNearEmptyGrid({1, 1}, cell));
  EXPECT_EQ(cell, (Cell{4, 3}));
  // Seen from (3, 3), the free cell (1, 3) is two columns to the left and (4, 3) one to the right.
  // The wide search takes the first, the search around the cell the second.
  Board().ChangeItemData({1, 3}, nullptr, true);
  EXPECT_TRUE(rules->TryGetNearEmptyGrid({3, 3}, cell));
  EXPECT_EQ(cell, (Cell{1, 3}))
      << "The search must prefer the free cell further to the left, although another one is nearer.";
  EXPECT_TRUE(rules->TryGetEmptyGridAround({3, 3}, cell, true));
  EXPECT_EQ(cell, (Cell{4, 3}));
}

TEST_F(MergeControllerTest, TimePassedWhileClosedIsSettledOnce) {
  Define("Buff", [](MergeItemDefinition& buff) { buff.CategoryType = Category::nocdbuff; });
  const ItemRef tree = Put("Tree", {1, 1}), buff = Put("Buff", {2, 1});
  Put("Stone", {3, 1})->dieEndTime = TimerSystem::ServerUtcNow().AddSeconds(-1);
  buff->dieEndTime = TimerSystem::ServerUtcNow().AddSeconds(20);
  tree->totalChargedCount = 0;
  EndedBubble("W1");
  rules->ApplyTimeAway();
  // The stone has expired and left (3, 1), and the ended bubble has put its W1 into (1, 2). The
  // tree is empty, but the buff with 20 s left frees it from waiting.
  EXPECT_EQ(Cells(), "Tree Buff . ./W1 . . ./. . . .");
  EXPECT_TRUE(rules->IsInNoCDTime);
  EXPECT_FALSE(tree->IsInCD());

  Fill();
  const int coins = Currencies::Coins();
  EndedBubble("W1");
  EndedBubble("coins");
  // With no free cell, the W1 must go to the reward box and the coin to the wallet. The second
  // call must find no bubbles left, or both would be paid twice.
  rules->ApplyTimeAway();
  rules->ApplyTimeAway();
  EXPECT_THAT(Board().bubbleDataList, ElementsAre());
  EXPECT_THAT(RewardBoxManager::Instance().rewardItemDic[Board().LevelName], ElementsAre("W1"));
  Run(21);
  EXPECT_EQ(Currencies::Coins(), coins + 1);
  EXPECT_FALSE(rules->IsInNoCDTime);
}

/// The board of `RulesTest`, but with a view for each item. The items have the names of real ones, so that
/// their pictures are found.
class BoardWithViewsTest : public RulesTest {
 protected:
  BoardWithViewsTest() {
    // Two plants of level 1 make level 2 and two of level 2 make level 3, which has no output and
    // ends the chain.
    for (int level = 1; level <= 3; ++level)
      Define("A_a" + std::to_string(level), [level](MergeItemDefinition& plant) {
        plant.CanMerge = true;
        plant.Hierarchy = level % 2;
        if (level < 3) plant.MergeOutputPrefab = "A_a" + std::to_string(level + 1);
      });
    Define("ConA_1", [](MergeItemDefinition& pot) {
      pot.CategoryType = Category::container;
      pot.PondId = "A_a1";
    });
    AddScreen();
  }

  /// Checks that every item has its view, and that there are no other views.
  void ExpectViewsOfAllItems() const {
    for (const auto& [cell, item] : Board().itemDataDict)
      ASSERT_TRUE(item->ItemGO && item->ItemGO->ItemData == item) << item->PrefabName << cell.ToString();
    // A view may hang under the drag panel instead of the map, so both are counted. A leftover
    // view without an item makes the sum too large.
    ASSERT_EQ(rules->mapRoot->ChildCount() + rules->dragPanelTran->ChildCount(),
              Board().itemDataDict.Count());
  }
};

TEST_F(BoardWithViewsTest, ViewsFollowTheItemsAndEndWithTheBoard) {
  const ItemRef one = Put("A_a1", {1, 1}), other = Put("A_a1", {2, 1});
  rules->InitMapInfo();
  ASSERT_TRUE(one->ItemGO && other->ItemGO);
  EXPECT_EQ(rules->gridRoot->ChildCount(), 63u);

  rules->TryMergeItem(one->ItemGO, {4, 3});
  EXPECT_FALSE(one->ItemGO->Interactable()) << "The item can be touched while it flies.";
  Run(1);
  EXPECT_EQ(one->ItemGO->GetNode().Parent(), rules->mapRoot);
  rules->TryMergeItem(one->ItemGO, {2, 1});
  Run(1);
  EXPECT_EQ(Cells(), ". A_a2 . ./. . . ./. . . .");
  ExpectViewsOfAllItems();

  rules->CleanMap();
  EXPECT_EQ(rules->mapRoot->ChildCount(), 0u);
  EXPECT_FALSE(*MergeController::CurrentController);
}

TEST_F(BoardWithViewsTest, SelectionIsFramedAndMergeTipsAppearAfterFiveSeconds) {
  const ItemRef one = Put("A_a1", {1, 1}), other = Put("A_a1", {4, 1}), locked = Put("A_a1", {4, 3});
  locked->IsLocked = true;
  const Ref<SceneObject> frame = Scene::Create("Frame", *rules->mapRoot->Parent());
  rules->selectBox = frame->Add<CanvasGroup>();
  rules->InitMapInfo();
  rules->ShowWithTween_BoxSelected(Vec3(30, 40, 0), nullptr, true, 0);
  Run(2);
  EXPECT_TRUE(frame->ActiveInScene());
  EXPECT_LT(glm::length(frame->GetNode().Position() - Vec3(30, 40, 0)), 0.01f);
  EXPECT_EQ(rules->selectBox->Alpha(), 1);
  rules->HideWithTween_BoxSelected();
  Run(0.5f);
  EXPECT_FALSE(frame->ActiveInScene());

  const auto leans = [](const ItemRef& item) { return item->ItemGO->spriteRootTran->LocalScale().x > 1; };
  rules->ResetTipCountDown();
  Run(4.9f);
  EXPECT_FALSE(leans(one));
  // Now 5.3 s have passed since the reset. The item at (1, 1) and the locked one at (4, 3) must
  // move, although the free one at (4, 1) is nearer.
  Run(0.4f);
  EXPECT_TRUE(leans(one) && leans(locked)) << "The hint must prefer a merge that frees a locked item.";
  EXPECT_FALSE(leans(other));
  rules->TryKillMergeTween(one);
  EXPECT_FALSE(leans(one) || leans(locked));
}

TEST_F(BoardWithViewsTest, ReleasedBubbleGivesItsItem) {
  rules->bubbleRoot = rules->mapRoot;
  rules->CreateBubbleItem("ConA_1", 60, rules->mapRoot->Position());
  Scene::FindFirst<BubbleItem>()->UnlockBubble();
  Run(2);
  EXPECT_TRUE(Board().bubbleDataList.empty());
  ASSERT_EQ(Board().itemDataDict.Count(), 1u);
  const ItemRef released = Board().itemDataDict.EntryAt(0).second;
  EXPECT_EQ(released->PrefabName, "ConA_1");
  EXPECT_EQ(rules->currentSelectItemData, released);
}

TEST_F(BoardWithViewsTest, EveryItemHasAViewDuringRandomPlay) {
  Put("ConA_1", {2, 2});
  rules->InitMapInfo();
  rules->IsInNoCDTime = true;
  const auto anywhere = [] { return Cell{Random::Int(1, Columns), Random::Int(1, Rows)}; };
  // A failed `ASSERT` in `ExpectViewsOfAllItems` returns from that method only, so the loop itself
  // looks at `HasFailure()`.
  for (int step = 0; step < 8000 && !HasFailure(); ++step) {
    SCOPED_TRACE("step " + std::to_string(step) + ": " + Cells());
    const ItemRef* const found = Board().itemDataDict.Find(anywhere());
    const ItemRef item = found ? *found : nullptr;
    // An act whose condition fails falls through to the later branches: act 1 with an empty bag
    // becomes a tap on the item found. Acts 10 to 19 are drags.
    const int act = Random::Int(0, 19);
    if (act == 0) {
      rules->CleanMap();
      rules->SetMergeSystem({});
      rules->InitMapInfo();
      rules->IsInNoCDTime = true;
    } else if (act == 1 && !Board().storePackList.empty()) {
      Cell free;
      if (rules->TryGetNearEmptyGrid(anywhere(), free))
        rules->StorePackUIReturnMap(free, Board().storePackList.front());
    } else if (act == 2 && !Board().storePackList.empty()) {
      rules->TryMergeItemFromStore(Board().storePackList.front(), anywhere());
    } else if (act == 3 && item && item->PrefabName == "A_a3") {
      rules->SetCurrentSelectData(item);
      rules->SellSelectedItem();
    } else if (act == 4 && item && Board().AddToStorePackList(item)) {
      // Adding to the bag leaves the cell and the view as they are, so both are cleared here. If
      // the bag refuses the item, the condition is false and the item is tapped instead.
      Board().ChangeItemData(item->GridPos, nullptr, true);
      AssetSystem::Instance().UnspawnMergeItem(item->ItemGO, false);
    } else if (act < 10 && item) {
      Tap(item);
    } else if (item) {
      rules->TryMergeItem(item->ItemGO, anywhere());
    }
    ExpectViewsOfAllItems();
    // About a quarter of the steps let up to 0.6 s pass, so moves can begin while earlier views
    // are still flying.
    if (Random::Int(0, 3) == 0) Run(Random::Real(0, 0.6f));
  }
  EXPECT_GT(rules->mergeNum, 20);
}

/// Drags and taps at random. Wood has a weight: 1 for W1, 2 for W2 and 4 for W3. Merging and splitting wood
/// keeps the total weight. Only taps on the tree add to it.
TEST_F(MergeControllerTest, NoItemIsLostOrDoubledDuringRandomPlay) {
  // The seed is drawn, shown on failure and then set, so a failed run can be repeated by setting
  // the same number.
  const uint64_t seed = Random::Bits();
  SCOPED_TRACE("seed " + std::to_string(seed));
  Random::Seed(seed);
  const auto weight = [] {
    int total = 0;
    const auto add = [&](const ItemRef& item) {
      if (item->PrefabName[0] == 'W') total += 1 << (item->PrefabName[1] - '1');
    };
    for (const auto& [cell, item] : Board().itemDataDict) {
      EXPECT_EQ(item->GridPos, cell);
      add(item);
    }
    for (const ItemRef& item : Board().storePackList) add(item);
    return total;
  };
  Put("Tree", {2, 2});
  Put("Stone", {3, 1});
  rules->IsInNoCDTime = true;
  const auto anywhere = [] { return Cell{Random::Int(1, Columns), Random::Int(1, Rows)}; };
  int given = 0;
  for (int step = 0; step < 20000 && !HasFailure(); ++step) {
    // Energy is filled up before each step, so that taps don't fail for lack of it.
    Currencies::SetCurrencyAmount(CurrencyID::Energy, 10);
    const ItemRef* const found = Board().itemDataDict.Find(anywhere());
    const ItemRef item = found ? *found : nullptr;
    const int act = Random::Int(0, 9);
    // Every 50th step adds a tool while fewer than 8 items are there: a Splitter at 0, 100 and
    // 200, Halves at 50 and 150, and so on.
    if (step % 50 == 0 && Board().itemDataDict.Count() < 8) {
      Cell free;
      if (rules->TryGetNearEmptyGrid(anywhere(), free)) Put(step % 100 == 0 ? "Splitter" : "Halves", free);
    } else if (act == 0 && item && Board().AddToStorePackList(item)) {
      Board().ChangeItemData(item->GridPos, nullptr, true);
    } else if (act == 1 && !Board().storePackList.empty()) {
      rules->TryMergeItemFromStore(Board().storePackList.front(), anywhere());
    } else if (act < 5 && item) {
      Tap(item);
    } else if (item && item->PrefabName == "W3" && act == 9) {
      // This W3 is removed on purpose, so its weight of 4 must also leave the expected total.
      // After 10 pieces from the tree and one such removal, a weight of 6 must be left.
      given -= 4;
      Board().ChangeItemData(item->GridPos, nullptr, true);
    } else if (item) {
      DropOn(item, anywhere());
    }
    ASSERT_EQ(weight(), given + rules->produceNum)
        << "Items were lost or doubled in step " << step << ": " << Cells();
    if (step % 100 == 0) Frame();
  }
  // Without this check, a run in which hardly anything merged would pass as well.
  EXPECT_GT(rules->mergeNum, 100);
}

}  // namespace
}  // namespace tansy
