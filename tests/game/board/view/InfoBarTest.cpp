/*
 * Tests the buttons that the info bar offers for the selected item: selling, revoking a sale,
 * unlocking, skipping a waiting time and opening a box. A test puts items on the board, opens the
 * screen, selects an item and presses a button, and then compares the board with the player's
 * coins and gems. Several buttons take each other's place after a tap, so many tests depend on the
 * time between taps. Quick or repeated taps must not sell, revoke or pay by accident, while
 * deliberate ones must work.
 */
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/tips/UIPanel_FixSell.h"
#include "game/board/view/MergeGrid.h"
#include "game/board/view/MergeItem.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"
#include "support/MainBoard.h"

namespace tansy {
namespace {

using Osprey::Timer::TimerSystem;

/// Tests the info bar below the main board. The board is empty until a test puts items on it.
class InfoBarTest : public GameTest, protected MainBoard {
 protected:
  InfoBarTest() {
    MergeLevelManager& boards = MergeLevelManager::Instance();
    boards.CurrentMapData = boards.totalMapDataDict.At(MergeLevelManager::MapName_Main);
    Board().itemDataDict.Clear();
  }

  // Has to run before Select, Press and Advice, which all use `screen`.
  void Open() { screen = Show<UIPanel_Merge>(); }
  // Selects through the controller instead of a tap on the board, so the time since the last tap
  // is under the test's control.
  void Select(const ItemRef& item) {
    screen->mergeController->SetCurrentSelectData(item);
    Frame();
  }
  /// Waits a moment, as a player does who looks at the result of the last tap, and then taps the button.
  void Press(const Ref<Button>& button) {
    // The pause is long enough for the bar to take the tap as a new one in most cases. Tests of
    // hasty players call Tap directly with shorter pauses.
    Run(0.6f);
    Tap(button->Object());
  }
  std::string Advice() const { return screen->showTip_ItemDescribe->GetText(); }

  Ref<UIPanel_Merge> screen;
};

TEST_F(InfoBarTest, SaleHappensOnceAndCanBeRevokedForItsCoins) {
  const ItemRef flower = Put("A_a6", {1, 1});
  const int32_t value = flower->Definition->SellValue.value();
  Open();
  Select(flower);
  Press(screen->btn_Sell);
  // Asks for the same sale again. The item is gone by now, so the coins must still equal one price
  // and not two.
  screen->FixSellItem();
  EXPECT_EQ(Currencies::Coins(), value);
  EXPECT_FALSE(At({1, 1}));
  EXPECT_FALSE(flower->ItemGO);

  // Taps on free cells must not take the button away.
  for (const Cell free : {Cell(1, 1), Cell(4, 5)}) Tap(Board().gridDataDict.At(free).GridGO->Object());
  Press(screen->btn_RevokeSell);
  // Follows the revoking tap without a pause, as the second half of a double tap, at a time when
  // "Sell" is back.
  Tap(screen->btn_Sell->Object());
  EXPECT_EQ(Currencies::Coins(), 0);
  EXPECT_EQ(At({1, 1}), flower) << "The second tap of a double tap sold the item again.";
  EXPECT_TRUE(flower->ItemGO);
  EXPECT_FALSE(screen->btn_RevokeSell->Object().ActiveInScene());

  // Sell the item, and spend one of the coins. The player can't pay back the whole price now, so the sale
  // can't be revoked.
  Press(screen->btn_Sell);
  // The balance is now one coin below the price, so revoking has to fail without taking coins or
  // returning the item.
  Currencies::Spend(CurrencyID::Coins, 1, "");
  Press(screen->btn_RevokeSell);
  EXPECT_EQ(Currencies::Coins(), value - 1);
  EXPECT_FALSE(At({1, 1}));

  EXPECT_TRUE(screen->mergeController->IsRevoking());
  screen->RefreshSelectItemInfo();
  EXPECT_FALSE(screen->mergeController->IsRevoking())
      << "The sale can still be revoked after the info bar was refreshed.";
}

TEST_F(InfoBarTest, RevokedSaleFindsAFreeCellBesideANewItem) {
  const ItemRef sprout = Put("A_a1", {1, 1});
  Open();
  Select(sprout);
  Press(screen->btn_Delete);
  // Occupies the cell from which the sprout was removed. Revoking must not overwrite the new item,
  // so the sprout gets another cell, and its GridPos tells which.
  const ItemRef other = Put("A_a2", {1, 1});
  Press(screen->btn_RevokeSell);
  EXPECT_EQ(At({1, 1}), other);
  EXPECT_EQ(At(sprout->GridPos), sprout);
  EXPECT_EQ(Board().itemDataDict.Count(), 2u);
}

TEST_F(InfoBarTest, RareItemIsSoldOnlyAfterAQuestion) {
  const ItemRef flower = Put("A_a6", {1, 1});
  // Works on a copy, because changing the shared definition would make other items of this kind
  // rare, too.
  auto rare = std::make_shared<MergeItemDefinition>(*flower->Definition);
  rare->RarityType = ItemRarityType::Rare;
  flower->Definition = rare;
  Open();
  Select(flower);
  // Presses "Sell" and returns the question that opens. The wait gives the panel time to appear,
  // and the expectation fails if it doesn't.
  const auto ask = [&] {
    Press(screen->btn_Sell);
    Run(1);
    Ref<UIPanel_FixSell> question;
    EXPECT_TRUE(UISystem::Instance().TryGetUI("UIPanel_FixSell", question));
    return question;
  };
  Tap(ask()->Btn_Cancel->Object());
  Run(1);
  EXPECT_EQ(At({1, 1}), flower);
  const Ref<UIPanel_FixSell> question = ask();
  const ItemRef other = Put("A_a5", {2, 1});
  // Changes the selection while the question about the flower is still open. Confirming it must
  // then leave the newly selected item alone.
  Select(other);
  Tap(question->Btn_FixSell->Object());
  Run(1);
  EXPECT_EQ(At({2, 1}), other) << "An item was sold about which the player was not asked.";
  Select(flower);
  Tap(ask()->Btn_FixSell->Object());
  Run(1);
  EXPECT_FALSE(At({1, 1}));
  EXPECT_TRUE(screen->btn_RevokeSell->Object().ActiveInScene());
}

TEST_F(InfoBarTest, ClearingACooldownCostsThePriceThatIsShown) {
  const ItemRef house = Put("ConA_4", {1, 1});
  // Uses up the generator's charges and lets its waiting time end after the given number of
  // seconds.
  const auto rest = [&](double seconds) {
    house->chargeRemainUseTimes = house->totalChargedCount = 0;
    house->ChargeFinishDate = TimerSystem::UtcNow().AddSeconds(seconds);
  };
  rest(240);
  Open();
  Select(house);
  const int32_t shown = screen->ClearCDGemCost;
  EXPECT_GT(shown, 1);
  const int32_t gems = Currencies::Gems();
  // The player pays gems to skip the generator's waiting time. This time grows right before the tap, because
  // a booster has ended. The price that was shown must still apply.
  screen->updateTimeInterval = 0;
  rest(480);
  Press(screen->btn_ClearCD);
  EXPECT_EQ(Currencies::Gems(), gems - shown);
  EXPECT_FALSE(house->IsInCD());
  EXPECT_FALSE(screen->btn_ClearCD->Object().ActiveInScene());

  // A wait of 2 seconds ends by itself within the 3.1 seconds below, so the button has to
  // disappear without a tap and without costing gems.
  rest(2);
  Select(house);
  EXPECT_TRUE(screen->btn_ClearCD->Object().ActiveInScene());
  Run(3.1f);
  EXPECT_FALSE(screen->btn_ClearCD->Object().ActiveInScene())
      << "The button to clear the waiting time is still shown after the wait is over.";
  EXPECT_EQ(Currencies::Gems(), gems - shown);
}

TEST_F(InfoBarTest, GemsFreeLockedAndBubbledItems) {
  const ItemRef locked = Put("A_a4", {1, 1}), floating = Put("A_a5", {2, 1}), boxed = Put("A_a1", {1, 2});
  locked->IsLocked = boxed->IsInBox = true;
  floating->IsInBubble = true;
  floating->bubbleDieTime = TimerSystem::UtcNow().AddSeconds(60);
  Open();
  int32_t gems = Currencies::Gems();
  for (const ItemRef& item : {locked, floating}) {
    Select(item);
    const int32_t price = item->IsLocked ? item->Definition->UnLockCost : item->Definition->BubbleUnlockCost;
    Press(screen->btn_Unlock);
    EXPECT_TRUE(item->IsFree());
    // The expectation also lowers `gems` by the price, so the next item is compared with the new
    // balance, and after the loop the variable holds all that is left.
    EXPECT_EQ(Currencies::Gems(), gems -= price);
  }
  EXPECT_FALSE(boxed->IsInBox) << "Freeing an item must open the boxes beside it.";
  floating->IsInBubble = true;
  // Spends the whole rest, so that the bubble can't be paid for and must stay.
  Currencies::Spend(CurrencyID::Gems, gems, "");
  Select(floating);
  Press(screen->btn_Unlock);
  EXPECT_TRUE(floating->IsInBubble);
}

TEST_F(InfoBarTest, SellingOneItemAfterTheOtherPaysNoGems) {
  const ItemRef first = Put("A_a5", {1, 1}), second = Put("A_a5", {2, 1}), locked = Put("A_a5", {3, 1});
  locked->IsLocked = true;
  Open();
  const int32_t gems = Currencies::Gems();
  // Plays a quick seller who taps the same spot for each item. The third item is locked, so the
  // tap meant as a sale lands on "Unlock", which costs gems.
  for (const ItemRef& item : {first, second, locked}) {
    Select(item);
    Run(0.6f);
    // "Sell" and "Unlock" are at the same place.
    Tap((item->IsLocked ? screen->btn_Unlock : screen->btn_Sell)->Object());
  }
  // Three more taps, 0.15 seconds apart, belong to the same series and must not pay either. After
  // a break of a second, a single tap does.
  for (int tap = 0; tap < 3; ++tap) {
    Run(0.15f);
    Tap(screen->btn_Unlock->Object());
  }
  EXPECT_FALSE(At({2, 1}));
  EXPECT_EQ(Currencies::Gems(), gems);
  Run(1);
  Tap(screen->btn_Unlock->Object());
  EXPECT_LT(Currencies::Gems(), gems);
}

TEST_F(InfoBarTest, WhoInsistsCanUnlockAnItemSoonAfterASale) {
  const ItemRef sold = Put("A_a5", {1, 1}), locked = Put("A_a5", {3, 1});
  locked->IsLocked = true;
  Open();
  Select(sold);
  Run(0.6f);
  Tap(screen->btn_Sell->Object());
  Run(0.3f);
  Select(locked);
  const int32_t gems = Currencies::Gems();
  // With 0.35 seconds between them, the first two taps must be refused, and the gems must be paid
  // by the fourth at the latest. The balance is checked before the third tap.
  for (int tap = 0; tap < 4; ++tap) {
    if (tap == 2) {
      EXPECT_EQ(Currencies::Gems(), gems) << "A tap that bounced has paid.";
    }
    Run(0.35f);
    Tap(screen->btn_Unlock->Object());
  }
  EXPECT_LT(Currencies::Gems(), gems);
}

TEST_F(InfoBarTest, DoubleTapTriggersOnlyTheFirstButton) {
  const ItemRef flower = Put("A_a6", {1, 1}), locked = Put("A_a6", {2, 1}), box = Put("ToolBox_3", {3, 1});
  locked->IsLocked = true;
  Open();
  const auto tapTwice = [this](const ItemRef& item, const Ref<Button>& button) {
    Select(item);
    // The place is measured once, before the first tap. The second tap therefore hits whichever
    // button has appeared there in the meantime.
    const Vec2 place = MiddleOf(button->Object());
    for (int i = 0; i < 2; ++i) {
      Tap(place);
      Run(0.1f);
    }
    // Keeps the next pair of taps apart from this one, so that each item is tested on its own.
    Run(1);
  };
  tapTwice(flower, screen->btn_Sell);
  EXPECT_FALSE(At({1, 1})) << "The second tap has revoked the sale.";
  tapTwice(locked, screen->btn_Unlock);
  EXPECT_TRUE(At({2, 1})) << "The second tap has sold the item.";
  const int32_t gems = Currencies::Gems();
  tapTwice(box, screen->btn_OpenBox);
  EXPECT_EQ(Currencies::Gems(), gems) << "The second tap has opened the box for gems.";
}

TEST_F(InfoBarTest, LongSeriesOfTapsSellsAnItemUnlessItCostGems) {
  const ItemRef flower = Put("A_a6", {1, 1}), locked = Put("A_a6", {2, 1}), box = Put("ToolBox_3", {3, 1});
  locked->IsLocked = true;
  Open();
  const auto tapOn = [this](const Ref<Button>& button, int taps) {
    const Vec2 place = MiddleOf(button->Object());
    for (int i = 0; i < taps; ++i) {
      Tap(place);
      Run(0.25f);
    }
  };
  Select(flower);
  Press(screen->btn_Sell);
  Press(screen->btn_RevokeSell);
  // Six taps at intervals of 0.25 seconds, right after a revoked sale, must end with the flower
  // sold and not with the sale revoked again.
  tapOn(screen->btn_Sell, 6);
  EXPECT_FALSE(At({1, 1}));
  Select(locked);
  Run(1);  // Right after a sale, "Unlock" would refuse the first taps.
  tapOn(screen->btn_Unlock, 6);
  EXPECT_TRUE(At({2, 1})) << "The item that the player has just paid for was sold.";
  Select(box);
  const int32_t gems = Currencies::Gems();
  // Twelve taps last 12 * 0.25 = 3 seconds, and not even such a long series may spend gems on the
  // box.
  tapOn(screen->btn_OpenBox, 12);
  EXPECT_EQ(Currencies::Gems(), gems) << "The box was opened for gems.";
}

TEST_F(InfoBarTest, InfoBarIgnoresItemsThatLeftTheBoard) {
  const ItemRef flower = Put("A_a6", {1, 1});
  Open();
  const std::string hint = Advice();
  Select(flower);
  EXPECT_NE(Advice(), hint);
  // Removes the flower from the board's data while the bar still has it selected. Selling it now
  // must pay nothing, and a refresh must bring back the text shown without a selection.
  Board().ChangeItemData({1, 1}, nullptr, true);
  screen->FixSellItem();
  EXPECT_EQ(Currencies::Coins(), 0);
  screen->RefreshSelectItemInfo();
  EXPECT_EQ(Advice(), hint);
}

}  // namespace
}  // namespace tansy
