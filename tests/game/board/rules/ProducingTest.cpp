/*
 * Taps generators, chests and tools, or lets time pass, and then checks the board, the currencies
 * and the counters. Tap() selects an item and clicks it, and Run() lets the game go on for some
 * seconds so that timers can end. Several tests write an item's deadline themselves, relative to
 * TimerSystem::UtcNow(), to avoid long waits. Two tests move the device clock forward and back
 * again while items are waiting.
 */
#include <gmock/gmock.h>

#include "engine/core/Clock.h"
#include "game/board/items/MergeTwoSystem.h"
#include "game/board/rules/RulesTest.h"
#include "game/events/dress_up/DressUpActiveManager.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/UI_TextTip.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {
namespace {

class ProducingTest : public RulesTest {
 protected:
  // A fixed amount makes the expected balances, such as 50 - given, independent of the energy a
  // new game starts with.
  ProducingTest() { Currencies::SetCurrencyAmount(CurrencyID::Energy, 50); }
};

TEST_F(ProducingTest, TapGivesAnItemForEnergyUntilChargesAreGone) {
  const ItemRef tree = Put("Tree", {2, 2});
  // Tree has a single charge, so the cooldown ends production well before nine taps. Eleven cells
  // are free at the start, so lack of room can't be what stops it.
  for (int tap = 0; tap < 9; ++tap) Tap(tree);
  EXPECT_TRUE(tree->IsInCD());
  // The tree itself is one of the counted items.
  const int given = static_cast<int>(Board().itemDataDict.Count()) - 1;
  EXPECT_GT(given, 0);
  EXPECT_EQ(rules->produceNum, given);
  EXPECT_EQ(Currencies::Energy(), 50 - given);
  EXPECT_EQ(Osprey::SaveData::SaveUtils::GetInt("SaveKey_MainLineEnergy"), given);
}

TEST_F(ProducingTest, TapThatGivesNothingCostsNothing) {
  Define("Empty", [](MergeItemDefinition& empty) {
    // The copy also overwrites the name that Define() has set, so the name must be set again
    // before Define() adds the definition to a chain.
    empty = *MergeItemDefinition::Find("Tree");
    empty.PrefabName = "Empty";
    empty.PondId = "Loot_Nowhere";
  });
  const ItemRef tree = Put("Tree", {1, 1}), empty = Put("Empty", {2, 1});
  // The order matters: this tap fails for lack of loot while the board still has room. The tree is
  // tapped only after stones have filled the board, so it fails for lack of room.
  Tap(empty);
  for (int y = 1; y <= Rows; ++y)
    for (int x = 1; x <= Columns; ++x)
      if (!Board().itemDataDict.Has({x, y})) Put("Stone", {x, y});
  Tap(tree);
  Run(0.1f);
  EXPECT_FALSE(UISystem::Instance().topRootTran->Object().GetInChildren<UI_TextTip>());
  for (const ItemRef& generator : {tree, empty}) EXPECT_EQ(generator->totalChargedCount, 1);
  EXPECT_EQ(Currencies::Energy(), 50);
  EXPECT_EQ(rules->produceNum, 0);
}

TEST_F(ProducingTest, DoubleEnergyGivesTheNextItemOfTheChain) {
  MergeTwoSystem::DoubleEnergyType() = true;
  const ItemRef tree = Put("Tree", {1, 1});
  Tap(tree);
  EXPECT_EQ(Cells(), "Tree . . ./W2 . . ./. . . .");
  // The pond's W1 is raised one level to W2, and the tap costs 2 energy instead of 1: 50 - 2 = 48.
  EXPECT_EQ(Currencies::Energy(), 48);
}

TEST_F(ProducingTest, UsedUpItemLeavesItsSuccessor) {
  Define("Bush", [](MergeItemDefinition& bush) {
    bush.CategoryType = Category::finiteContainer;
    bush.PondId = "W1";
    bush.CanSpawnCountByOneCharge = bush.TotalChargeCount = 1;
    bush.DieCreatePrefab = "Stone";
  });
  const ItemRef bush = Put("Bush", {1, 1});
  // The loop ends as soon as something else stands in the cell, so a bush that is gone isn't
  // tapped again. The limit of three taps keeps a bush that never dies from hanging the test.
  for (int tap = 0; tap < 3 && Board().itemDataDict.At({1, 1}) == bush; ++tap) Tap(bush);
  EXPECT_EQ(Board().itemDataDict.At({1, 1})->PrefabName, "Stone");
  EXPECT_EQ(rules->currentSelectItemData, nullptr);
}

TEST_F(ProducingTest, ChestDisappearsOnlyAfterPaying) {
  Define("Chest", [](MergeItemDefinition& chest) {
    chest.CategoryType = Category::finiteContainer;
    chest.SecondCategoryType = Category::chest;
    chest.BoxOpenTime = 60;
    chest.GemsAmount_Min = 2;
    chest.GemsAmount_Max = 5;
  });
  const int gems = Currencies::Gems();
  const ItemRef chest = Put("Chest", {1, 1});
  Tap(chest);
  EXPECT_EQ(Board().itemDataDict.Count(), 1u) << "The chest must stay on the board until it is opened.";
  chest->StartOpenDelay();
  // Ends the opening time of 60 at once, so that the next tap finds the chest open.
  chest->ClearCD();
  Tap(chest);
  EXPECT_EQ(Board().itemDataDict.Count(), 0u);
  // The chest is gone at once, but the balance is read only after three more seconds, so gems that
  // arrive late still count.
  Run(3);
  EXPECT_THAT(Currencies::Gems() - gems, ::testing::AllOf(::testing::Ge(2), ::testing::Le(5)));
}

TEST_F(ProducingTest, ToolsGoIntoTheirBagAndBoostersShortenCooldowns) {
  Define("Hammer", [](MergeItemDefinition& hammer) { hammer.SecondCategoryType = Category::tool; });
  Define("Clock", [](MergeItemDefinition& clock) {
    clock.CategoryType = Category::timeBoster;
    clock.SpeedUpSenconds = 3600;
  });
  const ItemRef tree = Put("Tree", {1, 1});
  tree->totalChargedCount = 0;
  // The clock's 3600 is far more than the 50 seconds left, so one use must end the cooldown.
  tree->ChargeFinishDate = Osprey::Timer::TimerSystem::UtcNow().AddSeconds(50);
  Tap(Put("Hammer", {2, 1}));
  Tap(Put("Clock", {3, 1}));
  EXPECT_EQ(Cells(), "Tree . . ./. . . ./. . . .");
  EXPECT_EQ(Board().toolsPackList.size(), 1u);
  // No time passes in this test, so the charge is refreshed by hand before the cooldown is
  // checked.
  tree->TryRefreshChargeDate_ByInfiniteContainer();
  EXPECT_FALSE(tree->IsInCD());
}

TEST_F(ProducingTest, PassingTimeProducesAndReplacesItems) {
  Define("Hen", [](MergeItemDefinition& hen) {
    hen.CategoryType = Category::produced;
    hen.autoSpawnPrefab = "W1";
    hen.CanSpawnCountByOneCharge_Auto = 1;
    hen.TotalChargeCount_Auto = 1;
    hen.ChargeLoopCDSecond_Auto = 3600;
  });
  Define("Ice", [](MergeItemDefinition& ice) {
    ice.dieEndTime = 5;
    ice.BubbleDieOutputPrefab = "Stone";
  });
  Put("Hen", {1, 1});
  Put("Ice", {3, 1});
  const ItemRef bubble = Put("Ice", {4, 1});
  bubble->IsInBubble = true;
  bubble->bubbleDieTime = Osprey::Timer::TimerSystem::UtcNow().AddSeconds(3);
  rules->CreateBubbleItem("Ice", 4, Vec3(0));
  Run(8);
  // The loose Ice at {3, 1} isn't in a bubble and dies without leaving a Stone. The bubble at {4,
  // 1} becomes a Stone in its own cell, and the one from CreateBubbleItem leaves its Stone at {2,
  // 1}. The hen gives a single W1, because its next charge takes 3600.
  EXPECT_EQ(Cells(), "Hen Stone . Stone/W1 . . ./. . . .");
  EXPECT_TRUE(Board().bubbleDataList.empty());
}

TEST_F(ProducingTest, SuccessorOfABurstBubbleIsSelected) {
  Define("Ice", [](MergeItemDefinition& ice) { ice.BubbleDieOutputPrefab = "Stone"; });
  const ItemRef bubble = Put("Ice", {1, 1});
  bubble->IsInBubble = true;
  bubble->bubbleDieTime = Osprey::Timer::TimerSystem::UtcNow().AddSeconds(2);
  // Another item is selected first, so the test shows that the selection moves to the Stone.
  rules->SetCurrentSelectData(Put("W1", {3, 1}));
  Run(3);
  EXPECT_EQ(Cells(), "Stone . W1 ./. . . ./. . . .");
  EXPECT_EQ(rules->currentSelectItemData, Board().itemDataDict.At({1, 1}));
}

TEST_F(ProducingTest, ClockSetBackStopsNoTimer) {
  const auto define = [](const char* name, Category category) {
    Define(name, [&](MergeItemDefinition& item) {
      item.CategoryType = category;
      item.autoSpawnPrefab = "W1";
      item.ChargeLoopCDSecond = item.ChargeLoopCDSecond_Auto = item.BoxOpenTime = item.SpeedUpSenconds = 60;
      item.TotalChargeCount = item.TotalChargeCount_Auto = item.CanSpawnCountByOneCharge_Auto = 1;
    });
  };
  define("Hen", Category::produced);
  define("Bear", Category::wake);
  define("Box", Category::finiteContainer);
  define("Lamp", Category::booster);
  // The items below get their times while the clock is 1000 days ahead. A timer that simply
  // compared those dates with the corrected clock would wait for about 1000 days.
  Clock::ShiftDevice(TimeSpan::FromDays(1000));
  const ItemRef hen = Put("Hen", {1, 1}), bear = Put("Bear", {2, 1}), box = Put("Box", {3, 1});
  box->StartOpenDelay();
  Run(1.1f);
  EXPECT_TRUE(hen->IsInCD());
  Tap(Put("Lamp", {4, 3}));
  Clock::ShiftDevice(TimeSpan::FromDays(-1000));
  Run(40);
  // The lamp runs for 60 and 40 have passed. If this tap started it anew, it would last until 100
  // and still be on the board after the next 30.
  Tap(Board().itemDataDict.At({4, 3}));
  Run(30);
  EXPECT_EQ(Cells(), "Hen Bear Box ./W1 W1 . ./. . . .")
      << "After the clock was set back, an item didn't end in time. A tap must not prolong the lamp's time.";
  EXPECT_TRUE(bear->CanSpawnItem_WithClick() && box->CanSpawnItem_WithClick());
}

TEST_F(ProducingTest, BuffFromAFastClockStillEnds) {
  Osprey::Timer::TimerSystem::IsGetServerUtcSuccess() = false;
  Define("Calm", [](MergeItemDefinition& buff) {
    buff.CategoryType = Category::nocdbuff;
    buff.dieEndTime = 60;
  });
  // Must come before Put(), so that the rules hear of the new buff and switch IsInNoCDTime on.
  rules->AddEvent_CreateItem();
  Clock::ShiftDevice(TimeSpan::FromDays(1000));
  Put("Calm", {1, 1});
  Clock::ShiftDevice(TimeSpan::FromDays(-1000));
  EXPECT_TRUE(rules->IsInNoCDTime);
  Run(65);
  EXPECT_FALSE(rules->IsInNoCDTime);
  EXPECT_EQ(Cells(), ". . . ./. . . ./. . . .");
}

TEST_F(ProducingTest, LackOfEnergyStartsATutorialThenOpensTheShop) {
  Currencies::SetCurrencyAmount(CurrencyID::Energy, 0);
  const auto isInShop = [this] {
    // Gives a panel time to open before the lookup, so each call also moves the game on.
    Run(0.5f);
    Ref<UIPanelBase> shop;
    return UISystem::Instance().TryGetUI("UI_InternalShop", shop);
  };
  EXPECT_FALSE(rules->CanAffordEnergy(false, 1));
  EXPECT_FALSE(Osprey::SaveData::SaveUtils::GetBool("Tutorial_NoEnergy"))
      << "The tutorial about energy started although the caller didn't ask for it.";
  EXPECT_FALSE(rules->CanAffordEnergy(true, 1));
  EXPECT_TRUE(Osprey::SaveData::SaveUtils::GetBool("Tutorial_NoEnergy"));
  EXPECT_FALSE(isInShop());
  // The same call as before now opens the shop, because the tutorial is already recorded as
  // started. The steps of this test therefore depend on their order.
  EXPECT_FALSE(rules->CanAffordEnergy(true, 1));
  EXPECT_TRUE(isInShop());
}

TEST_F(ProducingTest, PortalStaysOnlyDuringItsEvent) {
  Define("Portal", [](MergeItemDefinition& portal) { portal.CategoryType = Category::portal; });
  const ItemRef portal = Put("Portal", {1, 1});
  DressUpActiveManager::Instance().IsActive = true;
  Tap(portal);
  EXPECT_TRUE(Board().itemDataDict.Has({1, 1}));
  DressUpActiveManager::Instance().IsActive = false;
  Tap(portal);
  EXPECT_FALSE(Board().itemDataDict.Has({1, 1}));
  // The portal pays one coin as it goes. This is an absolute amount, so the test relies on the
  // starting balance.
  EXPECT_EQ(Currencies::Coins(), 1);
}

}  // namespace
}  // namespace tansy
