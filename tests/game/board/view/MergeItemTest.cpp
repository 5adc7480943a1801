/*
 * Plays on the merge board with simulated fingers and checks where items, their views and the
 * bag's contents end up. A test puts items on the board, calls Open to build their views, then
 * taps or drags; pixel positions come from the cell views, so Open has to run first. The expected
 * texts list the cells row by row with a slash between rows, a dot for an empty cell and a final L
 * for a locked item. Singleton and static state, such as the drag position, is shared by the board
 * and the tests.
 */
#include <gmock/gmock.h>

#include "engine/input/Input.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Canvas.h"
#include "game/board/bags/StoreManager.h"
#include "game/board/items/MergeTwoSystem.h"
#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/board/rules/RulesTest.h"
#include "game/board/view/BubbleItem.h"
#include "game/board/view/MergeGrid.h"
#include "game/board/view/MergeItem.h"
#include "game/board/view/SwallowItem.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/assets/AssetSystem.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {
namespace {

/// A tutorial step that does nothing but limit the cells that can be touched.
struct AllowedCells : UI_TutorAtomBaseData {
  // A position left at its default names no cell. A drag start without an end makes the bag the
  // accepted target, as the last step of the tutorial test shows.
  Osprey::IntVector2 tap, from, to;
  AllowedCells() = default;
  AllowedCells(Osprey::IntVector2 tapped, Osprey::IntVector2 start, Osprey::IntVector2 end)
      : tap(tapped), from(start), to(end) {}
  void OnBeginTutor(UI_TutorLayer&) override {
    *UI_TutorManager::curMergeClickPos = tap;
    *UI_TutorManager::curMergeDragStartPos = from;
    *UI_TutorManager::curMergeDragEndPos = to;
  }
  MEMBERS(AllowedCells)
};
RECORD_TYPE(UI_TutorAtomBaseData, AllowedCells)

/// A board with views, and the storage bag below it. The tests drag and tap its items.
class MergeItemTest : public RulesTest {
 protected:
  using EngineTest::Tap;

  MergeItemTest() {
    for (const std::string name : {"A_a1", "A_a2", "ConA_1"})
      Define(name, [&](MergeItemDefinition& item) {
        // A_a1 is the one item that merges, and its result A_a2 doesn't, so a merge ends after one
        // step.
        item.CanSelect = item.CanMove = true;
        item.CanMerge = name == "A_a1";
        if (item.CanMerge) item.MergeOutputPrefab = "A_a2";
        if (name != "ConA_1") {
          item.locKey_Chain = "Meadow";
          // The last character gives the level, so "A_a2" yields '2' - '0' = 2.
          item.Level = item.ChainPosition = name.back() - '0';
          return;
        }
        item.CategoryType = Category::container;
        item.PondId = "A_a1";
        item.CanSpawnCountByOneCharge = 2;
        item.TotalChargeCount = 1;
        item.ChargeLoopCDSecond = 60;
        item.NeedShowChargeIcon = true;
      });
    AddScreen();
    rules->storeTrans = Scene::Create("Store", *rules->gridRoot->Parent())->GetNode();
    rules->storeTrans->SetLocalPosition(Vec3(0, -850, 0));
  }

  /// Creates the views of all items, and waits until the loading panel has closed, since it covers the board.
  void Open() {
    rules->InitMapInfo();
    Run(1);
  }
  static Vec2 PixelOf(Cell cell) { return MiddleOf(Board().gridDataDict.At(cell).GridGO->Object()); }
  void Carry(Cell from, Vec2 to) {
    Drag(PixelOf(from), to);
    Run(1);
  }
  // Callers write the target as Cell{3, 1}, since a bare {3, 1} could also become a Vec2 and make
  // the call ambiguous.
  void Carry(Cell from, Cell to) { Carry(from, PixelOf(to)); }
  /// Checks that the item's view is on its cell and can be dragged again.
  static void ExpectAtHome(const ItemRef& item) {
    // If the view is missing, ASSERT_TRUE leaves this helper before the null access below, but the
    // calling test goes on.
    ASSERT_TRUE(item->ItemGO);
    const Vec3 home = Board().gridDataDict.At(item->GridPos).GridGO->GetNode().Position();
    EXPECT_LT(glm::length(item->ItemGO->GetNode().Position() - home), 0.001f);
    EXPECT_EQ(item->ItemGO->GetNode().Parent(), rules_->mapRoot);
    EXPECT_TRUE(item->ItemGO->Interactable());
    EXPECT_EQ(*MergeItem::CurDraggingPos, Cell());
    EXPECT_FALSE(rules_->hasItemDragging);
  }

  /// Returns the names of the visible marks without the prefix "ItemState_", such as "TaskFinish Ready ". The
  /// marks on the item's cell come first, then those on its view.
  static std::string Marks(const ItemRef& item) {
    const Ref<Node> cell = Board().gridDataDict.At(item->GridPos).GridGO->GetNode();
    std::string shown;
    // ActiveInScene also takes the parents into account, so a mark below a hidden node isn't
    // listed.
    for (const Ref<Node>& root : {cell, Ref<Node>(item->ItemGO->GetNode()), item->ItemGO->spriteRootTran})
      for (const Ref<Node>& mark : root->Children())
        if (mark->Name().starts_with("ItemState_") && mark->Object().ActiveInScene())
          shown += mark->Name().substr(10) + " ";
    return shown;
  }

  // The static helpers can't reach the member rules, so it is copied here before the body of each
  // test runs.
  void SetUp() override { rules_ = rules; }
  static inline Ref<MergeController> rules_;
};

TEST_F(MergeItemTest, FirstTapSelectsAndSecondTapActs) {
  const ItemRef pot = Put("ConA_1", {2, 2}), boxed = Put("A_a1", {4, 1}), locked = Put("A_a1", {4, 3});
  boxed->IsInBox = locked->IsLocked = true;
  Open();
  Tap(PixelOf({2, 2}));
  EXPECT_EQ(rules->currentSelectItemData, pot);
  EXPECT_EQ(Board().itemDataDict.Count(), 3u);
  Tap(PixelOf({2, 2}));
  EXPECT_EQ(Board().itemDataDict.Count(), 4u) << "The second tap must produce an item in the same frame.";
  Tap(PixelOf({4, 3}));
  EXPECT_EQ(rules->currentSelectItemData, locked);
  Tap(PixelOf({4, 1}));
  EXPECT_EQ(rules->currentSelectItemData, locked) << "An item in a box was selected.";
}

// The first tap selects the timer. The second comes 0.2 s later and must not use it up; after a
// further 0.4 s of rest, a tap does.
TEST_F(MergeItemTest, TapThatBouncesDoesntUseUpAHelper) {
  Define("EggTimer", [](MergeItemDefinition& timer) {
    timer.CanSelect = true;
    timer.CategoryType = Category::timeBoster;
  });
  Put("EggTimer", {2, 2});
  Open();
  for (int tap = 0; tap < 2; ++tap) {
    Tap(PixelOf({2, 2}));
    Run(0.2f);
  }
  EXPECT_EQ(Board().itemDataDict.Count(), 1u);
  Run(0.2f);
  Tap(PixelOf({2, 2}));
  EXPECT_EQ(Board().itemDataDict.Count(), 0u);
}

TEST_F(MergeItemTest, WholeCellReactsToTaps) {
  const ItemRef one = Put("A_a1", {1, 1}), other = Put("A_a2", {2, 2});
  Open();
  // The corner shared by the two cells lies halfway between their middles. A factor of 0.48 stays
  // just inside the first cell, and the point taken from the other side, at 0.52 of the same line,
  // just inside the second.
  const Vec2 toCorner = (PixelOf({2, 2}) - PixelOf({1, 1})) * 0.48f;
  Tap(PixelOf({1, 1}) + toCorner);
  EXPECT_EQ(rules->currentSelectItemData, one);
  Tap(PixelOf({2, 2}) - toCorner);
  EXPECT_EQ(rules->currentSelectItemData, other);
}

// Finger 1 rests on the box, moves by 20 pixels and is never lifted. With multi-touch off, a drag
// started by it would shut out the finger that taps {1, 1}.
TEST_F(MergeItemTest, ThumbThatRollsOnABoxDoesntBlockOtherFingers) {
  const ItemRef item = Put("A_a1", {1, 1});
  Put("A_a1", {4, 1})->IsInBox = true;
  Open();
  Touches::SetMultiTouch(false);  // as on the board's screen
  Input::Press(1, PixelOf({4, 1}));
  Frame();
  Input::Move(1, PixelOf({4, 1}) + Vec2(0, 20));
  Run(1);
  Tap(PixelOf({1, 1}));
  EXPECT_EQ(rules->currentSelectItemData, item);
}

TEST_F(MergeItemTest, TutorialStepAllowsNoOtherTouch) {
  using Tutorial = UI_TutorManager;
  const auto teach = [](const AllowedCells& step) {
    auto tutorial = std::make_shared<UI_TutorAtomData>();
    tutorial->steps.push_back(std::make_shared<AllowedCells>(step));
    Tutorial::RunTutor(tutorial);
  };
  const ItemRef one = Put("A_a1", {1, 1}), other = Put("A_a2", {2, 2});
  Open();
  teach({{2, 2}, {}, {}});
  Tap(PixelOf({1, 1}));
  EXPECT_FALSE(rules->currentSelectItemData);
  Tap(PixelOf({2, 2}));
  EXPECT_EQ(rules->currentSelectItemData, other);
  Carry({2, 2}, Cell{4, 3});
  EXPECT_EQ(Cells(), "A_a1 . . ./. A_a2 . ./. . . .")
      << "The item was dragged although the tutorial only allows a tap.";

  // The tap step is still in force after its tap, as the refused drag has shown, so it is ended by
  // hand before the next step starts.
  Tutorial::ForceEndTutor();
  // The allowed drag goes from {1, 1} to {3, 1}. Drops on another cell and on the bag must return
  // the item; the right drop moves it and also ends the tutorial.
  teach({{}, {1, 1}, {3, 1}});
  Carry({1, 1}, Cell{1, 3});
  Carry({1, 1}, MiddleOf(rules->storeTrans->Object()));
  EXPECT_EQ(Cells(), "A_a1 . . ./. A_a2 . ./. . . .");
  ExpectAtHome(one);
  Carry({1, 1}, Cell{3, 1});
  EXPECT_EQ(Cells(), ". . A_a1 ./. A_a2 . ./. . . .");
  EXPECT_FALSE(Tutorial::IsTutoring());

  // With a start but no end, the drop on a free cell is refused and the one on the bag stores the
  // item.
  teach({{}, {3, 1}, {}});
  Carry({3, 1}, Cell{1, 3});
  ExpectAtHome(one);
  Carry({3, 1}, MiddleOf(rules->storeTrans->Object()));
  EXPECT_THAT(Board().storePackList, ::testing::ElementsAre(one));
  EXPECT_FALSE(Tutorial::IsTutoring());
}

TEST_F(MergeItemTest, DropMovesMergesOrReturnsTheItem) {
  const ItemRef one = Put("A_a1", {1, 1}), pot = Put("ConA_1", {2, 2}), locked = Put("A_a1", {4, 3});
  locked->IsLocked = true;
  Open();
  Carry({1, 1}, Cell{3, 1});
  EXPECT_EQ(Cells(), ". . A_a1 ./. ConA_1 . ./. . . A_a1L");
  ExpectAtHome(one);
  Carry({4, 3}, Cell{1, 1});
  EXPECT_EQ(Cells(), ". . A_a1 ./. ConA_1 . ./. . . A_a1L") << "A locked item was dragged.";
  Carry({2, 2}, Cell{4, 3});
  Carry({2, 2}, MiddleOf(rules->gridRoot->Child(40)->Object()));
  Carry({2, 2}, Vec2(3, 3));
  EXPECT_EQ(Cells(), ". . A_a1 ./. ConA_1 . ./. . . A_a1L")
      << "The item must return to its cell after a drop on an invalid place.";
  ExpectAtHome(pot);
  // A merge into a locked item is allowed and frees it: the result reads A_a2 without the L.
  Carry({3, 1}, Cell{4, 3});
  EXPECT_EQ(Cells(), ". . . ./. ConA_1 . ./. . . A_a2");
  ExpectAtHome(Board().itemDataDict.At({4, 3}));
}

TEST_F(MergeItemTest, StorageTakesItemsWhileItHasRoom) {
  const ItemRef one = Put("A_a1", {1, 1}), floating = Put("A_a1", {2, 1});
  floating->IsInBubble = true;
  Open();
  const Vec2 store = MiddleOf(rules->storeTrans->Object());
  Carry({2, 1}, store);
  ExpectAtHome(floating);
  Carry({1, 1}, store);
  EXPECT_THAT(Board().storePackList, ::testing::ElementsAre(one));
  EXPECT_EQ(Cells(), ". A_a1 . ./. . . ./. . . .");
  EXPECT_FALSE(rules->currentSelectItemData);

  // Adds fresh items until the bag refuses one, so the test works for any bag size.
  while (Board().AddToStorePackList(MergeItemData::Create("A_a1", {1, 1}))) {
  }
  const ItemRef tooMany = Put("A_a1", {4, 1});
  // Open has already built the views, so an item that is put on the board later needs this call to
  // get its own.
  rules->CreateItem_WithData(tooMany);
  Carry({4, 1}, store);
  ExpectAtHome(tooMany);
  EXPECT_EQ(static_cast<int>(Board().storePackList.size()), StoreManager::Instance().totalGridCount());
}

TEST_F(MergeItemTest, BagHasAPlaceForOneGeneratorOfEachKindAndForAllTools) {
  *MergeLevelDefinition::LevelStoreItemDict = {{PlayerData::Level(), "ConA_1"}};
  Define("Hammer", [](MergeItemDefinition& hammer) {
    hammer.CanSelect = hammer.CanMove = true;
    hammer.SecondCategoryType = Category::tool;
  });
  const ItemRef pot = Put("ConA_1", {1, 1}), second = Put("ConA_1", {2, 1}), tool = Put("Hammer", {3, 1});
  Open();
  for (const int x : {1, 2, 3}) Carry({x, 1}, MiddleOf(rules->storeTrans->Object()));
  EXPECT_EQ(Cells(), ". . . ./. . . ./. . . .");
  EXPECT_THAT(Board().containerPackList, ::testing::ElementsAre(pot));
  EXPECT_THAT(Board().storePackList, ::testing::ElementsAre(second)) << "The second generator was lost.";
  EXPECT_THAT(Board().toolsPackList, ::testing::ElementsAre(tool));
}

TEST_F(MergeItemTest, OnlyOneItemIsDraggedAndItsSaleEndsTheDrag) {
  const ItemRef one = Put("A_a1", {1, 1}), other = Put("A_a2", {4, 1});
  Open();
  Touches::SetMultiTouch(true);
  const auto take = [&](int finger, Cell from, Cell to) {
    Input::Press(finger, PixelOf(from));
    Frame();
    for (int i = 0; i < 2; ++i) {
      Input::Move(finger, PixelOf(to) + Vec2(static_cast<float>(i), 0));
      Frame();
    }
  };
  take(0, {1, 1}, {2, 2});
  EXPECT_EQ(*MergeItem::CurDraggingPos, (Cell{1, 1}));
  take(1, {4, 1}, {4, 3});
  Input::Release(1, PixelOf({4, 3}));
  Frame();
  EXPECT_EQ(Cells(), "A_a1 . . A_a2/. . . ./. . . .");

  // Sell the item while a finger holds it.
  rules->SetCurrentSelectData(one);
  rules->SellSelectedItem();
  Frame();
  // The finger comes up after its item was sold. This must neither bring the item back nor leave
  // its view under either parent, and the next drag has to work as usual.
  Input::Release(0, PixelOf({2, 2}));
  Run(1);
  EXPECT_EQ(Cells(), ". . . A_a2/. . . ./. . . .");
  EXPECT_EQ(rules->mapRoot->ChildCount() + rules->dragPanelTran->ChildCount(), 1u);
  Carry({4, 1}, Cell{1, 1});
  EXPECT_EQ(Cells(), "A_a2 . . ./. . . ./. . . .");
  ExpectAtHome(other);
}

TEST_F(MergeItemTest, CancelledDragDropsNothing) {
  const ItemRef one = Put("A_a1", {1, 1});
  Put("A_a1", {3, 1});
  Open();
  // The finger hovers over a second A_a1, where a release would merge the two. A cancel that was
  // handled like a release would therefore show up in the cells.
  const auto holdAndCancel = [this](const std::function<void()>& meanwhile) {
    Input::Press(0, PixelOf({1, 1}));
    Frame();
    Input::Move(0, PixelOf({3, 1}));
    Frame();
    meanwhile();
    Input::Cancel(0);
    Run(1);
  };
  holdAndCancel([] {});
  EXPECT_EQ(Cells(), "A_a1 . A_a1 ./. . . ./. . . .");
  ExpectAtHome(one);
  // The item leaves the board data in mid-drag, so it has no cell to return to.
  holdAndCancel([] { Board().itemDataDict.Remove({1, 1}); });
  EXPECT_FALSE(one->ItemGO) << "The view of an item that has left the board stays.";
}

// The finger goes down before CleanMap and comes up over the rebuilt board. This late release must
// not move the item, and what is left of the old drag must not block the new one.
TEST_F(MergeItemTest, BoardClosedDuringADragReopensComplete) {
  const ItemRef one = Put("A_a1", {1, 1});
  Open();
  Input::Press(0, PixelOf({1, 1}));
  Frame();
  Input::Move(0, PixelOf({2, 2}));
  Frame();
  EXPECT_TRUE(rules->hasItemDragging);
  rules->CleanMap();
  rules->SetMergeSystem({});
  Open();
  Input::Release(0, PixelOf({2, 2}));
  Frame();
  EXPECT_EQ(Cells(), "A_a1 . . ./. . . ./. . . .");
  ExpectAtHome(one);
  Carry({1, 1}, Cell{2, 2});
  EXPECT_EQ(Cells(), ". . . ./. A_a1 . ./. . . .");
}

TEST_F(MergeItemTest, MarksFollowTheStateOfTheItem) {
  const ItemRef pot = Put("ConA_1", {2, 2}), boxed = Put("A_a1", {4, 1});
  boxed->IsInBox = boxed->IsLocked = true;
  Open();
  // The item is both boxed and locked, but the box comes first; the lock shows once the box is
  // open.
  EXPECT_EQ(Marks(boxed).substr(0, 3), "Box");
  boxed->SetData_OpenBox(false);
  EXPECT_EQ(Marks(boxed), "Locked ");
  boxed->SetData_OpenPack();
  Run(0.4f);
  EXPECT_EQ(Marks(boxed), "");

  EXPECT_EQ(Marks(pot), "NeedEnergy ");
  // One charge of two items is used up after two outputs, so the clock appears. The 62 seconds
  // that follow cover the 60 seconds of recharging.
  for (int i = 0; i < 2; ++i) pot->SpawnOneItem_ByInfiniteContainer();
  EXPECT_EQ(Marks(pot), "Clock ");
  Run(62);
  EXPECT_EQ(Marks(pot), "NeedEnergy ");
  MergeTwoSystem::SetDoubleEnergy(true);
  EXPECT_EQ(Marks(pot), "DoubleEnergy ");
  // The item has 10 s to live. The time mark is checked after 1.1 s, and after 11.1 s in total the
  // item must be gone.
  pot->dieEndTime = Osprey::Timer::TimerSystem::ServerUtcNow().AddSeconds(10);
  Run(1.1f);
  EXPECT_EQ(Marks(pot), "DoubleEnergy TimeLeft ");
  Run(10);
  EXPECT_EQ(rules->mapRoot->ChildCount(), 1u) << "The item must disappear when its time is over.";
}

// The bird eats one A_a1 and then owes one output. Its dish stays hidden while that output is
// pending and returns once it has been spawned.
TEST_F(MergeItemTest, EaterShowsItsNextDishAfterItsOutputs) {
  Define("ConA_1", [](MergeItemDefinition& bird) {
    bird.CategoryType = Category::swallowC;
    bird.CanSpawnCountByOneCharge = bird.TotalChargeCount = 1;
    bird.swallowPondIdList = {"A_a1"};
    bird.swallowCountList = {1};
  });
  const ItemRef bird = Put("ConA_1", {2, 2});
  Open();
  const auto asksForFood = [&] {
    const Ref<Node> dish = bird->ItemGO->spriteRootTran->FindChild("A_a1");
    return dish && dish->Object().ActiveInScene();
  };
  EXPECT_TRUE(asksForFood());
  bird->SwallowMergeItem("A_a1");
  EXPECT_FALSE(asksForFood());
  bird->SpawnOneItem_BySwallowC();
  EXPECT_TRUE(asksForFood());
}

TEST_F(MergeItemTest, CellsShowWhatOrdersWant) {
  const auto order = std::make_shared<TaskOrder>();
  // The order wants two A_a1. The first alone is marked as partly done; when the second arrives,
  // the marks of both must change, not just those of the new item.
  order->needItems = {{"A_a1", 2, ""}};
  TaskOrderSystem::Instance().currentList = {order};
  const ItemRef one = Put("A_a1", {1, 1});
  Put("A_a2", {2, 1});
  Open();
  EXPECT_EQ(Marks(one), "TaskFinishPartly Wanted ");
  EXPECT_EQ(Marks(Board().itemDataDict.At({2, 1})), "")
      << "An item that no order needs must not be marked as wanted.";
  rules->CreateItem_InGridDirectly("A_a1", {4, 3}, true);
  Frame();
  EXPECT_EQ(Marks(one), "TaskFinish Ready ");
  EXPECT_EQ(Marks(Board().itemDataDict.At({4, 3})), "TaskFinish Ready ");
  Input::Press(0, PixelOf({1, 1}));
  Frame();
  Input::Move(0, PixelOf({2, 2}));
  Frame();
  EXPECT_EQ(Marks(one), "") << "The marks must be hidden while the item is dragged.";
  // The release moves the item to {2, 2}. Marks finds the cell through GridPos, so the check below
  // looks at the new cell.
  Input::Release(0, PixelOf({2, 2}));
  Run(1);
  EXPECT_EQ(Marks(one), "TaskFinish Ready ");
}

TEST_F(MergeItemTest, BubbleCanBeThrownAndSelectedUntilItBursts) {
  Define("A_a1", [](MergeItemDefinition& item) { item.BubbleDieOutputPrefab = "A_a2"; });
  rules->bubbleRoot = Scene::Create("Bubbles", *rules->mapRoot->Parent())->GetNode();
  Open();
  rules->CreateBubbleItem("A_a1", 60, Vec3(0));
  const ItemRef floating = Board().bubbleDataList.at(0);
  const Ref<Node> bubble = rules->bubbleRoot->Child(0);
  Run(0.1f);
  EXPECT_GT(bubble->LocalPosition().x, 0);
  Run(0.9f);
  // The throw aims past the corner of the permitted area, so the bubble must stop exactly at its
  // limits.
  Drag(MiddleOf(bubble->Object()), {1070, 1900});
  EXPECT_EQ(Vec2(bubble->LocalPosition()), Vec2(BubbleItem::Max_x, BubbleItem::Max_y));
  Run(20);
  Tap(MiddleOf(bubble->Object()));
  EXPECT_EQ(rules->currentSelectItemData, floating);
  // The bubble lasts 60 s. About 21 s have passed at the tap, and 41 more take it beyond its end
  // while it is still selected.
  Run(41);
  EXPECT_FALSE(rules->currentSelectItemData);
  EXPECT_TRUE(Board().bubbleDataList.empty());
  EXPECT_EQ(rules->bubbleRoot->ChildCount(), 0u);
  // The item left by the bubble may land on the board or in the reward box, so both places are
  // added up.
  EXPECT_EQ(Board().itemDataDict.Count() + RewardBoxManager::Instance().GetLeftRewardNum(Board().LevelName),
            1u);
}

TEST_F(MergeItemTest, DishRowShowsHowMuchWasEaten) {
  const ItemRef guest = MergeItemData::Create("ConA_1", {1, 1});
  guest->curSwallowItemDic.Set("A_a1", 2);
  guest->swallowedItemDic.Set("A_a1", 1);
  const auto row = AssetSystem::Instance().Instantiate("SwallowItem", rules->mapRoot)->Get<SwallowItem>();
  row->InitWithData(guest, "A_a1");
  Frame();
  EXPECT_EQ(row->_itemCout->GetText(), "1/2");
  guest->swallowedItemDic.Set("A_a1", 2);
  row->InitUI();
  EXPECT_TRUE(row->_itemComplete->ActiveInScene());
  // The guest doesn't ask for A_a2, so the row shows dashes. It is reused here and must also hide
  // the complete mark of the item before.
  row->InitWithData(guest, "A_a2");
  EXPECT_EQ(row->_itemCout->GetText(), "-/-");
  EXPECT_FALSE(row->_itemComplete->ActiveInScene());
}

TEST_F(MergeItemTest, UsedUpToolRemovesItsView) {
  Define("A_a3", [](MergeItemDefinition& tool) {
    tool.CanMove = true;
    tool.CategoryType = Category::universal;
  });
  Put("A_a3", {1, 1});
  Put("A_a1", {3, 2})->IsLocked = true;
  Open();
  Carry({1, 1}, Cell{3, 2});
  EXPECT_EQ(Cells(), ". . . ./. . A_a2 ./. . . .");
  EXPECT_EQ(rules->mapRoot->ChildCount(), 1u);
  // A view forgotten in the drag panel would escape the count of mapRoot above.
  EXPECT_EQ(rules->dragPanelTran->ChildCount(), 0u);
}

}  // namespace
}  // namespace tansy
