#include "game/shell/panels/InternalShopData.h"
#include "game/shell/wallet/Currencies.h"
#include "support/GameTest.h"

namespace tansy {

class TapShieldTest : public GameTest {};

TEST_F(TapShieldTest, QuickTapsOnAClosingPanelDontBuyWhatLiesBehindIt) {
  Currencies::Add(CurrencyID::Gems, 500, "test", false);
  UISystem::Instance().ShowUI(std::make_shared<InternalShopData>(TopResourceType::Energy));
  Run(2);
  const Vec2 finger = MiddleOf(*Object("btn_buyEnergyChest"));
  const auto explain = [this] {
    Tap("info_EnergyChest");
    Run(2);
  };
  // Each number is the time between two taps.
  for (const float pause : {0.1f, 0.2f, 0.3f}) {
    SCOPED_TRACE(pause);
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
  Tap("UI_InternalShop/btn_Close");
  Run(1);
  EXPECT_FALSE(UISystem::Instance().HasUI()) << "A deliberate tap elsewhere was lost.";
}

}  // namespace tansy
