/*
 * Keeps the balances in memory, writes changes through to the saved data, and computes refilled
 * energy from the start time of the wait. `Init` has to run first, because it enters the
 * currencies in the map that `IsHeld` checks. `Spend` and `Add` change and save the balance before
 * they tell events, counters and listeners, so these already see the new amount.
 * `energyStartCountDate` has two roles: it is the start of the wait, and as `DateTime::Max` it
 * marks that no wait is running.
 */
#include "game/shell/wallet/Currencies.h"

#include <array>
#include <limits>

#include "base/Log.h"
#include "base/Numbers.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/EventActionConsts.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "game/shell/tools/DebugSetting.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

constexpr int Most = std::numeric_limits<int>::max();

/// The rules for a currency in the wallet: its save key, its amount for new players, and its events.
struct Held {
  CurrencyID id;
  const char* key;
  int startCount;
  /// Group of the handlers in `UI_Manager` that refresh the currency's counter in the top bar.
  const char* refreshGroup;
  /// Event that is raised with the amount when the currency is spent; nullptr for no event.
  const char* spendEvent;
  /// Event that is raised with the amount when the currency is added; nullptr for no event.
  const char* addEvent;
};
constexpr std::array HeldCurrencies = {
    Held{CurrencyID::Coins, Consts::SaveKey_Currency_Coins, Currencies::startCount_Coins,
         "RefreshCurrency_Coins", EventActionConsts::MapEvent_SpendCoin, EventActionConsts::MapEvent_AddCoin},
    Held{CurrencyID::Gems, Consts::SaveKey_Currency_Gems, Currencies::startCount_Gems, "RefreshCurrency_Gems",
         EventActionConsts::MergeEvent_SpendGems, EventActionConsts::MapEvent_AddGems},
    Held{CurrencyID::Energy, Consts::SaveKey_Currency_Energy, Currencies::startCount_Energy,
         "RefreshCurrency_Energy", nullptr, nullptr},
};

// Throws for a currency that isn't in the table, so `Spend` and `Add` check `IsHeld` first.
const Held& RulesOf(CurrencyID currency) {
  for (const Held& held : HeldCurrencies)
    if (held.id == currency) return held;
  throw ArgumentError("The wallet holds no " + EnumText(currency));
}

/// Returns the sum, limited to the largest int.
int Sum(int balance, int addition) {
  // Added in 64 bits, because the sum of two ints could overflow before it is limited.
  return static_cast<int>(std::min<int64_t>(int64_t{balance} + addition, Most));
}

}  // namespace

void Currencies::Init() {
  state_->hasInit = true;
  // Without these entries `IsHeld` would be false, and `SetCurrencyAmount` would ignore the loaded
  // amounts.
  for (const Held& held : HeldCurrencies) state_->CurrencyAmounts.Set(held.id, 0);
  LoadData();
}

int Currencies::Amount(CurrencyID currency) {
  const int* const amount = state_->CurrencyAmounts.Find(currency);
  return amount ? *amount : 0;
}

void Currencies::LoadData() {
  for (const Held& held : HeldCurrencies) {
    if (SaveUtils::HasKey(held.key)) {
      // A saved amount that can't be read counts as 0, not as the amount for new players.
      SetCurrencyAmount(held.id, SavedRecord::LoadNumber(held.key).value_or(0));
    } else {
      SetCurrencyAmount(held.id, held.startCount);
      SaveUtils::SetInt(held.key, held.startCount);
    }
  }
  // Load the time at which the wait for the next point of energy began. `Load` returns false if no time is
  // saved: the player then isn't waiting for energy. If the saved time can't be read, `Load` returns true and
  // `start` stays the current time, so that the player gets no energy for a wait that never happened.
  int64_t start = TimerSystem::UtcNow().UtcTicks();
  const bool isComing = SavedRecord::Load(Consts::SaveKey_Currency_EnergyDate, start);
  state_->energyStartCountDate = isComing ? DateTime::FromUtcTicks(start) : DateTime::Max;
  // Adds the points for the time since the saved start, including time when the game was closed.
  RefreshEnergyValue();
}

void Currencies::SetCurrencyAmount(CurrencyID currency, int amount) {
  if (!IsHeld(currency)) return;
  // A negative amount is logged and then stored as 0.
  if (amount < 0)
    Log::Error("Can't have a negative amount of currency: " + EnumText(currency) +
               " value requested: " + std::to_string(amount));
  state_->CurrencyAmounts.Set(currency, std::max(amount, 0));
}

void Currencies::SaveData(bool saveAll, CurrencyID currency) {
  for (const Held& held : HeldCurrencies)
    if (saveAll || held.id == currency) SaveUtils::SetInt(held.key, Amount(held.id));
  // The start of the wait is saved together with energy. If no wait is running, the key is
  // deleted, which `LoadData` reads as "not waiting".
  if (!saveAll && currency != CurrencyID::Energy) return;
  if (StartCountDown())
    SaveUtils::SetLong(Consts::SaveKey_Currency_EnergyDate, state_->energyStartCountDate.UtcTicks());
  else
    SaveUtils::DeleteKey(Consts::SaveKey_Currency_EnergyDate);
}

void Currencies::RefreshCounter(CurrencyID currency) {
  if (GameManager::Instance())
    OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", RulesOf(currency).refreshGroup);
}

bool Currencies::CanAfford(CurrencyID currency, int cost) {
  if (IsHeld(currency)) return Amount(currency) >= cost;
  Log::Error("Cannot found CurrencyID in CurrencyAmounts!" + EnumText(currency));
  return false;
}

bool Currencies::CanAffordOrTip(CurrencyID currency, int cost) {
  if (CanAfford(currency, cost)) return true;
  NotEnoughCoinsOrGems(currency);
  return false;
}

void Currencies::NotEnoughCoinsOrGems(CurrencyID currency) {
  // A lack of energy ends here, so `CanAffordOrTip` then returns false without raising `Missing`.
  if (currency != CurrencyID::Coins && currency != CurrencyID::Gems) return;
  const bool isCoins = currency == CurrencyID::Coins;
  AnalyticsUtil::TrackEvent(isCoins ? "coins_lack" : "gems_lack", {{"label", ""}, {"value", ""}});
  Missing->Raise(currency);
}

bool Currencies::Spend(CurrencyID currency, int cost, const std::string& reason) {
  if (cost <= 0) return false;
  if (!IsHeld(currency)) {
    DebugSetting::LogError("spend error ,not Found CurrencyID:" + EnumText(currency));
    return false;
  }
  if (Amount(currency) < cost) return false;
  state_->CurrencyAmounts.Set(currency, Amount(currency) - cost);
  SaveData(false, currency);
  const Held& held = RulesOf(currency);
  if (held.spendEvent) Osprey::EventManager::EventManager::ExecuteEvent(held.spendEvent, cost);
  RefreshCounter(currency);
  Spent->Raise(currency, cost);
  if (currency == CurrencyID::Energy) {
    // A wait that is already running keeps its start, so spending doesn't cost the player the time
    // already waited. Energy above the limit starts no wait: with a limit of 100, spending 20 of
    // 150 leaves 130, which is still full.
    if (!StartCountDown() && !IsEnergyFull()) StartEnergyCountDown();
    state_->trickEnergyDic[reason] += cost;
  }
  return true;
}

bool Currencies::Add(CurrencyID currency, int addNum, const std::string& reason, bool refreshUI) {
  if (addNum <= 0 || !IsHeld(currency) || Amount(currency) == Most) return false;
  const int balance = Sum(Amount(currency), addNum);
  // If the sum was limited, the player received less than `addNum`, so nothing is reported to
  // analytics. The addition itself still goes through.
  if (int64_t{Amount(currency)} + addNum == balance)
    AnalyticsUtil::earnVirtualCurrency(EnumText(currency), reason, addNum, balance);
  state_->CurrencyAmounts.Set(currency, balance);
  SaveData(false, currency);
  const Held& held = RulesOf(currency);
  if (held.addEvent) Osprey::EventManager::EventManager::ExecuteEvent(held.addEvent, addNum);
  if (refreshUI) RefreshCounter(currency);
  Added->Raise(currency, addNum);
  if (currency == CurrencyID::Energy) CheckEnergyFull();
  return true;
}

int Currencies::MaxAutoAddCount_Energy() {
  // The handler is tested first, because calling an empty `std::function` throws.
  const bool getsMore = *HasPaidPass && (*HasPaidPass)();
  return MaxAutoAddCount_Energy_Commmon + (getsMore ? AddCount_Energy_BuyBattlePass : 0);
}

TimeSpan Currencies::NextAddEnergyDate() {
  return state_->energyStartCountDate + TimeSpan::FromSeconds(chargeEnergySeconds + 1) -
         TimerSystem::UtcNow();
}

int Currencies::ReturnRecoveryEnergyTime() {
  if (IsEnergyFull() || !StartCountDown()) return 0;
  // The next point takes the rest of the current wait, each further one a full wait. With 97 of
  // 100 points and 60 seconds waited, this is 2 * 120 + 61 = 301, including the additional second
  // from `NextAddEnergyDate`.
  return (MaxAutoAddCount_Energy() - Energy() - 1) * chargeEnergySeconds +
         Truncate(NextAddEnergyDate().TotalSeconds());
}

void Currencies::RefreshEnergyValue() {
  // Before `Init`, energy reads as 0 and no wait seems to run. Going on would start one and
  // overwrite the saved energy with 0.
  if (!state_->hasInit) return;
  if (IsEnergyFull()) {
    if (StartCountDown()) EndEnergyCountDown();
    return;
  }
  const TimeSpan elapsed = TimerSystem::UtcNow() - state_->energyStartCountDate;
  // Start the wait for the next point of energy if it hasn't begun. Restart it if the player has put back the
  // clock.
  if (!StartCountDown() || elapsed < TimeSpan()) return StartEnergyCountDown();
  const int64_t steps = elapsed.Ticks() / (chargeEnergySeconds * TimeSpan::TicksPerSecond);
  if (steps == 0) return;
  // Move the start by whole steps only, so that the remainder counts towards the next point: after
  // 300 seconds the player gets 2 points, the start moves by 240 seconds, and 60 remain. This must
  // happen before `AddEnergyAuto`, which saves the start and sets it to `DateTime::Max` if energy
  // becomes full.
  state_->energyStartCountDate =
      state_->energyStartCountDate.AddTicks(steps * chargeEnergySeconds * TimeSpan::TicksPerSecond);
  AddEnergyAuto(static_cast<int>(std::min<int64_t>(steps, Most)));
}

void Currencies::StartEnergyCountDown() {
  state_->energyStartCountDate = TimerSystem::UtcNow();
  SaveData(false, CurrencyID::Energy);
}

void Currencies::EndEnergyCountDown() {
  // Set before saving, so that `SaveData` deletes the saved start.
  state_->energyStartCountDate = DateTime::Max;
  SaveData(false, CurrencyID::Energy);
}

void Currencies::CheckEnergyFull() {
  if (StartCountDown() && IsEnergyFull()) EndEnergyCountDown();
}

bool Currencies::AddEnergyAuto(int n) {
  if (n <= 0 || Energy() == Most) return false;
  // The limit would lower a balance that is already above it. `RefreshEnergyValue` therefore only
  // gets here while energy isn't full.
  state_->CurrencyAmounts.Set(CurrencyID::Energy, std::min(Sum(Energy(), n), MaxAutoAddCount_Energy()));
  SaveData(false, CurrencyID::Energy);
  RefreshCounter(CurrencyID::Energy);
  CheckEnergyFull();
  return true;
}

void Currencies::TrickEnergy() {
  // Each reason is reported with the balance at the time of the report, not at the time of
  // spending.
  for (const auto& [reason, amount] : state_->trickEnergyDic)
    AnalyticsUtil::spendVirtualCurrency(EnumText(CurrencyID::Energy), reason, amount, Energy());
  state_->trickEnergyDic.Clear();
}

CustomJSONObject Currencies::GetData_ToFirestore() {
  CustomJSONObject record = CustomJSONObject::CreateDict();
  for (const Held& held : HeldCurrencies) record.Add(EnumText(held.id), Amount(held.id));
  // Left out while no wait is running. `ResetData_ByFirestore` deletes the saved start if it finds
  // no readable date.
  if (StartCountDown()) record.Add("EnergyStartDate", state_->energyStartCountDate.GeneralText());
  return record;
}

void Currencies::ResetData_ByFirestore(const CustomJSONObject& record) {
  if (!record.isDict()) return;
  for (const Held& held : HeldCurrencies) {
    int amount = 0;
    // An amount that can't be parsed leaves the saved one as it is.
    if (TryParseInt32(record.GetString(EnumText(held.id)), amount)) SaveUtils::SetInt(held.key, amount);
  }
  DateTime start;
  if (DateTime::TryParse(record.GetString("EnergyStartDate"), ZoneIfNone::Utc, start))
    SaveUtils::SetLong(Consts::SaveKey_Currency_EnergyDate, start.UtcTicks());
  else
    SaveUtils::DeleteKey(Consts::SaveKey_Currency_EnergyDate);
}

void Currencies::SetToZero(CurrencyID currency) {
  // Starts no wait for energy; the next `RefreshEnergyValue` does so if none is running.
  SetCurrencyAmount(currency, 0);
  SaveData(false, currency);
}

}  // namespace tansy
