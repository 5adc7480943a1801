/*
 * Plays the main board's screen by taps, drags and waiting, and compares what it shows with the
 * data behind it. The fixture holds the current board, so a test can put items on it or fill the
 * bag, the reward box and the list of orders, and then open UIPanel_Merge. Some changes are made
 * while the screen is open, to check that items, order cards and bag slots follow the data. Others
 * happen during an animation, such as closing or a hand-in, when some taps must be ignored. Setup
 * that the screen reads while it opens has to come before Show.
 */
#include <algorithm>

#include "engine/core/Scene.h"
#include "engine/core/Screen.h"
#include "engine/input/Input.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/board/bags/StoreItem.h"
#include "game/board/bags/UIPanel_Store.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/view/MergeGrid.h"
#include "game/board/view/MergeItem.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/goals/daily/UI_NewDailyTask.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/orders/cards/UI_TaskItem.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/GameTest.h"
#include "support/MainBoard.h"

namespace tansy {
namespace {

class BoardScreenTest : public GameTest, protected MainBoard {
 protected:
  /// Makes the main board the current one, and empties it.
  BoardScreenTest() {
    MergeLevelManager& boards = MergeLevelManager::Instance();
    // The fixture and the manager share this one object, so whatever a test changes through
    // `board` is what the screen works with.
    board = boards.CurrentMapData = boards.totalMapDataDict.At(MergeLevelManager::MapName_Main);
    board->itemDataDict.Clear();
  }

  // Orders made here differ in type and needs, while the reward is the same 5 coins each time. A
  // test can therefore tell which of these two properties caused a result.
  static TaskOrderRef Order(TaskOrderType type, std::vector<MergeRewardItem> needs) {
    const auto order = std::make_shared<TaskOrder>(1);
    order->orderType = type;
    order->needItems = std::move(needs);
    order->rewardItem = {"coins", 5, ""};
    return order;
  }

  std::shared_ptr<MergeMapData> board;
};

TEST_F(BoardScreenTest, ShowsItemsOnTheirCellsAndGivesThoseOfTheRewardBox) {
  Put("A_a1", {1, 1});
  const auto boxed = Put("A_a1", {7, 9});
  boxed->IsInBox = true;
  boxed->OpenBoxLimit = 1;
  RewardBoxManager::Instance().rewardItemDic[board->LevelName] = {"A_a1", "A_a2"};

  // The board opens boxes only if tutorials are on.
  UI_TutorManager::OpenTutor();
  // With tutorials on, these lessons would start on their own. Recording them as done before the
  // screen opens leaves the taps below to the board.
  for (const char* const lesson : {"FirstEnterMergePage", "FirstTakeOutItem"})
    Osprey::SaveData::SaveUtils::SetBool(std::string("Tutorial_") + lesson, true);
  const Ref<UIPanel_Merge> screen = Show<UIPanel_Merge>();
  EXPECT_EQ(screen->t_LeftSpawn->GetText(), "2");
  Tap(screen->btn_spawn->Object());
  Run(2);
  EXPECT_EQ(screen->t_LeftSpawn->GetText(), "1");
  EXPECT_FALSE(boxed->IsInBox)
      << "The item's box must open, because the player has already reached its level.";
  UI_TutorManager::CloseTutor();
  // Two items were put on the board and one came out of the reward box, which makes three.
  ASSERT_EQ(board->itemDataDict.Count(), 3u);
  for (const auto& [cell, item] : board->itemDataDict) {
    ASSERT_TRUE(item->ItemGO) << cell.ToString();
    // The cell's own position is the reference, so this fails for a view that stopped on its way
    // or landed on another cell.
    const Vec3 home = board->gridDataDict.At(cell).GridGO->GetNode().Position();
    EXPECT_LT(glm::length(item->ItemGO->GetNode().Position() - home), 0.01f) << cell.ToString();
  }
  Tap(screen->btn_spawn->Object());
  Run(2);
  EXPECT_FALSE(screen->btn_spawn->Object().ActiveInScene()) << "The empty reward box must leave the strip.";

  Tap(screen->btn_Close->Object());
  Run(1);
  EXPECT_FALSE(screen->Object().ActiveInScene());
  // Closing has to remove the views of the items as well, or they would be there twice after the
  // next opening.
  EXPECT_EQ(screen->mergeController->mapRoot->ChildCount(), 0u);
}

TEST_F(BoardScreenTest, RewardsFlyToWhereTheRewardBoxAppears) {
  const Ref<UIPanel_Merge> screen = Show<UIPanel_Merge>();
  // The target is read while the button is still hidden, because rewards start flying before the
  // reward box appears. It must already be the place where the button ends up.
  const Vec3 target = GameManager::Instance()->GetGoodsTagetPos();
  RewardBoxManager::Instance().AddRewardItem(board->LevelName, {"A_a1", 1, ""}, true);
  Run(2);
  ASSERT_TRUE(screen->btn_spawn->Object().ActiveInScene());
  EXPECT_LT(glm::length(screen->btn_spawn->GetNode().Position() - target), 0.01f);
}

TEST_F(BoardScreenTest, GeneratorReactsToEachTapWhileItsItemsFly) {
  Put("ConA_4", {4, 5});
  Show<UIPanel_Merge>();
  const Vec2 generator = MiddleOf(board->gridDataDict.At({4, 5}).GridGO->Object());
  Tap(generator);
  // The tap before the loop selects the generator, and each of these eight taps makes an item,
  // although earlier ones are still in flight. With the generator itself that gives 1 + 8 = 9
  // items.
  for (int i = 0; i < 8; ++i) {
    Tap(generator);
    Run(0.1f);
  }
  EXPECT_EQ(board->itemDataDict.Count(), 9u);
}

TEST_F(BoardScreenTest, BoardReopenedWhileItClosesIsComplete) {
  const auto item = Put("A_a1", {1, 1});
  const Ref<UIPanel_Merge> screen = Show<UIPanel_Merge>();
  // The waits reach from the very moment of the tap to 0.3 seconds later, so that the board is
  // reopened at different stages of closing.
  for (const float seconds : {0.0f, 0.05f, 0.15f, 0.3f}) {
    SCOPED_TRACE(seconds);
    Tap(screen->btn_Close->Object());
    Run(seconds);
    MergeLevelManager::Instance().ShowMergePanelByLevelType(board->LevelName);
    Run(2);
    EXPECT_TRUE(screen->Object().ActiveInScene());
    EXPECT_EQ(MergeLevelManager::Instance().CurrentMapData, board);
    // One child means that the item's view is neither missing nor doubled after closing and
    // opening have overlapped.
    EXPECT_EQ(screen->mergeController->mapRoot->ChildCount(), 1u);
    Tap(MiddleOf(board->gridDataDict.At({1, 1}).GridGO->Object()));
    EXPECT_EQ(screen->mergeController->currentSelectItemData, item);
  }
}

TEST_F(BoardScreenTest, BoardStaysOpenDuringAHandInAndNewCardsWait) {
  Osprey::SaveData::SaveUtils::SetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2, true);
  Put("A_a1", {1, 1});
  std::vector<TaskOrderRef>& orders = TaskOrderSystem::Instance().currentList;
  orders = {Order(TaskOrderType::TaskCoins, {{"A_a1", 1, ""}})};
  const Ref<UIPanel_Merge> screen = Show<UIPanel_Merge>();
  orders.front()->taskItemGO->OnButtonClick();
  Run(0.5f);
  // This makes sure that the hand-in is still running. Without it, the checks below could pass
  // simply because the animation was already over.
  ASSERT_TRUE(*UI_TaskItem::InFinishingTaskTween);
  const TaskOrderRef visitor = Order(TaskOrderType::TaskCoins, {{"A_a3", 1, ""}});
  orders.push_back(visitor);
  screen->ResetTaskItem();
  // A new order gets no card while another one is being handed in, even if the cards are reset
  // explicitly.
  EXPECT_FALSE(visitor->taskItemGO);
  Tap(screen->btn_Close->Object());
  // Five seconds are enough for the hand-in to end. The tap on "Close" must have been dropped, not
  // postponed, and the waiting order must have received its card without another call.
  Run(5);
  EXPECT_TRUE(screen->Object().ActiveInScene());
  EXPECT_TRUE(visitor->taskItemGO);

  Input::PressBack();
  Run(1);
  EXPECT_TRUE(screen->Object().ActiveInScene()) << "The back key must do nothing on the board.";
  Tap(screen->btn_Close->Object());
  Run(1);
  EXPECT_FALSE(screen->Object().ActiveInScene());
  screen->ResetTaskItem();
  EXPECT_FALSE(visitor->taskItemGO) << "A card was created while the board is closed.";
}

TEST_F(BoardScreenTest, SpecialOrdersComeFirstThenTheMostComplete) {
  const Ref<UIPanel_Merge> screen = Show<UIPanel_Merge>();
  Put("A_a1", {1, 1});
  const TaskOrderRef complete = Order(TaskOrderType::TaskCoins, {{"A_a1", 1, ""}});
  // A special order comes first even if nothing for it is on the board: its A_a3 is missing here,
  // while `complete` has all it needs.
  const TaskOrderRef special = Order(TaskOrderType::frenzy, {{"A_a3", 1, ""}});
  const TaskOrderRef partly = Order(TaskOrderType::TaskCoins, {{"A_a1", 2, ""}});
  const TaskOrderRef nothing = Order(TaskOrderType::TaskCoins, {{"A_a3", 1, ""}});
  // The orders go in back to front, so the expected result can't come from leaving the list as it
  // is.
  TaskOrderSystem::Instance().currentList = {nothing, partly, complete, special};
  screen->ResetTaskItem();
  const auto shown = [&screen] {
    std::vector<TaskOrderRef> orders;
    for (const Ref<UI_TaskItem>& card : screen->currentTaskList) orders.push_back(card->taskOrder);
    return orders;
  };
  EXPECT_EQ(shown(), (std::vector{special, complete, partly, nothing}));

  // This item completes `nothing`, which now has 1 of 1 and overtakes `partly` with 1 of 2. No
  // reset is called here, because the screen has to notice the change by itself.
  Put("A_a3", {2, 1});
  Run(0.1f);
  EXPECT_EQ(shown(), (std::vector{special, complete, nothing, partly}))
      << "The cards were not sorted again after the board has changed.";
}

TEST_F(BoardScreenTest, EnoughOrderCardsAreVisibleBesideTheOtherButtons) {
  // The coins and the daily tasks bring up the other buttons of this row, which leave less room
  // for the cards. The check after opening confirms that both are there.
  Currencies::Add(CurrencyID::Coins, 10000, "test", false);
  NewDailyTaskSystem::Instance().IsDailyTaskOpen = true;
  TaskOrderSystem::Instance().currentList = {
      Order(TaskOrderType::TaskCoins, {{"A_a5", 1, ""}, {"A_a3", 2, ""}}),
      Order(TaskOrderType::TaskCoins, {{"A_a3", 1, ""}}), Order(TaskOrderType::TaskCoins, {{"A_a4", 1, ""}}),
      Order(TaskOrderType::TaskCoins, {{"A_a6", 1, ""}})};
  for (const auto& [height, customers] : {std::pair(1920, 2.5f), std::pair(2400, 2.5f)}) {
    Screen::SetSize(1080, height);
    const Ref<UIPanel_Merge> screen = Show<UIPanel_Merge>();
    Run(1);
    EXPECT_TRUE(screen->Btn_TaskComplete->Object().ActiveInScene() && screen->uI_NewDailyTask);
    float seen = 0;
    for (const Ref<UI_TaskItem>& card : screen->currentTaskList) {
      // The card's size is in units of the scaled list, so it needs the list's scale before it can
      // be compared with positions on the 1080 wide screen.
      const float width = card->rectTran->Size().x * screen->taskScrollview->GetNode().LocalScale().x;
      // Adds the part of the card that lies left of the screen's right edge, from 0 to 1. For a
      // card 200 wide, a middle at 980 gives 100 / 200 + 0.5 = 1, a middle at 1080 gives 0.5, and
      // one at 1180 gives 0.
      seen += std::clamp((1080 - MiddleOf(card->Object()).x) / width + 0.5f, 0.0f, 1.0f);
    }
    EXPECT_GE(seen, customers) << height;
    // The panel is hidden before the next height is set, so that it is opened anew for that size.
    UISystem::Instance().HideUI(screen);
    Run(1);
  }
}

TEST_F(BoardScreenTest, ButtonsAreDisabledDuringAHandIn) {
  // The single reward shows whether a tap on the box got through: the board stays empty while the
  // flag is set, and holds one item after the same tap without the flag.
  RewardBoxManager::Instance().rewardItemDic[board->LevelName] = {"A_a1"};
  const Ref<UIPanel_Merge> screen = Show<UIPanel_Merge>();
  *UI_TaskItem::InFinishingTaskTween = true;
  for (const Ref<Button>& button : {screen->btn_spawn, screen->btn_OpenStore, screen->btn_Close})
    Tap(button->Object());
  Run(1);
  EXPECT_TRUE(board->itemDataDict.Empty());
  EXPECT_TRUE(screen->Object().ActiveInScene());
  EXPECT_FALSE(Scene::Find("UIPanel_Store"));
  *UI_TaskItem::InFinishingTaskTween = false;
  Tap(screen->btn_spawn->Object());
  EXPECT_EQ(board->itemDataDict.Count(), 1u);
}

TEST_F(BoardScreenTest, CardPackThatCantBeTakenDoesntBlockTheRewardBox) {
  // The definition is copied, so the change of category stays in this copy. Set then puts it in
  // place of the one registered under that name.
  const auto card = std::make_shared<MergeItemDefinition>(*MergeItemDefinition::Find("A_a2"));
  card->CategoryType = MergeItemCategoryType::cardpack;
  MergeItemDefinition::TotalDefinitionsDict->Set(card->PrefabName, card);
  CollectCardSystem::Instance().collectActivityState = ActivityModuleState::Success;
  RewardBoxManager::Instance().rewardItemDic[board->LevelName] = {"A_a2", "A_a1"};
  const Ref<UIPanel_Merge> screen = Show<UIPanel_Merge>();
  // This tap takes nothing, but it makes the box offer the next item, A_a1. The second tap then
  // takes that one, and 2 - 1 = 1 reward is left.
  Tap(screen->btn_spawn->Object());
  EXPECT_TRUE(board->itemDataDict.Empty());
  EXPECT_EQ(screen->RewardBoxName, "A_a1");
  Tap(screen->btn_spawn->Object());
  ASSERT_EQ(board->itemDataDict.Count(), 1u);
  EXPECT_EQ(RewardBoxManager::Instance().GetLeftRewardNum(board->LevelName), 1)
      << "The card pack must stay in the reward box.";
}

TEST_F(BoardScreenTest, RewardBoxTutorialStartsOnceAnItemCanBeTaken) {
  UI_TutorManager::OpenTutor();
  // The lesson about entering the board is marked as done, so a tutorial that starts below is the
  // one about the reward box.
  Osprey::SaveData::SaveUtils::SetBool(Consts::SaveKey_Tutorial_FirstEnterMergePage, true);
  // A box that holds nothing but this item must not start the lesson, since there is nothing to
  // take out yet.
  RewardBoxManager::Instance().rewardItemDic[board->LevelName] = {"FromLater"};
  Show<UIPanel_Merge>();
  EXPECT_FALSE(UI_TutorManager::IsTutoring());
  UISystem::Instance().ShowUI("UIPanel_PiggyBank", UIShowLayer::Popup);
  Run(1);
  // Now there is an item to take, but the lesson has to wait until the popup that was opened above
  // is closed again.
  RewardBoxManager::Instance().AddRewardItem(board->LevelName, {"A_a1", 1, ""}, true);
  Run(0.1f);
  EXPECT_FALSE(UI_TutorManager::IsTutoring())
      << "The tutorial started although a panel covers the reward box.";
  UISystem::Instance().ExitUI();
  Run(1);
  EXPECT_TRUE(UI_TutorManager::IsTutoring());
}

TEST_F(BoardScreenTest, RestoredSaveReplacesTheShownItems) {
  const Ref<UIPanel_Merge> screen = Show<UIPanel_Merge>();
  const auto old = Put("A_a1", {1, 1});
  // The item was added after the screen had opened, so its view has to be requested here.
  // Otherwise there would be no old view whose removal could be checked.
  screen->mergeController->CreateItem_WithData(old);
  board->Save();
  MergeLevelManager& boards = MergeLevelManager::Instance();
  boards.InitManager();
  // Loading builds a new board object, while `board` still refers to the old one. From here on,
  // the test must read the items through the manager.
  ASSERT_NE(boards.CurrentMapData, board);
  const auto& items = boards.CurrentMapData->itemDataDict;
  ASSERT_EQ(items.Count(), 1u);
  EXPECT_TRUE(items.At({1, 1})->ItemGO);
  EXPECT_EQ(screen->mergeController->mapRoot->ChildCount(), 1u)
      << "The view of the old item is still on the board.";
}

TEST_F(BoardScreenTest, OnlyTheCellOfARequestedItemIsMarked) {
  Put("A_a1", {1, 1});
  TaskOrderSystem::Instance().currentList = {Order(TaskOrderType::TaskCoins, {{"A_a1", 1, ""}})};
  Show<UIPanel_Merge>();
  std::string marked;
  // The places of all marked cells are joined into one text. The comparison therefore fails both
  // if the right cell has no mark and if a further cell has one.
  for (const auto& [place, cell] : board->gridDataDict)
    if (cell.GridGO->GetNode().FindChild("ItemState_TaskFinish")) marked += place.ToString();
  EXPECT_EQ(marked, (Osprey::IntVector2{1, 1}.ToString()));
}

TEST_F(BoardScreenTest, ItemsGivenToACustomerLeaveTheBag) {
  for (const char* name : {"A_a1", "A_a2"}) board->AddToStorePackList(MergeItemData::Create(name, {1, 1}));
  const Ref<UIPanel_Merge> screen = Show<UIPanel_Merge>();
  // The slot is fetched before its item is given away, to keep hold of it while the strip has not
  // been updated yet.
  const Ref<StoreItem> served = screen->StoreStrip->AllInChildren<StoreItem>().front();
  MergeLevelManager::Instance().RemoveDateFromMap(board->LevelName, {{"A_a1", 1, ""}}, true, false);
  PointerEvent tap;
  // The event goes straight to the outdated slot, with no frame in between. The item already
  // belongs to the customer, so it must not appear on the board as well.
  served->OnTap(tap);
  EXPECT_TRUE(board->itemDataDict.Empty());
  Run(0.1f);
  EXPECT_EQ(screen->StoreStrip->AllInChildren<StoreItem>().size(), 1u);
  EXPECT_EQ(screen->t_StoreCount->GetText(), "1/5");

  const Ref<UIPanel_Store> bag = Show<UIPanel_Store>();
  EXPECT_EQ(bag->storeItemList.size(), 1u);
  // The same has to work while the bag's own panel is open: its last entry must vanish without
  // reopening the panel.
  MergeLevelManager::Instance().RemoveDateFromMap(board->LevelName, {{"A_a2", 1, ""}}, true, false);
  Run(0.1f);
  EXPECT_TRUE(bag->storeItemList.empty());
}

TEST_F(BoardScreenTest, ToolFliesIntoTheBag) {
  const auto tool = Put("Joker", {4, 5});
  const Ref<UIPanel_Merge> screen = Show<UIPanel_Merge>();
  const Vec2 place = MiddleOf(board->gridDataDict.At({4, 5}).GridGO->Object());
  Tap(place);
  Run(0.5f);
  // The reference is kept from before the tap because it turns false when the view is destroyed,
  // and this is what ends the loop below.
  const Ref<MergeItem> view = tool->ItemGO;
  Tap(place);
  // The bag has the tool at once, before the flight is over, so the data doesn't depend on the
  // animation.
  EXPECT_EQ(board->toolsPackList.size(), 1u);
  Vec3 last(0);
  while (view) {
    // The position is stored on each frame because it can't be read any more once the view is
    // gone. The last one stored is where the flight ended.
    last = view->GetNode().Position();
    Frame();
  }
  EXPECT_LT(glm::distance(last, screen->mergeController->PlaceOfBags()), 0.3f);
}

TEST_F(BoardScreenTest, ItemDraggedOutOfTheBagComesBackOnce) {
  for (const char* name : {"A_a1", "A_a2"}) board->AddToStorePackList(MergeItemData::Create(name, {1, 1}));
  const Ref<UIPanel_Merge> screen = Show<UIPanel_Merge>();
  const Vec2 place = MiddleOf(screen->StoreStrip->AllInChildren<StoreItem>().front()->Object());
  Input::Press(0, place);
  // The pointer moves 90 units upwards in ten steps with a frame before each, so that the strip
  // sees a drag and not a jump.
  for (int way = 0; way < 100; way += 10) {
    Frame();
    Input::Move(0, place + Vec2(0, way));
  }
  // The bag changes in the middle of the drag. The dragged item must return as one slot beside the
  // others, which makes 2 + 1 = 3.
  board->AddToStorePackList(MergeItemData::Create("A_a3", {1, 1}));
  Frame();
  Input::Move(0, place);
  Input::Release(0, place);
  Run(1);
  EXPECT_EQ(screen->StoreStrip->AllInChildren<StoreItem>().size(), 3u);
}

TEST_F(BoardScreenTest, StripLetsThePlayerTakeSeveralItemsAndThenLookAtTheLast) {
  for (const char* name : {"A_a1", "A_a2", "A_a3", "A_a4", "A_a5"})
    board->AddToStorePackList(MergeItemData::Create(name, {1, 1}));
  const Ref<UIPanel_Merge> screen = Show<UIPanel_Merge>();
  const Vec2 place = MiddleOf(screen->StoreStrip->AllInChildren<StoreItem>().front()->Object());
  // The place stays the same because the remaining items move up into the first slot. Four taps
  // take A_a1 to A_a4 and leave one of the five in the bag.
  for (int i = 0; i < 4; ++i) {
    Tap(place);
    Run(0.6f);
  }
  EXPECT_EQ(board->itemDataDict.Count(), 4u);
  ASSERT_EQ(board->storePackList.size(), 1u);
  // The strip stays available between quick taps and gives way to the text about the last item
  // after this pause.
  Run(1);
  EXPECT_FALSE(screen->StoreStrip->ActiveSelf()) << "The strip covers the text about the item.";
  EXPECT_TRUE(screen->btn_Sell->Object().ActiveInScene());
  EXPECT_EQ(screen->mergeController->currentSelectItemData->PrefabName, "A_a4");
}

TEST_F(BoardScreenTest, StoredItemsShowBelowTheBoardWhileNothingIsSelected) {
  board->AddToStorePackList(MergeItemData::Create("A_a1", {1, 1}));
  board->AddToStorePackList(MergeItemData::Create("A_a2", {1, 1}));
  const Ref<UIPanel_Merge> screen = Show<UIPanel_Merge>();
  const auto slots = screen->StoreStrip->AllInChildren<StoreItem>();
  ASSERT_EQ(slots.size(), 2u);
  EXPECT_EQ(slots.front()->GetNode().Parent()->ChildCount(), 5u)
      << "The free slots of the bag are not shown.";
  // Fills every cell, so that an item from the bag has nowhere to go and must stay where it is.
  for (const auto& [cell, grid] : board->gridDataDict)
    board->itemDataDict.Set(cell, MergeItemData::Create("A_a1", cell));
  Tap(slots.front()->Object());
  EXPECT_EQ(board->storePackList.size(), 2u) << "An item left the bag although the board was full.";
  board->itemDataDict.Clear();
  Run(1);
  Tap(slots.front()->Object());
  Run(1);
  EXPECT_EQ(board->itemDataDict.At({1, 1})->PrefabName, "A_a1");
  ASSERT_EQ(board->storePackList.size(), 1u);
  Tap(board->itemDataDict.At({1, 1})->ItemGO->Object());
  Run(0.1f);
  EXPECT_FALSE(screen->StoreStrip->ActiveSelf())
      << "The bag must be hidden while the info bar shows an item.";
  // A tap on an empty cell ends the selection, which brings the strip back.
  Tap(board->gridDataDict.At({4, 5}).GridGO->Object());
  Run(0.1f);
  EXPECT_TRUE(screen->StoreStrip->ActiveSelf());
  const auto left = screen->StoreStrip->AllInChildren<StoreItem>();
  ASSERT_EQ(left.size(), 1u);
  // The strip is too short to scroll, so a drag that begins sideways takes the item out, too.
  Drag(MiddleOf(left.front()->Object()), MiddleOf(board->gridDataDict.At({7, 7}).GridGO->Object()));
  Run(1);
  ASSERT_TRUE(board->itemDataDict.Has({7, 7}));
  EXPECT_EQ(board->itemDataDict.At({7, 7})->PrefabName, "A_a2");
  EXPECT_TRUE(board->storePackList.empty());
}

}  // namespace
}  // namespace tansy
