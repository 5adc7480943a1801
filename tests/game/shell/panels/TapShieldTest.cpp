/*
 * Checks that quick taps which were meant for one screen don't act on whatever appears in its
 * place. The tests open or close panels in the middle of a series of taps and use the balance of
 * gems or energy to detect a tap that got through. They also check the opposite, that deliberate
 * taps still work after a pause or at another place. Several tests keep an extra finger on the
 * screen, which must not defeat the protection.
 */
#include "engine/input/Input.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/view/MergeItem.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/shell/panels/InternalShopData.h"
#include "game/shell/wallet/Currencies.h"
#include "support/GameTest.h"
#include "support/MainBoard.h"

namespace tansy {

class TapShieldTest : public GameTest, protected MainBoard {};

TEST_F(TapShieldTest, QuickTapsOnAClosingPanelDontBuyWhatLiesBehindIt) {
  // The gems have to suffice for a purchase. Otherwise, an unchanged balance would not prove that
  // the taps were held back.
  Currencies::Add(CurrencyID::Gems, 500, "test", false);
  UISystem::Instance().ShowUI(std::make_shared<InternalShopData>(TopResourceType::Energy));
  Run(2);
  // The position is taken before the explanation covers the button. The first tap there closes the
  // explanation, and the following ones land on the price behind it.
  const Vec2 finger = MiddleOf(*Object("btn_buyEnergyChest"));
  const auto explain = [this] {
    Tap("info_EnergyChest");
    Run(2);
  };
  // Each number is the time between two taps.
  for (const float pause : {0.1f, 0.2f, 0.3f}) {
    SCOPED_TRACE(pause);
    // The balance is read anew in each pass, because every pass ends with a purchase.
    const int32_t gems = Currencies::Gems();
    explain();
    for (int tap = 0; tap < 4; ++tap) {
      Tap(finger);
      Run(pause);
    }
    Run(1);
    EXPECT_EQ(Currencies::Gems(), gems);
    Tap(finger);
    EXPECT_LT(Currencies::Gems(), gems) << "The shop must take taps again.";
    Run(2);
  }
  explain();
  Tap(finger);
  Run(0.25f);
  // Only 0.25 s have passed, but this tap is at a different place than the previous one, so it
  // must count.
  Tap("UI_InternalShop/btn_Close");
  Run(1);
  EXPECT_FALSE(UISystem::Instance().HasUI()) << "A deliberate tap elsewhere was lost.";
}

TEST_F(TapShieldTest, RestingThumbDoesntSwitchTheProtectionOff) {
  Currencies::Add(CurrencyID::Gems, 500, "test", false);
  UISystem::Instance().ShowUI(std::make_shared<InternalShopData>(TopResourceType::Energy));
  Run(2);
  // Finger 0 stays down until the end of the test, so every tap below is made with a second
  // finger.
  Input::Press(0, Vec2(30, 700));
  Frame();
  const auto tapWithOtherFinger = [this](const char* name) {
    const Vec2 place = MiddleOf(*Object(name));
    Input::Press(1, place);
    // The frame between press and release lets the game see both as separate events.
    Frame();
    Input::Release(1, place);
    Frame();
  };
  tapWithOtherFinger("info_EnergyChest");
  Run(2);
  const int32_t gems = Currencies::Gems();
  for (int tap = 0; tap < 3; ++tap) {
    tapWithOtherFinger("btn_buyEnergyChest");
    Run(0.2f);
  }
  EXPECT_EQ(Currencies::Gems(), gems);
}

TEST_F(TapShieldTest, PalmThatLandsDuringATapDoesntSwitchTheProtectionOff) {
  Currencies::Add(CurrencyID::Gems, 500, "test", false);
  UISystem::Instance().ShowUI(std::make_shared<InternalShopData>(TopResourceType::Energy));
  Run(2);
  Tap("info_EnergyChest");
  Run(2);
  const int32_t gems = Currencies::Gems();
  // This tap closes the explanation.
  const Vec2 price = MiddleOf(*Object("btn_buyEnergyChest"));
  Input::Press(0, price);
  Frame();
  // The palm lands in the same frame in which the tapping finger is lifted, and then stays. There
  // is thus no frame without a touch between this tap and the next ones.
  Input::Press(1, Vec2(30, 700));
  Input::Release(0, price);
  Frame();
  for (int tap = 0; tap < 2; ++tap) {
    Run(0.2f);
    Tap(price);
  }
  EXPECT_EQ(Currencies::Gems(), gems);
}

TEST_F(TapShieldTest, TapThatComesTooEarlyDoesntMakeANewPanelDeaf) {
  Tap(Vec2(100, 700));
  UISystem::Instance().ShowUI(std::make_shared<InternalShopData>(TopResourceType::Energy));
  // The first of these taps may be lost because it follows the tap above so closely, but it must
  // not extend the wait. The shop has to be closed by the end of the second.
  for (int tap = 0; tap < 2; ++tap) {
    Run(0.3f);
    Tap("UI_InternalShop/btn_Close");
  }
  Run(1);
  EXPECT_FALSE(UISystem::Instance().HasUI());
}

TEST_F(TapShieldTest, QuickTapsOnTheBoardsButtonTouchNothingOnTheBoard) {
  // This generator stands where the button was.
  Put("ConA_4", {7, 9});
  Run(1);
  const int32_t energy = Currencies::Energy();
  const Vec2 finger = MiddleOf(*Object("BTN_EnterMerge"));
  // The first tap opens the board, and the other four hit the place where the generator now
  // stands. Using the generator would cost energy.
  for (int tap = 0; tap < 5; ++tap) {
    Tap(finger);
    Run(0.2f);
  }
  EXPECT_EQ(Currencies::Energy(), energy);
  Run(1);
  for (int tap = 0; tap < 2; ++tap) Tap(finger);
  EXPECT_LT(Currencies::Energy(), energy) << "The generator must take taps again.";
}

TEST_F(TapShieldTest, PanelThatInterruptsAPlayerTakesNoTapsUntilTheyStop) {
  Currencies::Add(CurrencyID::Gems, 500, "test", false);
  const ItemRef flower = Put("A_a6", {1, 1});
  MergeLevelManager::Instance().ShowMergePanelByLevelType(MergeLevelManager::MapName_Main);
  Run(1);
  const int32_t gems = Currencies::Gems();
  Tap(flower->ItemGO->Object());
  // The shop opens without being asked for, right after a tap on the board.
  UISystem::Instance().ShowUI(std::make_shared<InternalShopData>(TopResourceType::Energy));
  for (int tap = 0; tap < 3; ++tap) {
    Run(0.25f);
    // These taps aim at the shop's button and not at the flower, so it isn't enough to block the
    // place of the last tap. They follow each other every 0.25 s, and none may get through.
    Tap("btn_buyEnergyChest");
  }
  EXPECT_EQ(Currencies::Gems(), gems);
}

}  // namespace tansy
