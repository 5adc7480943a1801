/*
 * Tracks what an item can still give and when it can give again: charges, cooldowns, opening
 * delays, the switch of modes and the effect of boosters. The item's `MergeItemKind` selects the
 * rules, and `ItemCharges` does the arithmetic on one of the two sets of charges. The
 * `SpawnOneItem` methods do the bookkeeping for one output and finish with `OnOutputTaken`, which
 * saves and notifies. `DateTime::Max` marks a recharge timer that isn't running, `DateTime::Min`
 * an opening delay or booster effect that isn't.
 */
#include "game/board/record/MergeItemData.h"

#include <algorithm>
#include <utility>

#include "base/Log.h"
#include "base/Numbers.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/items/MergeItemKind.h"
#include "game/board/record/BoardOnScreen.h"
#include "game/board/record/ItemCharges.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::Timer::TimerSystem;
using Category = MergeItemCategoryType;

namespace {

using Item = MergeItemData;
using Kind = MergeItemKind;

const Kind& KindOf(const Item& item) { return Kind::Of(item.Definition->CategoryType); }

/// Returns the set of charges that the item's cooldown restores; nullptr if the end of the cooldown doesn't
/// restore charges.
const ItemCharges* Recharging(const Item& item) {
  const Kind& kind = KindOf(item);
  if (!kind.recharges) return nullptr;
  if (kind.charges == Kind::Charges::ForTaps) return &TapCharges;
  if (kind.charges == Kind::Charges::ForItself) return &OwnCharges;
  // Items with any other kind of charges are judged by which set has run out, and the tap charges
  // take precedence if both have.
  return !TapCharges.AreLeft(item) ? &TapCharges : !OwnCharges.AreLeft(item) ? &OwnCharges : nullptr;
}

/// Returns a pointer to the field that contains the time at which the item's running cooldown ends; nullptr
/// if no cooldown is running.
DateTime Item::*EndOfCooldown(const Item& item) {
  if (!item.IsInCD()) return nullptr;
  DateTime Item::*end = nullptr;
  if (const ItemCharges* const charges = Recharging(item))
    end = charges->deadline;
  else if (item.IsInOpenDelay())
    end = &Item::boxOpenDelayEndTime;
  // Callers subtract the current time from this field or shift it, which makes no sense for the
  // marker `DateTime::Max`.
  return end && item.*end != DateTime::Max ? end : nullptr;
}

/// Returns how many items an item of the category `modelSwitch` gives in its present mode.
int32_t OutputsOfMode(const Item& item) {
  return item.modelSwitchChanged ? item.Definition->ModelSwitchSpawnCount2
                                 : item.Definition->ModelSwitchSpawnCount1;
}

bool HasDefinition(const Item& item) {
  if (!item.Definition) Log::Error("Definition == null");
  return item.Definition != nullptr;
}

}  // namespace

bool MergeItemData::NeedOpenDelay() const {
  // `boxOpenDelayStart` stays set when `ClearCD` ends the delay, so an opened item doesn't ask for
  // another one.
  return !boxOpenDelayStart && Definition && Definition->BoxOpenTime > 0;
}

// This doesn't look at the clock. A delay whose time has passed still counts until its end is set
// to `DateTime::Min`.
bool MergeItemData::IsInOpenDelay() const { return boxOpenDelayStart && boxOpenDelayEndTime > DateTime::Min; }

bool MergeItemData::IsInCD() const {
  const auto rests = Definition ? KindOf(*this).rests : nullptr;
  return rests && rests(*this);
}

bool MergeItemData::CanSpawnItem_WithClick() {
  const auto hasSomething = Definition ? KindOf(*this).hasSomethingToGive : nullptr;
  if (!hasSomething) return false;
  // The check below receives the item as mutable and may move this deadline, for example when it
  // adds restored charges. Comparing the two values shows whether there is something to save.
  const DateTime due = ChargeFinishDate;
  const bool canGive = hasSomething(*this);
  if (ChargeFinishDate != due) SaveBoardSoon();
  return canGive;
}

int32_t MergeItemData::GetCdSeconds() const {
  const auto end = EndOfCooldown(*this);
  // Drops fractions, so 59.9 seconds become 59. The result isn't clamped: it can be negative if
  // the deadline has passed but hasn't been processed yet.
  return end ? Truncate((this->*end - TimerSystem::UtcNow()).TotalSeconds()) : 0;
}

int32_t MergeItemData::GetClearCDCost() const {
  constexpr int32_t unknownLength = -114514;
  if (!Definition) return 0;
  DateTime end;
  int32_t period = 0;
  const Kind& kind = KindOf(*this);
  if (kind.recharges) {
    // Unlike `Recharging`, this uses the tap timer for every item whose charges aren't purely
    // `ForItself`, even if its other set has run out.
    const ItemCharges& charges = kind.charges == Kind::Charges::ForItself ? OwnCharges : TapCharges;
    end = this->*charges.deadline;
    period = (*Definition).*charges.period;
  } else if (kind.rests && IsInOpenDelay()) {
    end = boxOpenDelayEndTime;
    // An item without a `BoxOpenTime` can still be in a delay that `StartOpenDealy_RechargeItem`
    // started, which lasts `ChargeLoopCDSecond`.
    period = Definition->BoxOpenTime >= 1 ? Definition->BoxOpenTime : Definition->ChargeLoopCDSecond;
    if (period < 1) return unknownLength;
  }
  // Also catches items with neither timer, whose period is still 0.
  if (end == DateTime::Min || end == DateTime::Max || period < 1) return 0;
  const int32_t remaining = Truncate((end - TimerSystem::UtcNow()).TotalSeconds());
  if (remaining <= 0) return 0;
  // The price is proportional to the time left and rounded up. With a full price of 10, a period
  // of 3600 and 900 seconds left, it is 10 * 900 / 3600 = 2.5, so 3. The 64-bit product keeps long
  // timers from overflowing.
  const auto whole = static_cast<float>(int64_t{Definition->FinishChargeCost} * remaining);
  return Ceiling(whole / static_cast<float>(period));
}

void MergeItemData::OnOutputTaken() {
  SaveBoardSoon();
  Changed.Raise(MergeItemChange::States);
}

void MergeItemData::SpawnOneItem_ByInfiniteContainer() {
  if (!Definition) return;
  const Ref<BoardOnScreen> shown = *BoardOnScreen::Current;
  // A free output leaves charges, timer and `spawnCount` untouched, but is still saved and
  // announced.
  const bool isFree = shown && shown->IsInNoCDTime && Definition->CategoryType == Category::container;
  if (!isFree) {
    // Adds overdue charges first, so that the next line draws on the current stock.
    TryRefreshChargeDate_ByInfiniteContainer();
    if (TapCharges.TakeItemAndStartTimer(*this)) ++spawnCount;
  }
  OnOutputTaken();
}

void MergeItemData::SpawnOneItem_ByFiniteContainer() {
  if (!HasDefinition(*this)) return;
  // True when this output was the last of its charge and another charge is stored. With 3 outputs
  // per charge and 2 stored charges, the first output leaves 1 stored and 2 remaining; the third
  // leaves 0 remaining, and the delay starts.
  if (TapCharges.TakeItem(*this) && chargeRemainUseTimes == 0 && totalChargedCount > 0)
    StartOpenDealy_RechargeItem();
  OnOutputTaken();
}

void MergeItemData::SpawnOneItem_ByBoxed() {
  // A positive `ChargeLoopCDSecond` means that charges come back with time.
  // `IsSpawnFinish_ByBoxed` uses the same test, so such an item is never finished.
  if (Definition && Definition->ChargeLoopCDSecond > 0)
    SpawnOneItem_ByInfiniteContainer();
  else
    SpawnOneItem_ByFiniteContainer();
}

void MergeItemData::SpawnOneItem_ByModelSwitch() {
  if (!HasDefinition(*this)) return;
  ++spawnCount;
  OnOutputTaken();
}

void MergeItemData::SpawnOneItem_BySwallowC() {
  if (!Definition) return;
  if (TapCharges.TakeItem(*this)) ++spawnCount;
  // Once its charges are used up, the item can swallow again.
  if (!TapCharges.AreLeft(*this)) canSwallow = true;
  OnOutputTaken();
}

void MergeItemData::SpawnOneItem_BySwallowF() {
  if (!HasDefinition(*this)) return;
  TapCharges.TakeItem(*this);
  OnOutputTaken();
}

void MergeItemData::SpawnOneItem_ByAutoContainer() {
  if (!Definition) return;
  TryRefreshChargeDate_ByAutoContainer();
  if (OwnCharges.AreLeft(*this)) {
    OwnCharges.TakeItemAndStartTimer(*this);
    // Also counts the output that opens a stored charge, because `IsSpawnFinish_BySwallowZ`
    // compares this number with the total of all outputs.
    ++autoSpawnCount;
  }
  // A `swallowZ` item that has run out can swallow again, unless it has already given its total.
  if (Definition->CategoryType == Category::swallowZ && !OwnCharges.AreLeft(*this) &&
      !IsSpawnFinish_BySwallowZ())
    canSwallow = true;
  OnOutputTaken();
}

bool MergeItemData::IsSpawnFinish_ByFiniteContainer() const { return !TapCharges.AreLeft(*this); }

bool MergeItemData::IsSpawnFinish_ByBoxed() const {
  return Definition && Definition->ChargeLoopCDSecond <= 0 && !TapCharges.AreLeft(*this);
}

bool MergeItemData::IsSpawnFinish_BySwallowF() const { return !TapCharges.AreLeft(*this); }

bool MergeItemData::IsSpawnFinish_ByModelSwitch() const {
  return Definition && spawnCount >= OutputsOfMode(*this);
}

bool MergeItemData::IsSpawnFinish_BySwallowZ() const {
  // With 4 outputs per charge, 2 charges and an `EatenCount` of 3, the item is finished after 24
  // outputs.
  return Definition && autoSpawnCount >= int64_t{Definition->CanSpawnCountByOneCharge_Auto} *
                                             Definition->TotalChargeCount_Auto * Definition->EatenCount;
}

void MergeItemData::TryRefreshChargeDate_ByInfiniteContainer() {
  // Items of the category `wake` get no charge when their time is up; `ClearCD` makes the same
  // exception.
  if (Definition && Definition->CategoryType != Category::wake && TapCharges.AddRestoredCharges(*this))
    SaveBoard();
}

void MergeItemData::TryRefreshChargeDate_ByAutoContainer() {
  if (!Definition || Definition->ChargeLoopCDSecond_Auto < 1 || OwnCharges.IsFull(*this)) return;
  // Without a running timer, `AddRestoredCharges` would never add anything. This can happen if the
  // table's maximum was raised while the item was full. An item with no charges left isn't started
  // here.
  if (ChargeFinishDate_Auto == DateTime::Max && OwnCharges.AreLeft(*this)) OwnCharges.StartTimer(*this);
  if (OwnCharges.AddRestoredCharges(*this)) SaveBoard();
}

void MergeItemData::ClearCD() {
  if (!IsInCD()) return;
  // Asked once, before anything changes, because for items with two sets the answer depends on the
  // charges that are left.
  if (const ItemCharges* const charges = Recharging(*this)) {
    if (Definition->CategoryType != Category::wake) this->*charges->stored += 1;
    this->*charges->deadline = TimerSystem::UtcNow();
  } else {
    boxOpenDelayEndTime = DateTime::Min;
  }
  Changed.Raise(MergeItemChange::CooldownCleared);
  SaveBoard();
}

void MergeItemData::ClearCD(double seconds, bool save, bool refresh) {
  const auto end = EndOfCooldown(*this);
  if (!end) return;
  if (const ItemCharges* const charges = Recharging(*this)) {
    // This can restore several charges at once. With a period of 60 seconds and 20 left,
    // shortening by 100 stores 2 charges and leaves 40 seconds, provided that the item isn't full
    // by then.
    charges->ShortenCooldown(*this, seconds);
  } else {
    boxOpenDelayEndTime = boxOpenDelayEndTime.AddSeconds(-seconds);
    // The end has to be set to the marker, since `IsInOpenDelay` would otherwise still report a
    // delay.
    if (boxOpenDelayEndTime <= TimerSystem::UtcNow()) boxOpenDelayEndTime = DateTime::Min;
  }
  if (refresh) Changed.Raise(MergeItemChange::States);
  if (save) SaveBoard();
}

void MergeItemData::StartOpening(int32_t seconds, MergeItemChange change) {
  // While the flag is set, further calls neither extend the delay nor raise the event again.
  if (boxOpenDelayStart) return;
  boxOpenDelayStart = true;
  boxOpenDelayEndTime = TimerSystem::UtcNow().AddSeconds(seconds);
  Changed.Raise(change);
  SaveBoard();
}

void MergeItemData::StartOpenDelay() {
  if (Definition) StartOpening(Definition->BoxOpenTime, MergeItemChange::OpenDelayStarted);
}

void MergeItemData::StartOpenDealy_RechargeItem() {
  if (Definition) StartOpening(Definition->ChargeLoopCDSecond, MergeItemChange::RechargeDelayStarted);
}

void MergeItemData::CheckModelSwitch() {
  // Only a free item switches, and only once: `modelSwitchChanged` isn't reset here.
  if (!Definition || Definition->CategoryType != Category::modelSwitch || !IsFree() || modelSwitchChanged)
    return;
  const DateTime now = TimerSystem::UtcNow();
  // Starts the waiting time until the item switches its mode, or restarts it if its start lies in the future
  // because the device's clock was set back.
  if (modelSwitchStartTime == DateTime::Min || modelSwitchStartTime > now) {
    modelSwitchStartTime = now;
    SaveBoardSoon();
  }
  if (modelSwitchStartTime.AddSeconds(Definition->ModelSwitchCDTime) > now) return;
  modelSwitchChanged = true;
  // The count starts again because `IsSpawnFinish_ByModelSwitch` now compares it with the limit of
  // the second mode.
  spawnCount = 0;
  modelSwitchStartTime = DateTime::Max;
  SaveBoardSoon();
}

void MergeItemData::RestartImpossibleTimers() {
  if (!Definition) return;
  const auto restart = [](DateTime& end, int32_t seconds, const DateTime& now = TimerSystem::UtcNow()) {
    // `DateTime::Max` would look impossibly far away, but means that no timer is running. Any
    // other impossible end is replaced by the full duration from now.
    if (end == DateTime::Max || !IsImpossible(end, seconds, now)) return;
    end = now.AddSeconds(seconds);
    SaveBoardSoon();
  };
  restart(ChargeFinishDate, Definition->ChargeLoopCDSecond);
  restart(ChargeFinishDate_Auto, Definition->ChargeLoopCDSecond_Auto);
  // The delay may have been started with either duration, so the longer one is the limit.
  restart(boxOpenDelayEndTime, std::max(Definition->BoxOpenTime, Definition->ChargeLoopCDSecond));
  restart(boosterDieTime, Definition->SpeedUpSenconds);
  restart(bubbleDieTime, Definition->DieTime);
  // `dieEndTime` was computed with `ServerUtcNow`, so compare it with the same clock. It can be wrong, since
  // `ServerUtcNow` returns the time of the device's clock while there is no connection.
  restart(dieEndTime, Definition->dieEndTime, TimerSystem::ServerUtcNow());
}

void MergeItemData::ReduceCDTime() {
  const auto end = EndOfCooldown(*this);
  if (ISReduceCD || !end) return;
  const DateTime now = TimerSystem::UtcNow();
  // Halves the time left, once per cooldown: `ISReduceCD` blocks a second halving until
  // `ResetCDTime` or the end of the cooldown clears it.
  this->*end = now + TimeSpan((this->*end - now).Ticks() / 2);
  ISReduceCD = true;
  SaveBoardSoon();
}

void MergeItemData::ResetCDTime() {
  const auto end = EndOfCooldown(*this);
  if (!ISReduceCD || !end) return;
  const TimeSpan left = this->*end - TimerSystem::UtcNow();
  // Doubles the time left, which undoes the halving for the part that hasn't passed. If 100
  // seconds were halved to 50 and 20 have passed, the remaining 30 become 60, as if those 20
  // seconds had counted twice.
  this->*end = this->*end + left;
  ISReduceCD = false;
  SaveBoardSoon();
}

void MergeItemData::StartUpBooster() {
  if (!Definition) return;
  boosterDieTime = TimerSystem::UtcNow().AddSeconds(Definition->SpeedUpSenconds);
  SaveBoardSoon();
}

bool MergeItemData::CheckBoosterDie() const {
  return Definition && Definition->CategoryType == Category::booster && IsFree() && IsBoosterStart() &&
         boosterDieTime <= TimerSystem::UtcNow();
}

bool MergeItemData::CheckAffectByBooster() {
  if (!IsFree() || !IsInCD()) {
    // `ISReduceCD` means that a booster has halved the cooldown. Resets it, since the item has no cooldown
    // now. Otherwise, `ResetCDTime` would double the next cooldown, although it was never halved.
    if (std::exchange(ISReduceCD, false)) SaveBoardSoon();
    boosterAffectEndTime = boosterAffectLastCheckTime = DateTime::Min;
    return false;
  }
  const DateTime now = TimerSystem::UtcNow();
  // These two fields hold what the previous call found, so a booster takes effect one call after
  // it is first seen, and its effect is undone one call after it is gone.
  if (boosterAffectEndTime != DateTime::Min && boosterAffectLastCheckTime != DateTime::Min &&
      boosterAffectLastCheckTime < now) {
    // Time after the booster's end isn't counted. Half of the boosted seconds add up, so the board
    // is saved after slightly more than 2 of them.
    const double seconds = (std::min(boosterAffectEndTime, now) - boosterAffectLastCheckTime).TotalSeconds();
    tempCdSpeedUp += std::max(seconds / 2, 0.0);
    if (tempCdSpeedUp > 1) {
      // Called with 0 seconds, this only saves the board.
      ClearCD(/*seconds=*/0, /*save=*/true, /*refresh=*/false);
      tempCdSpeedUp = 0;
    }
    ReduceCDTime();
  } else {
    ResetCDTime();
  }
  boosterAffectEndTime = DateTime::Min;
  boosterAffectLastCheckTime = DateTime::Min;
  for (const auto& neighbour : CalculateAroundGridItem()) {
    const DateTime end = neighbour->boosterDieTime;
    // Of several active boosters nearby, the one that ends last counts; their effects don't add
    // up.
    if (neighbour->Definition->CategoryType != Category::booster || !neighbour->IsBoosterStart() ||
        end <= now || end <= boosterAffectEndTime)
      continue;
    boosterAffectEndTime = end;
    boosterAffectLastCheckTime = now;
  }
  return boosterAffectEndTime != DateTime::Min;
}

}  // namespace tansy
