/*
 * Plays through the ticket offer, the guide and the notice of a locked battle pass by tapping what
 * the game itself has put on the screen. A panel is looked up by name after the game has run for a
 * moment, so a check sees the outcome of the tap or call before it. The tests change the shared
 * battle pass and player data directly to reach a state, then open a panel and compare its buttons
 * and texts with that state.
 */
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/board/player/PlayerData.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/events/battle_pass/UIPanel_BuyBattlePass.h"
#include "game/shell/manager/GameManager.h"
#include "support/GameTest.h"

namespace tansy {

/// Tests the small panels that belong to the battle pass.
class PassTicketsTest : public GameTest {
 protected:
  static BattlePassSystem& Pass() { return BattlePassSystem::Instance(); }
  /// Returns the panel with this name, or nullptr if it isn't open.
  Ref<UIPanelBase> Shown(const std::string& name) {
    // Opening and closing take effect while the game runs, so let it run before the lookup.
    Run(1);
    Ref<UIPanelBase> panel;
    UISystem::Instance().TryGetUI(name, panel);
    return panel;
  }
  Ref<UIPanel_BuyBattlePass> Offer() {
    Pass().OpenBPVipBuyPanel();
    // The result is null if the panel isn't open or has another type.
    return dynamic_cast<UIPanel_BuyBattlePass*>(Shown("UIPanel_BuyBattlePass_SpaSeason").Get());
  }
};

TEST_F(PassTicketsTest, EachTicketIsSoldOnceAndGoldCanFollow) {
  const struct {
    const char* what;
    bool hasVip, hasGold;
    bool sellsVip, sellsGold, showsShared;
  } cases[] = {
      {"nothing yet", false, false, true, true, true},
      {"the first ticket", true, false, false, true, false},
      {"both", true, true, false, false, true},
  };
  // The cases must stay in this order, because all of them use the same player. The tap at the end
  // of one case buys the ticket that the next case expects.
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    EXPECT_EQ(Pass().IsVIP(), one.hasVip);
    EXPECT_EQ(Pass().IsGoldVIP(), one.hasGold);
    const Ref<UIPanel_BuyBattlePass> offer = Offer();
    ASSERT_TRUE(offer);
    EXPECT_EQ(offer->btn_BuyVip->Enabled(), one.sellsVip);
    EXPECT_EQ(offer->btn_BuyGoldVip->Enabled(), one.sellsGold);
    for (const Ref<SceneObject>& shared : offer->levelUpLacks)
      EXPECT_EQ(shared->ActiveSelf(), one.showsShared);
    Tap((one.sellsVip ? offer->btn_BuyVip : offer->btn_BuyGoldVip)->Object());
    // Either purchase closes the panel, so it is gone after the first two cases. In the third case
    // the tapped button is disabled, nothing is sold and the panel stays.
    EXPECT_EQ(Shown("UIPanel_BuyBattlePass_SpaSeason") != nullptr, !one.sellsGold)
        << "The panel must close once the player has bought the gold tier.";
  }
}

TEST_F(PassTicketsTest, DescriptionClosesWithTheNextTouch) {
  const Ref<UIPanel_BuyBattlePass> offer = Offer();
  Tap(offer->btn_GoldRewards[3]->Object());
  Run(0.5f);
  EXPECT_TRUE(offer->trans_Tips->Object().ActiveInScene());
  EXPECT_EQ(offer->t_TipDesc->GetText(), "Baskets beyond the last stall");
  // This button has a description of its own, but while a description is open, the touch only
  // closes it. The text therefore remains that of the gold reward.
  Tap(offer->btn_VipRewards[0]->Object());
  Run(0.5f);
  EXPECT_FALSE(offer->trans_Tips->Object().ActiveInScene());
  EXPECT_EQ(offer->t_TipDesc->GetText(), "Baskets beyond the last stall");
}

TEST_F(PassTicketsTest, GuideClosesHoweverOftenItIsTapped) {
  Pass().OpenBPTutorPanel();
  ASSERT_TRUE(Shown("UIPanel_TutorBattlepass_SpaSeason"));
  // Keep the position instead of the object, because the later taps can come when the button is
  // already gone.
  const Vec2 button = MiddleOf(*Object("UIPanel_TutorBattlepass_SpaSeason/btn_Continue"));
  for (int i = 0; i < 3; ++i) {
    Tap(button);
    Run(0.3f);
  }
  EXPECT_FALSE(UISystem::Instance().HasUI());
}

TEST_F(PassTicketsTest, ClosedPassShowsItsOpeningLevel) {
  GameManager::Instance()->playerData->CurrentExpLevel = 5;
  Run(1);
  Tap("BTN_BattlePass");
  ASSERT_TRUE(Shown("UIPanel_LockBattlePass"));
  EXPECT_EQ(Object("UIPanel_LockBattlePass/t_desc")->Get<Text>()->GetText(), "From level 6 on");
  Tap("UIPanel_LockBattlePass/btn_Continue");
  EXPECT_FALSE(Shown("UIPanel_LockBattlePass"));

  GameManager::Instance()->playerData->CurrentExpLevel = 6;
  // Restore a saved game from a newer version. Its battle pass has a design that this version doesn't know,
  // so a known design must be shown.
  Pass().SetSaveDataFromFirestore(Json::Parse(R"({"type": 3})"));
  Pass().OpenBPPanel();
  EXPECT_TRUE(Shown("UIPanel_BattlePass_SpaSeason"));
  // The level is still 6, so only the remote switch can lock the pass now. The same panel then
  // shows another text.
  Pass().isOpen_RemoteConfig = false;
  Pass().OpenBPPanel();
  Run(1);
  EXPECT_EQ(Object("UIPanel_LockBattlePass/t_desc")->Get<Text>()->GetText(),
            "They are still putting up the tents.");
}

}  // namespace tansy
