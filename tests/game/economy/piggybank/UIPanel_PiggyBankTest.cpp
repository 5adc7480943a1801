/*
 * Buys the piggy bank and collects its gems by tapping the panel's buttons, and checks what the
 * panel shows and when it closes. The manager behind it is a singleton, so its state carries over
 * each time a test shows the panel again.
 */
#include "game/economy/piggybank/PiggyBankManager.h"
#include "game/economy/piggybank/UIPanel_PiggyBank.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/wallet/Currencies.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class PiggyBankPanelTest : public GameTest {};

TEST_F(PiggyBankPanelTest, BankIsOpenedOnceAndPaysItsGems) {
  PiggyBankManager& bank = PiggyBankManager::Instance();
  auto panel = Show<UIPanel_PiggyBank>();
  const int gems = Currencies::Gems();
  Tap(panel->btn_Buy->Object());
  EXPECT_TRUE(bank.hasBuyPiggyBank);
  Tap(panel->btn_GetReward->Object());
  EXPECT_EQ(Currencies::Gems(), gems) << "A double tap must not open the bank and empty it at once.";
  Run(0.5f);
  Tap(panel->btn_GetReward->Object());
  Tap(panel->btn_GetReward->Object());
  EXPECT_EQ(Currencies::Gems(), gems + 150);
  EXPECT_TRUE(panel->btn_NoGetReward->ActiveInScene());
  // The panel must stay for at least 1.2 seconds after the payment and be gone one second later.
  Run(1.2f);
  EXPECT_TRUE(UISystem::Instance().HasUI());
  Run(1);
  EXPECT_FALSE(UISystem::Instance().HasUI());

  // The bank is empty, so the button only closes the panel.
  panel = Show<UIPanel_PiggyBank>();
  Tap(panel->btn_GetReward->Object());
  Run(2.5f);
  EXPECT_FALSE(UISystem::Instance().HasUI());
  // 300 is the most the bank can hold, so the picture of a full bank replaces the number.
  bank.curGemNum = 300;
  panel = Show<UIPanel_PiggyBank>();
  EXPECT_TRUE(panel->fullGem->ActiveInScene());
  EXPECT_FALSE(panel->t_GemNum->Object().ActiveInScene());
}

TEST_F(PiggyBankPanelTest, TipHidesThePanelUntilItCloses) {
  const auto panel = Show<UIPanel_PiggyBank>();
  Tap(panel->btn_ShowTip->Object());
  Run(1);
  // The exact values 0 and 1 require that fading is finished within a second.
  EXPECT_EQ(panel->canvasGroup->Alpha(), 0);
  Tap("btn_Continue");
  Run(1);
  EXPECT_EQ(panel->canvasGroup->Alpha(), 1);
}

}  // namespace
}  // namespace tansy
