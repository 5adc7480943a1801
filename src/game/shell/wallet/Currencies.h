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

/// What things cost. The wallet holds coins, gems and energy; the others are settled by
/// whoever asks for them.
enum class CurrencyID { NONE, Exp, Coins, Gems, Energy, Free, AD, GemsOrCoins };
ENUM_NAMES(CurrencyID, NONE, Exp, Coins, Gems, Energy, Free, AD, GemsOrCoins)

/// The player's wallet: the one place where coins, gems and energy are spent and added.
/// Every change is saved at once and told to whoever listens. Energy comes back by itself,
/// a point every two minutes, until it is full.
class Currencies {
 public:
  static constexpr int startCount_Coins = 0;
  static constexpr int startCount_Gems = 100;
  static constexpr int startCount_Energy = 100;
  static constexpr int MaxAutoAddCount_Energy_Commmon = 100;
  static constexpr int AddCount_Energy_BuyBattlePass = 100;
  static constexpr int chargeEnergySeconds = 120;

  // --- What others do about it; `game/app` says so at the start ------------------------------

  /// So much of a currency was spent, or has come.
  static inline RunState<Multicast<CurrencyID, int>> Spent, Added;
  /// The player has too few coins or gems for what he wants.
  static inline RunState<Multicast<CurrencyID>> Missing;
  /// Whether the player has paid for the pass, so that more energy comes back by itself.
  static inline RunState<std::function<bool()>> HasPaidPass;

  /// Reads what is saved; again after a cloud restore.
  static void Init();

  static int Coins() { return Amount(CurrencyID::Coins); }
  static int Gems() { return Amount(CurrencyID::Gems); }
  static int Energy() { return Amount(CurrencyID::Energy); }

  static bool CanAfford(CurrencyID currency, int cost);
  /// Leads to the shop when coins or gems are missing.
  static bool CanAffordOrTip(CurrencyID currency, int cost);
  static void NotEnoughCoinsOrGems(CurrencyID currency);
  /// False, and nothing happens, for a cost of 0 or one that is not covered.
  static bool Spend(CurrencyID currency, int cost, const std::string& reason);
  /// False for 0. Energy may go above what comes back by itself.
  static bool Add(CurrencyID currency, int addNum, const std::string& reason, bool refreshUI);

  /// Once a second: gives the energy that has come back since.
  static void RefreshEnergyValue();
  static bool IsEnergyFull() { return Energy() >= MaxAutoAddCount_Energy(); }
  static int MaxAutoAddCount_Energy();
  /// Energy is coming back.
  static bool StartCountDown() { return state_->energyStartCountDate != DateTime::Max; }
  /// What the counter in the top bar shows: it begins at 121 seconds.
  static TimeSpan NextAddEnergyDate();
  /// Seconds until energy is full.
  static int ReturnRecoveryEnergyTime();
  static void StartEnergyCountDown();
  static void EndEnergyCountDown();
  static void CheckEnergyFull();
  static bool AddEnergyAuto(int n);
  /// Reports the energy spent for each reason since the last time.
  static void TrickEnergy();

  static CustomJSONObject GetData_ToFirestore();
  /// Changes what is saved; `Init` takes it over.
  static void ResetData_ByFirestore(const CustomJSONObject& record);

  static void SaveData(bool saveAll, CurrencyID currency = CurrencyID::NONE);
  static void LoadData();
  static void SetCurrencyAmount(CurrencyID currency, int amount);

  static void AddTest_Energy() { Empty(CurrencyID::Energy); }
  static void AddTest_Coin() { Empty(CurrencyID::Coins); }
  static void AddTest_Gems() { Empty(CurrencyID::Gems); }

 private:
  struct State {
    bool hasInit = false;
    OrderedMap<CurrencyID, int> CurrencyAmounts;
    /// The start of the energy that comes next; the last date there is while none comes.
    DateTime energyStartCountDate = DateTime::Max;
    OrderedMap<std::string, int> trickEnergyDic;
  };

  static int Amount(CurrencyID currency);
  static bool IsHeld(CurrencyID currency) { return state_->CurrencyAmounts.Has(currency); }
  static void Empty(CurrencyID currency);
  /// The refresh group of the currency's counter.
  static void RefreshCounter(CurrencyID currency);

  static inline RunState<State> state_;
};

}  // namespace tansy
