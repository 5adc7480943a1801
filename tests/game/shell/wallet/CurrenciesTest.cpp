/*
 * Checks the balances of coins, gems and energy, and above all how energy returns with time. Tests
 * spend or add currency, then shift the device's clock or restart the game after a pause, and
 * compare the new balance. Energy gains one point in 120 seconds until it reaches its limit. The
 * date from which this time counts is saved, so points also return while the game is closed.
 */
#include "engine/core/Clock.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/GameTest.h"
#include "support/RemoveStore.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

class CurrenciesTest : public GameTest {
 protected:
  // The date is stored only while energy is returning: a new player with full energy has none, and
  // it disappears once the limit is reached.
  static bool IsComing() { return SaveUtils::HasKey(Consts::SaveKey_Currency_EnergyDate); }
};

TEST_F(CurrenciesTest, NewPlayerHasTheStartBalancesAndChangesAreSaved) {
  EXPECT_EQ(Currencies::Coins(), 0);
  EXPECT_EQ(Currencies::Gems(), 100);
  EXPECT_EQ(Currencies::Energy(), 100);
  EXPECT_FALSE(IsComing());
  EXPECT_TRUE(Currencies::Add(CurrencyID::Coins, 70, "order", false));
  // A refused payment must leave the balance alone, since exactly 70 coins are spent two lines
  // later. An amount of 0 is refused, too.
  EXPECT_FALSE(Currencies::Spend(CurrencyID::Coins, 71, "task"));
  EXPECT_FALSE(Currencies::Spend(CurrencyID::Coins, 0, "task"));
  EXPECT_TRUE(Currencies::Spend(CurrencyID::Coins, 70, "task"));
  EXPECT_TRUE(Currencies::Spend(CurrencyID::Gems, 40, "shop"));
  Restart();
  EXPECT_EQ(Currencies::Coins(), 0);
  EXPECT_EQ(Currencies::Gems(), 60);
}

TEST_F(CurrenciesTest, EnergyReturnsByOnePointEveryTwoMinutesEvenWhileAway) {
  Currencies::Spend(CurrencyID::Energy, 50, "generator");
  EXPECT_TRUE(IsComing());
  // 250 seconds are two points of 120 seconds and 10 seconds left over, so 50 becomes 52.
  Clock::ShiftDevice(TimeSpan::FromSeconds(250));
  Currencies::RefreshEnergyValue();
  EXPECT_EQ(Currencies::Energy(), 52);
  Currencies::Spend(CurrencyID::Energy, 2, "generator");
  // 120 - 10 leaves 110 seconds. The result is one second more, just as a full interval gives 121
  // in the test with the clock set back.
  EXPECT_EQ(static_cast<int>(Currencies::NextAddEnergyDate().TotalSeconds()), 111)
      << "The remaining 10 seconds must count towards the next point of energy, even if the player spends "
         "energy meanwhile.";
  // 50 points are missing: 49 whole intervals after the one that is already running.
  EXPECT_EQ(Currencies::ReturnRecoveryEnergyTime(), 49 * 120 + 111);
  Restart(24 * 3600);
  EXPECT_EQ(Currencies::Energy(), 100);
  EXPECT_FALSE(IsComing());
}

TEST_F(CurrenciesTest, EnergyReturnsEvenWhileTheTownIsOnlyInTheCloud) {
  Currencies::Spend(CurrencyID::Energy, 50, "generator");
  // The record is taken before the local files are removed during the restart. It must be put back
  // before Init, which then adds 30 points for the 3600 seconds away.
  const CustomJSONObject record = Currencies::GetData_ToFirestore();
  Restart(3600, [this] { RemoveStore(PersistentFolder()); });
  Currencies::ResetData_ByFirestore(record);
  Currencies::Init();
  EXPECT_EQ(Currencies::Energy(), 80);
}

TEST_F(CurrenciesTest, PaidPassRaisesTheEnergyLimitEvenWhileAway) {
  BattlePassSystem::Instance().BuyVipCB();
  // 100 + 50 - 10 makes 140, and an hour adds 30. With the usual limit of 100 no energy would
  // return here.
  Currencies::Add(CurrencyID::Energy, 50, "level", false);
  Currencies::Spend(CurrencyID::Energy, 10, "generator");
  Restart(3600);
  EXPECT_EQ(Currencies::Energy(), 170);
}

TEST_F(CurrenciesTest, RewardCanRaiseEnergyAboveItsLimit) {
  Currencies::Spend(CurrencyID::Energy, 10, "generator");
  // 90 + 50 is above the limit of 100. The surplus is kept, but no countdown may start.
  Currencies::Add(CurrencyID::Energy, 50, "level", false);
  EXPECT_EQ(Currencies::Energy(), 140);
  EXPECT_FALSE(Currencies::StartCountDown());
}

TEST_F(CurrenciesTest, ClockSetBackRestartsTheNextEnergyPoint) {
  Currencies::Spend(CurrencyID::Energy, 5, "generator");
  // The saved date now lies in the future. No point is won or lost, and the wait begins again in
  // full.
  Clock::ShiftDevice(TimeSpan::FromHours(-5));
  Currencies::RefreshEnergyValue();
  EXPECT_EQ(Currencies::Energy(), 95);
  EXPECT_EQ(static_cast<int>(Currencies::NextAddEnergyDate().TotalSeconds()), 121);
}

TEST_F(CurrenciesTest, UnreadableBalanceStartsAtZero) {
  SaveUtils::SetString(Consts::SaveKey_Currency_Energy, "many");
  SaveUtils::SetString(Consts::SaveKey_Currency_EnergyDate, "soon");
  SaveUtils::SetInt(Consts::SaveKey_Currency_Gems, -1);
  ExpectError("Currency_Energy can't be read");
  ExpectError("Currency_EnergyCountDate can't be read");
  ExpectError("Can't have a negative amount of currency: Gems");
  Currencies::Init();
  // Both balances count from 0, so 5 - 2 leaves 3, and the new values must replace the unreadable
  // ones in the save.
  for (const CurrencyID currency : {CurrencyID::Energy, CurrencyID::Gems}) {
    EXPECT_TRUE(Currencies::Add(currency, 5, "gift", false));
    EXPECT_TRUE(Currencies::Spend(currency, 2, "shop"));
  }
  Restart();
  EXPECT_EQ(Currencies::Energy(), 3);
  EXPECT_EQ(Currencies::Gems(), 3);
}

}  // namespace tansy
