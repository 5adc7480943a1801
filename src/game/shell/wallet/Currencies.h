#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/DateTime.h"
#include "base/Delegate.h"
#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

/// The kinds of prices. The wallet holds coins, gems and energy. Prices of other kinds are handled by the
/// caller.
enum class CurrencyID { NONE, Exp, Coins, Gems, Energy, Free, AD, GemsOrCoins };
ENUM_NAMES(CurrencyID, NONE, Exp, Coins, Gems, Energy, Free, AD, GemsOrCoins)

/// The player's wallet: all coins, gems and energy are spent and added here. Every change is saved
/// immediately. Energy refills by one point every two minutes until it is full.
class Currencies {
 public:
  static constexpr int startCount_Coins = 0;
  static constexpr int startCount_Gems = 100;
  static constexpr int startCount_Energy = 100;
  static constexpr int MaxAutoAddCount_Energy_Commmon = 100;
  static constexpr int AddCount_Energy_BuyBattlePass = 100;
  static constexpr int chargeEnergySeconds = 120;

  // --- Signals and handlers, connected in `game/app/start` -----------------------------------

  /// Raised with the currency and the amount: `Spent` by the function `Spend`, `Added` by the function `Add`.
  /// Energy that refills with time raises neither.
  static inline RunState<Multicast<CurrencyID, int>> Spent, Added;
  /// Raised when the player has too few coins or gems for something they want.
  static inline RunState<Multicast<CurrencyID>> Missing;
  /// Returns whether the player has bought the battle pass, which raises the limit up to which energy
  /// refills.
  static inline RunState<std::function<bool()>> HasPaidPass;

  /// Loads the saved amounts. Also called after a cloud restore.
  static void Init();

  static int Coins() { return Amount(CurrencyID::Coins); }
  static int Gems() { return Amount(CurrencyID::Gems); }
  static int Energy() { return Amount(CurrencyID::Energy); }

  static bool CanAfford(CurrencyID currency, int cost);
  /// Like `CanAfford`, but also raises `Missing` if the player has too few coins or gems. The listener of
  /// `Missing` then leads them to the shop.
  static bool CanAffordOrTip(CurrencyID currency, int cost);
  static void NotEnoughCoinsOrGems(CurrencyID currency);
  /// Takes an amount from the wallet. Returns false and changes nothing if the cost is 0 or less, or higher
  /// than the balance.
  static bool Spend(CurrencyID currency, int cost, const std::string& reason);
  /// Adds an amount to the wallet. Returns false if the amount is 0 or less. Energy may exceed the limit up
  /// to which it refills. If `refreshUI` is true, the top bar shows the new balance immediately. If it is
  /// false, the caller updates the top bar later, for example when the flying icons of a reward arrive there.
  static bool Add(CurrencyID currency, int addNum, const std::string& reason, bool refreshUI);

  /// Adds the energy that was refilled since the last call. Called once a second.
  static void RefreshEnergyValue();
  static bool IsEnergyFull() { return Energy() >= MaxAutoAddCount_Energy(); }
  static int MaxAutoAddCount_Energy();
  /// Whether energy is being refilled.
  static bool StartCountDown() { return state_->energyStartCountDate != DateTime::Max; }
  /// Returns the time until the next point of energy, plus one second. The top bar rounds the result down.
  /// Without the additional second, its countdown would start at 1:59 instead of 2:00.
  static TimeSpan NextAddEnergyDate();
  /// Returns the seconds until energy is full; 0 if it is already full.
  static int ReturnRecoveryEnergyTime();
  static void StartEnergyCountDown();
  static void EndEnergyCountDown();
  static void CheckEnergyFull();
  static bool AddEnergyAuto(int n);
  /// Reports to the analytics service how much energy the player has spent since this function was last
  /// called, with a separate amount for each reason.
  static void TrickEnergy();

  static CustomJSONObject GetData_ToFirestore();
  /// Writes the amounts of coins, gems and energy from a cloud document to the saved data. The wallet itself
  /// only changes when `Init` is called next.
  static void ResetData_ByFirestore(const CustomJSONObject& record);

  static void SaveData(bool saveAll, CurrencyID currency = CurrencyID::NONE);
  static void LoadData();
  static void SetCurrencyAmount(CurrencyID currency, int amount);

  // These functions set the amount to 0. Unused by this game.
  static void AddTest_Energy() { SetToZero(CurrencyID::Energy); }
  static void AddTest_Coin() { SetToZero(CurrencyID::Coins); }
  static void AddTest_Gems() { SetToZero(CurrencyID::Gems); }

 private:
  struct State {
    bool hasInit = false;
    OrderedMap<CurrencyID, int> CurrencyAmounts;
    /// Start of the wait for the next point of energy; `DateTime::Max` while energy isn't refilled.
    DateTime energyStartCountDate = DateTime::Max;
    OrderedMap<std::string, int> trickEnergyDic;
  };

  static int Amount(CurrencyID currency);
  static bool IsHeld(CurrencyID currency) { return state_->CurrencyAmounts.Has(currency); }
  static void SetToZero(CurrencyID currency);
  static void RefreshCounter(CurrencyID currency);

  static inline RunState<State> state_;
};

}  // namespace tansy
