#include <gmock/gmock.h>

#include "base/Random.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/rules/RulesTest.h"
#include "game/board/view/MergeGrid.h"
#include "game/board/view/MergeItem.h"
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
    const ItemRef bubble = MergeItemData::Create("In" + leaves, {0, 0});
    bubble->IsInBubble = true;
    bubble->bubbleDieTime = TimerSystem::UtcNow().AddSeconds(-5);
    Board().AddDataToBubbleList(bubble);
    return bubble;
  }
};

TEST_F(MergeControllerTest, TheSearchForRoomReachesFurtherToTheLeftAndUp) {
  Fill();
  Cell cell{9, 9};
  EXPECT_FALSE(rules->TryGetNearEmptyGrid({2, 2}, cell));
  EXPECT_EQ(cell, Cell());
  Board().ChangeItemData({4, 3}, nullptr, true);
  EXPECT_TRUE(rules->TryGetNearEmptyGrid({1, 1}, cell));
  EXPECT_EQ(cell, (Cell{4, 3}));
  Board().ChangeItemData({1, 3}, nullptr, true);
  EXPECT_TRUE(rules->TryGetNearEmptyGrid({3, 3}, cell));
  EXPECT_EQ(cell, (Cell{1, 3})) << "though the other one is right beside it";
  EXPECT_TRUE(rules->TryGetEmptyGridAround({3, 3}, cell, true));
  EXPECT_EQ(cell, (Cell{4, 3}));
}

TEST_F(MergeControllerTest, WhatEndedWhileTheBoardWasClosedIsSettledOnce) {
  Define("Buff", [](MergeItemDefinition& buff) { buff.CategoryType = Category::nocdbuff; });
  const ItemRef tree = Put("Tree", {1, 1}), buff = Put("Buff", {2, 1});
  Put("Stone", {3, 1})->dieEndTime = TimerSystem::ServerUtcNow().AddSeconds(-1);
  buff->dieEndTime = TimerSystem::ServerUtcNow().AddSeconds(20);
  tree->totalChargedCount = 0;
  EndedBubble("W1");
  rules->SettleTimePassed();
  EXPECT_EQ(Cells(), "Tree Buff . ./W1 . . ./. . . .");
  EXPECT_TRUE(rules->IsInNoCDTime);
  EXPECT_FALSE(tree->IsInCD());

  Fill();
  const int coins = Currencies::Coins();
  EndedBubble("W1");
  EndedBubble("coins");
  rules->SettleTimePassed();
  rules->SettleTimePassed();
  EXPECT_THAT(Board().bubbleDataList, ElementsAre());
  EXPECT_THAT(RewardBoxManager::Instance().rewardItemDic[Board().LevelName], ElementsAre("W1"));
  Run(21);
  EXPECT_EQ(Currencies::Coins(), coins + 1);
  EXPECT_FALSE(rules->IsInNoCDTime);
}

TEST_F(MergeControllerTest, ViewsFollowTheRecordsAndGoWithTheBoard) {
  Define("A_a1", [](MergeItemDefinition& seed) {
    seed.CanMerge = true;
    seed.MergeOutputPrefab = "A_a2";
  });
  Define("A_a2", [](MergeItemDefinition&) {});
  const Ref<Node> canvas = Scene::FindFirst<Canvas>()->GetNode();
  const auto root = [&](const char* name) -> Ref<Node> { return Scene::Create(name, canvas)->GetNode(); };
  rules->mapRoot = root("Map");
  rules->gridRoot = root("Grid");
  rules->dragPanelTran = root("Drag");
  rules->gridprefabList = {Scene::Create("Cell", canvas)->Add<MergeGrid>()};
  const ItemRef one = Put("A_a1", {1, 1}), other = Put("A_a1", {2, 1});
  rules->InitMapInfo();
  ASSERT_TRUE(one->ItemGO && other->ItemGO);
  EXPECT_EQ(rules->gridRoot->ChildCount(), 63u);

  rules->TryMergeItem(one->ItemGO, {4, 3});
  EXPECT_FALSE(one->ItemGO->Interactable()) << "while it flies";
  Run(1);
  EXPECT_EQ(one->ItemGO->GetNode().Parent(), rules->mapRoot);
  rules->TryMergeItem(one->ItemGO, {2, 1});
  Run(1);
  EXPECT_EQ(Cells(), ". A_a2 . ./. . . ./. . . .");
  ASSERT_EQ(rules->mapRoot->ChildCount(), 1u);
  EXPECT_EQ(rules->mapRoot->Child(0)->Get<MergeItem>(), Board().itemDataDict.At({2, 1})->ItemGO);

  rules->CleanMap();
  EXPECT_EQ(rules->mapRoot->ChildCount(), 0u);
  EXPECT_FALSE(*MergeController::CurrentController);
}

/// Drags and taps at random. Wood is only made by the tree, and only merges make it fewer:
/// two W1 weigh as much as one W2.
TEST_F(MergeControllerTest, ARandomPlayerNeitherLosesNorDoublesAnItem) {
  const auto seed = Random::Bits();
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
    Currencies::SetCurrencyAmount(CurrencyID::Energy, 10);
    const ItemRef* const found = Board().itemDataDict.Find(anywhere());
    const ItemRef item = found ? *found : nullptr;
    const int act = Random::Int(0, 9);
    if (act == 0 && item && Board().AddToStorePackList(item)) {
      Board().ChangeItemData(item->GridPos, nullptr, true);
    } else if (act == 1 && !Board().storePackList.empty()) {
      rules->TryMergeItemFromStore(Board().storePackList.front(), anywhere());
    } else if (act < 5 && item) {
      Tap(item);
    } else if (item && item->PrefabName == "W3" && act == 9) {
      given -= 4;
      Board().ChangeItemData(item->GridPos, nullptr, true);
    } else if (item) {
      DropOn(item, anywhere());
    }
    ASSERT_EQ(weight(), given + rules->produceNum) << "after step " << step << ": " << Cells();
    if (step % 100 == 0) Frame();
  }
  EXPECT_GT(rules->mergeNum, 100);
}

}  // namespace
}  // namespace tansy
