/*
 * Checks what an order card shows for the items at hand, and what happens when the player taps it.
 * The fixture opens the main board and empties the order list; the helpers then fill the storage
 * bag, make an order with its card, and turn the card's visible state into text. A card doesn't
 * follow changes of the bag by itself in these tests, so they refresh it, or leave it outdated on
 * purpose. Handing in runs over several seconds and is guarded by one flag that all cards share.
 */
#include <map>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/orders/cards/UI_TaskItem.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/assets/AssetSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

/// Tests the cards with the orders while the main board is open. The player's items are in the storage bag of
/// this board.
class UI_TaskItemTest : public GameTest {
 protected:
  UI_TaskItemTest() {
    boards.ChangeMergeLevelByLevelType(MergeLevelManager::MapName_Main);
    orders.currentList.clear();
  }

  // Registers the order in the order system as well as on the card, because handing in removes it
  // from there. Orders of earlier calls stay in the list until the next test.
  Ref<UI_TaskItem> Card(const std::string& needs, TaskOrderType type = TaskOrderType::TaskCoins,
                        int32_t index = 0, bool firstEnter = false) {
    const auto order = std::make_shared<TaskOrder>(4);
    order->orderType = type;
    order->needItems = MergeRewardItem::ParseList(needs);
    if (type != TaskOrderType::levelUp) order->rewardItem = {"coins", 120};
    order->figure_npc = "Figure_Man3";
    orders.currentList.push_back(order);
    const Ref<UI_TaskItem> card = AssetSystem::Instance()
                                      .Instantiate("UI_TaskItem", UISystem::Instance().topRootTran)
                                      ->Get<UI_TaskItem>();
    card->SetData(order, nullptr, index, firstEnter);
    card->RefreshUI();
    return card;
  }
  // Replaces the whole content of the bag instead of adding to it, so a test can also use this to
  // take items away.
  void Bring(const std::string& things) {
    boards.CurrentMapData->ResetStorePack();
    for (const MergeRewardItem& thing : MergeRewardItem::ParseList(things))
      for (int32_t i = 0; i < thing.num; ++i)
        boards.CurrentMapData->AddToStorePackList(MergeItemData::Create(thing.name, {0, 0}));
  }
  // Names the state of each visible place, then the width of the card, then "serve" if the button
  // shows. `bg3` is tested before `bg2`, so a place with both active reads "complete".
  static std::string Look(const UI_TaskItem& card) {
    std::string look;
    for (const Ref<UI_TaskItem_Item>& place : card.taskItems)
      if (place->Object().ActiveSelf())
        look += place->bg3->ActiveSelf() ? "complete " : place->bg2->ActiveSelf() ? "there " : "missing ";
    look += Format("{0}", card.rectTran->Size().x);
    return card.btn_finish->Object().ActiveSelf() ? look + " serve" : look;
  }

  MergeLevelManager& boards = MergeLevelManager::Instance();
  TaskOrderSystem& orders = TaskOrderSystem::Instance();
};

TEST_F(UI_TaskItemTest, CardShowsWhichItemsAreThere) {
  struct Case {
    const char *needs, *there, *look;
    TaskOrderType type = TaskOrderType::TaskCoins;
  };
  // Each piece of a need takes its own place: 2 of A_a8 and 1 of A_b8 fill three places, and with
  // a single A_a8 the second place is missing. One or two places give a width of 344, three give
  // 478. The need for 2000000000 makes sure that a huge count still ends at three places.
  for (const Case& one :
       std::vector<Case>{{"A_a8,1", "", "missing 344"},
                         {"A_a8,2;A_b8,1", "A_a8,1;A_b8,1", "there missing there 478"},
                         {"A_a8,1;A_b8,1", "A_a8,1;A_b8,1", "complete complete 344 serve"},
                         // The card shows three items at most, but the order needs all four.
                         {"A_a8,4", "A_a8,3", "there there there 478"},
                         {"A_a8,4", "A_a8,4", "complete complete complete 478 serve"},
                         {"A_a8,2000000000", "A_a8,1", "there missing missing 478"},
                         // A card that only announces new orders can't be handed in, although it needs no
                         // items.
                         {"", "", "344", TaskOrderType::levelUp}}) {
    Bring(one.there);
    EXPECT_EQ(Look(*Card(one.needs, one.type)), one.look) << one.needs << " of " << one.there;
  }
}

TEST_F(UI_TaskItemTest, TapOnAMedalOrCupExplainsIt) {
  const Ref<UI_TaskItem> card = Card("A_a8,1");
  card->GetNode().SetPosition({0, 0, 0});
  for (const int difficulty : {1, 2}) {
    card->taskOrder->difficulty = difficulty;
    // The badge follows the difficulty only after a refresh, so this must come before the tap.
    card->RefreshUI();
    Frame();
    Tap(*card->difficultyBadges[static_cast<size_t>(difficulty)]);
    Run(0.1f);
    EXPECT_EQ(Object("UI_TextTip/t_Tip")->Get<Text>()->GetText(),
              Texts::English(Format("OrderBadge/{0}", difficulty)));
    Run(5);
  }
}

TEST_F(UI_TaskItemTest, VisitorThatCanBeServedAtOnceStillSpeaks) {
  Bring("A_a9,1");
  const Ref<UI_TaskItem> card = Card("A_a9,1");
  EXPECT_FALSE(card->t_Words->Object().ActiveSelf()) << "An ordinary customer must say nothing.";
  // The id of the order is what makes this customer speak; the items are the same as before.
  card->taskOrder->itemTaskID = "order_auto_wreath";
  card->RefreshUI();
  EXPECT_TRUE(card->t_Words->Object().ActiveSelf());
  EXPECT_EQ(card->t_Words->GetText(), "Is the queen in?");
  Bring("");
  card->RefreshUI();
  EXPECT_FALSE(card->t_Words->Object().ActiveSelf())
      << "While an item is missing, the words must be in their usual place, not in `t_Words`.";
}

TEST_F(UI_TaskItemTest, OrderWhoseItemsWereSoldCantBeHandedIn) {
  Bring("A_a8,1");
  const Ref<UI_TaskItem> card = Card("A_a8,1");
  // The card isn't refreshed here, so it still offers to serve when it is clicked. The click
  // itself must count the items again, refuse, and bring the card up to date.
  Bring("");
  card->OnButtonClick();
  EXPECT_TRUE(orders.HasTaskOrder(card->taskOrder));
  EXPECT_EQ(Look(*card), "missing 344");
  EXPECT_FALSE(card->readyBg->ActiveSelf());
  EXPECT_FALSE(*UI_TaskItem::InFinishingTaskTween);
}

TEST_F(UI_TaskItemTest, OnlyOneOrderIsHandedInAtATime) {
  // The second round destroys the card in the middle of its animation. The shared flag must be
  // cleared then too, or no other order could be handed in afterwards.
  for (const bool cardStays : {true, false}) {
    Bring("A_a8,1;A_b8,1");
    const Ref<UI_TaskItem> first = Card("A_a8,1"), second = Card("A_b8,1");
    first->OnButtonClick();
    // This click comes while the first order is still being handed in, so it must change nothing:
    // the second order stays open and its A_b8 is still there at the end.
    second->OnButtonClick();
    EXPECT_TRUE(*UI_TaskItem::InFinishingTaskTween);
    EXPECT_FALSE(orders.HasTaskOrder(first->taskOrder));
    EXPECT_TRUE(orders.HasTaskOrder(second->taskOrder));
    Run(0.5f);
    if (!cardStays) first->Object().Destroy();
    Run(4);
    EXPECT_FALSE(*UI_TaskItem::InFinishingTaskTween);
    EXPECT_EQ(boards.CurrentMapData->CountItems("A_a8"), 0);
    EXPECT_EQ(boards.CurrentMapData->CountItems("A_b8"), 1);
  }
}

TEST_F(UI_TaskItemTest, CustomersEnterOneAfterAnotherAndSmileAtAvailableItems) {
  Bring("A_a8,1");
  // The first customer finds one of two items and smiles, while the third finds none and stays
  // idle. Their indexes 0 and 2 set the delay: 0.15 seconds for the first and 0.15 more per index,
  // so 0.45 for the third.
  const std::map<std::string, Ref<UI_TaskItem>> cards{
      {"first", Card("A_a8,1;A_b8,1", TaskOrderType::TaskCoins, 0, true)},
      {"third", Card("A_b8,1", TaskOrderType::TaskCoins, 2, true)}};
  std::map<std::string, TaskItemNPCState> last;
  for (const auto& [name, card] : cards) card->taskItemNPCAnim->CheckNPCState(false);
  for (int frame = 0; frame < 240; ++frame) {
    Frame();
    for (const auto& [name, card] : cards) {
      const TaskItemNPCState state = card->taskOrder->npcState;
      // Notes a state only when it differs from the one before. A card's entry in `last` starts at
      // the zero value of the enum, so a card that is still in that state adds no note.
      if (std::exchange(last[name], state) == state) continue;
      // The integer division rounds down to steps of 5 hundredths: after 9 frames, 9 / 3 * 5 = 15,
      // noted as 0.15. From half a second on the time is left out, so only the order of the later
      // states is compared.
      const int hundredths = (frame + 1) / 3 * 5;
      Note(name + " " + std::string(EnumText(state)) + (hundredths < 50 ? Format(" 0.{0}", hundredths) : ""));
    }
  }
  EXPECT_EQ(happened, (std::vector<std::string>{"first Enter 0.15", "third Enter 0.45", "first StartSmile",
                                                "third Idle", "first Smile"}));
}

}  // namespace
}  // namespace tansy
