/*
 * Checks how items spend charges, wait and get charges back, with definitions made in code instead
 * of tables. A test builds an item with `Generator`, adjusts its definition through `Change`,
 * spends charges through the spawn method of its category and moves the clock with `Engine::Step`
 * or `Clock::ShiftDevice`. After a jump in time, several tests call a refresh or check method,
 * which settles what the passed time has changed.
 */
#include "engine/core/Clock.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MapDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/SpecialEatenPropsPondDefinition.h"
#include "game/board/rules/MergeController.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using Category = MergeItemCategoryType;

/// Tests generators, which are items that give other items. They use up charges for that, and get new charges
/// over time. The tests define their own generators.
class ChargesTest : public EngineTest {
 protected:
  /// Returns a generator with room for `capacity` charges. Each charge gives `outputs` items. A charge comes
  /// back every `period` seconds.
  static std::shared_ptr<MergeItemData> Generator(Category category, int32_t outputs, int32_t capacity,
                                                  int32_t period) {
    auto definition = std::make_shared<MergeItemDefinition>();
    definition->CategoryType = category;
    definition->CanSpawnCountByOneCharge = definition->CanSpawnCountByOneCharge_Auto = outputs;
    definition->TotalChargeCount = definition->TotalChargeCount_Auto = capacity;
    definition->ChargeLoopCDSecond = definition->ChargeLoopCDSecond_Auto = period;
    definition->FinishChargeCost = 10;
    auto item = std::make_shared<MergeItemData>();
    item->Definition = definition;
    item->PrefabName = "Generator";
    item->totalChargedCount = item->totalChargedCount_Auto = capacity;
    return item;
  }
  // The item gets its own copy before the reference is returned, so later edits reach the item. A
  // second call replaces that copy, and the reference from the first call must not be used any
  // more.
  static MergeItemDefinition& Change(MergeItemData& item) {
    auto definition = std::make_shared<MergeItemDefinition>(*item.Definition);
    item.Definition = definition;
    return *definition;
  }
  static DateTime In(double seconds) { return Clock::UtcNow().AddSeconds(seconds); }
  // The cast cuts the fraction off towards zero, so 59.99 seconds count as 59. Exact expectations
  // such as 60 need a clock that stands still between setting and reading a time.
  static int32_t SecondsTo(const DateTime& time) {
    return static_cast<int32_t>((time - Clock::UtcNow()).TotalSeconds());
  }
  /// Taps the generator until it is empty. Returns the number of taps.
  static int TapUntilEmpty(MergeItemData& item, void (MergeItemData::*use)()) {
    // The limit of 100 ends the loop for a generator that doesn't run empty, so that the test
    // fails on the count instead of hanging.
    int taps = 0;
    for (; taps < 100 && item.CanSpawnItem_WithClick(); ++taps) (item.*use)();
    return taps;
  }
};

TEST_F(ChargesTest, ChargesReturnWhileAwayUntilTheGeneratorIsFull) {
  struct Case {
    int32_t capacity;
    double deadline;
    int32_t stored, open, next;
  };
  const int32_t never = SecondsTo(DateTime::Max);
  // The period is 3600 s, one charge is stored and another was due 9000 s ago. Charges return at
  // -9000, -5400 and -1800, which makes 4, and the next is due in 1800 s. With room for 3, only
  // two are added and the open charge is given up. A deadline of exactly now counts as reached.
  // The last case lies further back than an `int32_t` can count in seconds.
  for (const Case& one : {Case{5, -9000, 4, 2, 1800},
                          {3, -9000, 3, 0, never},
                          {5, 0, 2, 2, 3600},
                          {5, 1, 1, 2, 1},
                          {5, -1e11, 5, 0, never}}) {
    SCOPED_TRACE(one.deadline);
    const auto tree = Generator(Category::container, 4, one.capacity, 3600);
    tree->totalChargedCount = 1;
    tree->chargeRemainUseTimes = 2;
    tree->ChargeFinishDate = In(one.deadline);
    tree->TryRefreshChargeDate_ByInfiniteContainer();
    EXPECT_EQ(tree->totalChargedCount, one.stored);
    EXPECT_EQ(tree->chargeRemainUseTimes, one.open);
    EXPECT_EQ(SecondsTo(tree->ChargeFinishDate), one.next);
  }
}

TEST_F(ChargesTest, GeneratorGivesAllChargesThenWaitsForTheNext) {
  const auto tree = Generator(Category::container, 3, 2, 60);
  // Two charges of three taps make 6. The first tap of each charge isn't counted as an item, so
  // `spawnCount` is 4.
  EXPECT_EQ(TapUntilEmpty(*tree, &MergeItemData::SpawnOneItem_ByInfiniteContainer), 6);
  EXPECT_EQ(tree->spawnCount, 4) << "Taps that only start a charge must not be counted as produced items.";
  EXPECT_TRUE(tree->IsInCD());
  EXPECT_EQ(tree->GetCdSeconds(), 60);

  Engine::Step(60);
  tree->TryRefreshChargeDate_ByInfiniteContainer();
  EXPECT_EQ(TapUntilEmpty(*tree, &MergeItemData::SpawnOneItem_ByInfiniteContainer), 3);

  const auto controller = Scene::Create("Board")->Add<MergeController>();
  controller->SetMergeSystem(nullptr);
  controller->IsInNoCDTime = true;
  tree->totalChargedCount = 1;
  tree->SpawnOneItem_ByInfiniteContainer();
  EXPECT_EQ(tree->totalChargedCount, 1) << "A charge was used although the buff makes items free.";
}

TEST_F(ChargesTest, RaisedCapacityIsFilledToo) {
  const auto tree = Generator(Category::container, 1, 2, 60);
  Change(*tree).TotalChargeCount = 3;
  // The item holds 2 charges, which was full before the definition rose to 3. After the tap, the
  // next charge must be one ordinary period away.
  tree->SpawnOneItem_ByInfiniteContainer();
  EXPECT_EQ(SecondsTo(tree->ChargeFinishDate), 60);
}

TEST_F(ChargesTest, ClockSetBackDoesntStopAGenerator) {
  const auto tree = Generator(Category::container, 1, 1, 60);
  const auto slow = Generator(Category::container, 1, 1, 300'000);
  for (const auto& item : {tree, slow}) item->SpawnOneItem_ByInfiniteContainer();
  EXPECT_FALSE(slow->CanSpawnItem_WithClick());
  EXPECT_EQ(slow->GetCdSeconds(), 300'000) << "A long recharge was mistaken for a changed clock.";

  // Nine days are 777,600 s, so without a correction the items would now wait 777,660 s and
  // 1,077,600 s. A wait longer than one period must shrink to one period, while 300,000 s is still
  // valid for the slow item.
  Clock::ShiftDevice(TimeSpan::FromDays(-9));
  for (const auto& item : {tree, slow}) EXPECT_FALSE(item->CanSpawnItem_WithClick());
  EXPECT_EQ(tree->GetCdSeconds(), 60);
  EXPECT_EQ(slow->GetCdSeconds(), 300'000);
}

TEST_F(ChargesTest, ClearCdReturnsAChargeOrShortensTheWait) {
  for (const int32_t capacity : {1, 2}) {
    const auto tree = Generator(Category::container, 1, capacity, 3600);
    tree->totalChargedCount = 0;
    tree->ChargeFinishDate = In(1000);
    tree->ClearCD();
    EXPECT_EQ(tree->totalChargedCount, 1);
    // With room for 2, this refresh must add the second charge although the clock hasn't moved
    // since `ClearCD`.
    tree->TryRefreshChargeDate_ByInfiniteContainer();
    EXPECT_EQ(tree->totalChargedCount, capacity);
    tree->ClearCD();
    EXPECT_EQ(tree->totalChargedCount, capacity)
        << "Clearing the waiting time has added a charge to a full generator.";
  }
  struct Case {
    int32_t capacity, period;
    double cut;
    int32_t stored, next;
  };
  // The deadline starts at 100 s. Cutting 6000 moves it to -5900, so charges return at -5900 and
  // -2300, and the next is due at 1300. Cutting 60 leaves 40. With room for 1, the deadline stops
  // at now and no charge is added yet. Cutting 1e6 fills both places and leaves the deadline at
  // -999,900. A period of 0 must neither add charges nor lead to a division by zero.
  for (const Case& one : {Case{5, 3600, 6000, 2, 1300},
                          {5, 3600, 60, 0, 40},
                          {1, 3600, 6000, 0, 0},
                          {2, 3600, 1e6, 2, -999'900},
                          {5, 0, 6000, 0, 0}}) {
    const auto tree = Generator(Category::container, 1, one.capacity, one.period);
    tree->totalChargedCount = 0;
    tree->ChargeFinishDate = In(100);
    tree->ClearCD(one.cut, true, true);
    EXPECT_EQ(tree->totalChargedCount, one.stored) << one.capacity << " " << one.cut;
    EXPECT_EQ(SecondsTo(tree->ChargeFinishDate), one.next) << one.capacity << " " << one.cut;
  }
}

TEST_F(ChargesTest, ClearCdCostFollowsTheTimeLeft) {
  struct Case {
    Category category;
    int32_t period;
    double left;
    int32_t price;
  };
  // The price is the cost of 10 times the share of the period that is left, so 1800 of 3600 gives
  // 5. One second would give 0.003, which comes out as 1, while a passed deadline costs nothing.
  for (const Case& one : {Case{Category::container, 3600, 1800, 5},
                          {Category::container, 3600, 1, 1},
                          {Category::container, 3600, -5, 0},
                          {Category::container, 0, 1800, 0},
                          {Category::produced, 3600, 1800, 5},
                          {Category::finiteContainer, 3600, 1800, 5},
                          {Category::finiteContainer, 0, 1800, -114514},
                          {Category::swallowF, 3600, 1800, 0}}) {
    const auto item = Generator(one.category, 1, 1, one.period);
    item->boxOpenDelayStart = true;
    item->ChargeFinishDate = item->ChargeFinishDate_Auto = item->boxOpenDelayEndTime = In(one.left);
    EXPECT_EQ(item->GetClearCDCost(), one.price) << EnumText(one.category) << " " << one.left;
  }
}

TEST_F(ChargesTest, FiniteGeneratorOpensRestsOnceAndIsUsedUp) {
  const auto box = Generator(Category::finiteContainer, 2, 3, 60);
  // Three charges of two items make 6 taps. The box rests after the first charge, and once that
  // wait is cleared it gives the other 4 without a second rest.
  EXPECT_EQ(TapUntilEmpty(*box, &MergeItemData::SpawnOneItem_ByFiniteContainer), 2);
  EXPECT_EQ(box->GetCdSeconds(), 60);
  box->ClearCD();
  EXPECT_EQ(TapUntilEmpty(*box, &MergeItemData::SpawnOneItem_ByFiniteContainer), 4);
  EXPECT_TRUE(box->IsSpawnFinish_ByFiniteContainer());

  const auto closed = Generator(Category::finiteContainer, 1, 1, 0);
  Change(*closed).BoxOpenTime = 30;
  EXPECT_FALSE(closed->CanSpawnItem_WithClick())
      << "The box gives items before the player has started to open it.";
  closed->StartOpenDelay();
  Engine::Step(20);
  // Of the 30 s, 20 have passed and 9 are cut, which leaves 1.
  closed->ClearCD(9, false, false);
  EXPECT_EQ(closed->GetCdSeconds(), 1);
  closed->ClearCD(1, false, false);
  EXPECT_TRUE(closed->CanSpawnItem_WithClick());
}

TEST_F(ChargesTest, AutomaticEaterEndsAfterItsLastMeal) {
  const auto bird = Generator(Category::swallowZ, 2, 2, 60);
  MergeItemDefinition& definition = Change(*bird);
  definition.EatenCount = 2;
  definition.swallowPondIdList = {"Berry"};
  definition.swallowCountList = {2};
  // The first round needs no food. `ResetSwallowItem` then makes the bird hungry, and two Berries
  // start the second round. A round is two charges of two items, so 4 taps. After the second
  // round, the reset must not make the bird hungry again.
  for (int meal = 0; meal < 2; ++meal) {
    if (meal > 0) {
      EXPECT_FALSE(bird->SwallowMergeItem("Stone"));
      EXPECT_TRUE(bird->SwallowMergeItem("Berry"));
      EXPECT_TRUE(bird->canSwallow) << "The bird must still be hungry after its first meal.";
      EXPECT_TRUE(bird->SwallowMergeItem("Berry"));
    }
    EXPECT_FALSE(bird->canSwallow);
    EXPECT_EQ(TapUntilEmpty(*bird, &MergeItemData::SpawnOneItem_ByAutoContainer), 4);
    bird->ResetSwallowItem();
  }
  EXPECT_TRUE(bird->IsSpawnFinish_BySwallowZ());
  EXPECT_FALSE(bird->canSwallow);
}

TEST_F(ChargesTest, TroughDrawsDishesWithinItsBudget) {
  struct Case {
    std::vector<int32_t> costs;
    int32_t budget;
    int32_t dishes;
  };
  // The dishes drawn may cost no more than the budget: at 4 each, two fit into 10 and a third
  // would make 12. A price of 0 would not use the budget up, and 4 and -4 cancel out, so such
  // pools must give no dishes, just like an empty one.
  for (const Case& one :
       {Case{{4}, 10, 2}, {{5}, 10, 2}, {{4}, 3, 0}, {{0}, 10, 0}, {{4, -4}, 10, 0}, {{}, 10, 0}}) {
    const auto trough = Generator(Category::swallowT, 1, 1, 0);
    SpecialEatenPropsPondDefinition::PoolStruct pool;
    pool.cost = one.costs;
    pool.itemperfabName.assign(one.costs.size(), "Hay");
    pool.MaxCost = one.budget;
    SpecialEatenPropsPondDefinition::PoolDefinitionDict->Set("Generator", pool);
    trough->ResetSwallowItem();
    int32_t dishes = 0;
    while (trough->CanSwallowItem("Hay") && dishes < 9) {
      ++dishes;
      ++trough->swallowedItemDic["Hay"];
    }
    EXPECT_EQ(dishes, one.dishes) << one.budget;
  }
}

TEST_F(ChargesTest, TwoModeItemStartsOverInItsSecondMode) {
  const auto lamp = Generator(Category::modelSwitch, 0, 0, 0);
  MergeItemDefinition& definition = Change(*lamp);
  definition.ModelSwitchSpawnCount1 = 3;
  definition.ModelSwitchSpawnCount2 = 5;
  definition.ModelSwitchCDTime = 60;
  // The wait begins while the clock is nine days ahead. Once the clock is back, the second check
  // must restart the wait, or the mode would change nine days too late.
  Clock::ShiftDevice(TimeSpan::FromDays(9));
  lamp->CheckModelSwitch();
  Clock::ShiftDevice(TimeSpan::FromDays(-9));
  lamp->CheckModelSwitch();
  lamp->SpawnOneItem_ByModelSwitch();
  Engine::Step(59);
  lamp->CheckModelSwitch();
  EXPECT_FALSE(lamp->modelSwitchChanged);
  Engine::Step(1);
  // The 60 s count from the check after the clock went back. The second check in a row must not
  // disturb the new mode, and the item given in the first mode doesn't count against the 5 of the
  // second.
  lamp->CheckModelSwitch();
  lamp->CheckModelSwitch();
  EXPECT_EQ(TapUntilEmpty(*lamp, &MergeItemData::SpawnOneItem_ByModelSwitch), 5);
  EXPECT_TRUE(lamp->IsSpawnFinish_ByModelSwitch());
}

TEST_F(ChargesTest, BoosterHalvesCooldownsBesideIt) {
  MapDefinition layout;
  for (int x = 1; x <= 3; ++x) layout.gridDataDict.Set({x, 1}, {});
  const auto board = std::make_shared<MergeMapData>(layout);
  MergeLevelManager::Instance().CurrentMapData = board;
  const auto tree = Generator(Category::container, 1, 1, 3600);
  const auto booster = Generator(Category::booster, 0, 0, 0);
  Change(*booster).SpeedUpSenconds = 10;
  board->ChangeItemData({1, 1}, tree, true);
  board->ChangeItemData({2, 1}, booster, true);
  tree->totalChargedCount = 0;
  tree->ChargeFinishDate = In(100);
  EXPECT_FALSE(tree->CheckAffectByBooster());

  booster->StartUpBooster();
  EXPECT_TRUE(tree->CheckAffectByBooster());
  EXPECT_EQ(tree->GetCdSeconds(), 100);
  // After 2 s, 98 s are left, and at double speed they take 49.
  Engine::Step(2);
  EXPECT_TRUE(tree->CheckAffectByBooster());
  EXPECT_EQ(tree->GetCdSeconds(), 49);
  // The booster lasts 10 s and 11 have now passed. Of the 49 s, 9 are gone, so 40 remain, which
  // take 80 without the booster. Three checks in a row must stretch the wait only once.
  Engine::Step(9);
  EXPECT_TRUE(booster->CheckBoosterDie());
  for (int i = 0; i < 3; ++i) EXPECT_FALSE(tree->CheckAffectByBooster());
  EXPECT_EQ(tree->GetCdSeconds(), 80) << "At half speed, 40 s must take 80 s.";

  booster->StartUpBooster();
  for (int i = 0; i < 2; ++i) {
    EXPECT_TRUE(tree->CheckAffectByBooster());
    Engine::Step(1);
  }
  tree->ClearCD();
  EXPECT_FALSE(tree->CheckAffectByBooster());
  EXPECT_EQ(tree->boosterAffectEndTime, DateTime::Min);
  // This goes past the end of the booster, 11 s after its start, so that the next recharge begins
  // without it.
  Engine::Step(9);
  tree->SpawnOneItem_ByInfiniteContainer();
  for (int i = 0; i < 2; ++i) EXPECT_FALSE(tree->CheckAffectByBooster());
  EXPECT_EQ(tree->GetCdSeconds(), 3600)
      << "The effect of the previous booster still shortens the next recharge.";
}

}  // namespace
}  // namespace tansy
