#include "game/board/record/MergeItemData.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Numbers.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/items/MergeItemKind.h"
#include "game/board/rules/MergeController.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::Timer::TimerSystem;
using Category = MergeItemCategoryType;

namespace {

using Item = MergeItemData;
using Kind = MergeItemKind;

const Kind& KindOf(const Item& item) { return Kind::Of(item.Definition->CategoryType); }

/// Whether the clock was put back since that end was set for something that takes so long.
bool IsImpossible(const DateTime& end, int32_t seconds, const DateTime& now = TimerSystem::UtcNow()) {
  constexpr int32_t secondsOfADay = 86'400;
  return end > now.AddSeconds(std::max(secondsOfADay, seconds));
}

/// Generators have charges twice: those that taps use, and those that they use by themselves.
struct Charges {
  int32_t Item::*remaining;
  int32_t Item::*stored;
  DateTime Item::*deadline;
  int32_t MergeItemDefinition::*outputs;
  int32_t MergeItemDefinition::*capacity;
  int32_t MergeItemDefinition::*period;

  bool AreLeft(const Item& item) const { return item.*remaining > 0 || item.*stored > 0; }
  void StartTimer(Item& item) const {
    item.*deadline = TimerSystem::UtcNow().AddSeconds((*item.Definition).*period);
  }
  /// Takes the first output of a stored charge.
  void Open(Item& item) const {
    item.*stored -= 1;
    item.*remaining = std::max((*item.Definition).*outputs - 1, 0);
  }
  /// Takes one output. False when that opened a charge, or there was none.
  bool Take(Item& item) const {
    if (item.*remaining < 1) {
      if (item.*stored > 0) Open(item);
      return false;
    }
    item.*remaining -= 1;
    return true;
  }
  bool IsFull(const Item& item) const { return item.*stored >= (*item.Definition).*capacity; }
  /// Adds every charge whose time has come. False when none has.
  bool CatchUp(Item& item) const;
  /// Takes one output of a generator that charges again. False when that opened a charge.
  bool Use(Item& item) const;
  void Shorten(Item& item, double seconds) const;
};

constexpr Charges ByTap = {&Item::chargeRemainUseTimes,
                           &Item::totalChargedCount,
                           &Item::ChargeFinishDate,
                           &MergeItemDefinition::CanSpawnCountByOneCharge,
                           &MergeItemDefinition::TotalChargeCount,
                           &MergeItemDefinition::ChargeLoopCDSecond};
constexpr Charges ByItself = {&Item::chargeRemainUseTimes_Auto,
                              &Item::totalChargedCount_Auto,
                              &Item::ChargeFinishDate_Auto,
                              &MergeItemDefinition::CanSpawnCountByOneCharge_Auto,
                              &MergeItemDefinition::TotalChargeCount_Auto,
                              &MergeItemDefinition::ChargeLoopCDSecond_Auto};

bool Charges::CatchUp(Item& item) const {
  const int32_t seconds = (*item.Definition).*period;
  const DateTime now = TimerSystem::UtcNow();
  DateTime& next = item.*deadline;
  if (seconds < 1 || IsFull(item) || next == DateTime::Max || next > now) return false;
  while (next != DateTime::Max && next <= now) {
    item.*stored += 1;
    next = IsFull(item) ? DateTime::Max : next.AddSeconds(seconds);
  }
  // A full store ends the charge that was open.
  if (IsFull(item)) item.*remaining = 0;
  return true;
}

bool Charges::Use(Item& item) const {
  if (item.*remaining < 1) {
    if (item.*stored < 1) return false;
    const bool wasFull = item.*stored == (*item.Definition).*capacity;
    // What was full by an older table may have room for more now, and no timer.
    if ((wasFull || item.*deadline == DateTime::Max) && (*item.Definition).*period >= 1) StartTimer(item);
    Open(item);
    return false;
  }
  item.*remaining -= 1;
  if (item.*deadline == DateTime::Max && !IsFull(item)) {
    Log::Error("充能倒计时，未正常开始");
    StartTimer(item);
  }
  return true;
}

void Charges::Shorten(Item& item, double seconds) const {
  const DateTime now = TimerSystem::UtcNow();
  DateTime& next = item.*deadline;
  next = next.AddSeconds(-seconds);
  if (next >= now) return;
  const int64_t length = (*item.Definition).*period;
  const int64_t most = (*item.Definition).*capacity;
  if (most < 2 || length < 1) {
    next = now;
    return;
  }
  const auto overdue = static_cast<int64_t>((now - next).TotalSeconds());
  const int64_t gained = overdue / length + 1;
  const int64_t charges = item.*stored + gained;
  if (charges < most) next = now.AddSeconds(static_cast<double>(length * gained - overdue));
  item.*stored = static_cast<int32_t>(std::min(charges, most));
}

/// The charges that the running cooldown brings back; none for an item that just opens.
const Charges* Recharging(const Item& item) {
  const Kind& kind = KindOf(item);
  if (!kind.recharges) return nullptr;
  if (kind.charges == Kind::Charges::ForTaps) return &ByTap;
  if (kind.charges == Kind::Charges::ForItself) return &ByItself;
  return !ByTap.AreLeft(item) ? &ByTap : !ByItself.AreLeft(item) ? &ByItself : nullptr;
}

/// Where the end of the running cooldown stands; none without one.
DateTime Item::*EndOfCooldown(const Item& item) {
  if (!item.IsInCD()) return nullptr;
  DateTime Item::*end = nullptr;
  if (const Charges* const charges = Recharging(item))
    end = charges->deadline;
  else if (item.IsInOpenDelay())
    end = &Item::boxOpenDelayEndTime;
  return end && item.*end != DateTime::Max ? end : nullptr;
}

/// The outputs of a mode-switch item in its mode.
int32_t OutputsOfMode(const Item& item) {
  return item.modelSwitchChanged ? item.Definition->ModelSwitchSpawnCount2
                                 : item.Definition->ModelSwitchSpawnCount1;
}

bool HasDefinition(const Item& item) {
  if (!item.Definition) Log::Error("Definition == null");
  return item.Definition != nullptr;
}

bool HasNoCharges(const Item& item) { return !ByTap.AreLeft(item); }
bool HasNoOwnCharges(const Item& item) { return !ByItself.AreLeft(item); }
void CatchUp(Item& item) { item.TryRefreshChargeDate_ByInfiniteContainer(); }

/// Without a charge its clock runs, whatever an earlier one on this phone said.
bool HasChargeOrWaits(Item& item) {
  if (ByTap.AreLeft(item)) return true;
  if (IsImpossible(item.ChargeFinishDate, item.Definition->ChargeLoopCDSecond)) ByTap.StartTimer(item);
  return false;
}

/// A chest without charges pays once.
bool IsOpenAndNotEmpty(Item& item) {
  const MergeItemDefinition& definition = *item.Definition;
  if (item.NeedOpenDelay() || item.IsInOpenDelay()) return false;
  const bool paysOnce = definition.SecondCategoryType == Category::chest &&
                        definition.CanSpawnCountByOneCharge < 1 && definition.TotalChargeCount < 1;
  return paysOnce || ByTap.AreLeft(item);
}

constexpr Kind Kinds[] = {
    {.category = Category::container,
     .gives = true,
     .recharges = true,
     .rests = HasNoCharges,
     .hasSomethingToGive = HasChargeOrWaits,
     .takeCharge = &Item::SpawnOneItem_ByInfiniteContainer,
     .passTime = CatchUp},
    {.category = Category::finiteContainer,
     .gives = true,
     .isFinite = true,
     .rests = [](const Item& item) { return item.IsInOpenDelay(); },
     .hasSomethingToGive = IsOpenAndNotEmpty,
     .takeCharge = &Item::SpawnOneItem_ByFiniteContainer,
     .isUsedUp = &Item::IsSpawnFinish_ByFiniteContainer,
     .passTime =
         [](Item& item) {
           if (item.IsInOpenDelay() && item.boxOpenDelayEndTime <= TimerSystem::UtcNow()) item.ClearCD();
         }},
    {.category = Category::boxed,
     .gives = true,
     .givesLocked = true,
     .recharges = true,
     .rests = [](const Item& item) { return item.Definition->ChargeLoopCDSecond > 0 && HasNoCharges(item); },
     .hasSomethingToGive = HasChargeOrWaits,
     .takeCharge = &Item::SpawnOneItem_ByBoxed,
     .isUsedUp = &Item::IsSpawnFinish_ByBoxed,
     .passTime = CatchUp},
    {.category = Category::wake,
     .gives = true,
     .isFinite = true,
     .recharges = true,
     .rests = [](const Item& item) { return item.ChargeFinishDate > TimerSystem::UtcNow(); },
     .hasSomethingToGive =
         [](Item& item) { return item.ChargeFinishDate <= TimerSystem::UtcNow() && ByTap.AreLeft(item); },
     .takeCharge = &Item::SpawnOneItem_ByFiniteContainer,
     .isUsedUp = &Item::IsSpawnFinish_ByFiniteContainer},
    {.category = Category::produced,
     .charges = Kind::Charges::ForItself,
     .gives = true,
     .givesByItself = true,
     .recharges = true,
     .rests = HasNoOwnCharges,
     .hasSomethingToGive = [](Item& item) { return ByItself.AreLeft(item); }},
    {.category = Category::dualSkills,
     .charges = Kind::Charges::Both,
     .gives = true,
     .givesByItself = true,
     .recharges = true,
     .rests = HasNoCharges,
     .hasSomethingToGive = [](Item& item) { return ByTap.AreLeft(item) || ByItself.AreLeft(item); },
     .takeCharge = &Item::SpawnOneItem_ByInfiniteContainer,
     .passTime = CatchUp},
    {.category = Category::modelSwitch,
     .gives = true,
     .hasSomethingToGive = [](Item& item) { return item.spawnCount < OutputsOfMode(item); },
     .takeCharge = &Item::SpawnOneItem_ByModelSwitch,
     .isUsedUp = &Item::IsSpawnFinish_ByModelSwitch,
     .passTime = [](Item& item) { item.CheckModelSwitch(); }},
    {.category = Category::swallowC,
     .gives = true,
     .eats = true,
     .hasSomethingToGive = [](Item& item) { return !item.canSwallow; },
     .takeCharge = &Item::SpawnOneItem_BySwallowC},
    {.category = Category::swallowT,
     .gives = true,
     .eats = true,
     .hasSomethingToGive = [](Item& item) { return !item.canSwallow; },
     .takeCharge = &Item::SpawnOneItem_BySwallowC},
    {.category = Category::swallowF,
     .gives = true,
     .eats = true,
     .hasSomethingToGive = [](Item& item) { return !item.canSwallow && ByTap.AreLeft(item); },
     .takeCharge = &Item::SpawnOneItem_BySwallowF,
     .isUsedUp = &Item::IsSpawnFinish_BySwallowF},
    {.category = Category::swallowZ,
     .charges = Kind::Charges::ForItself,
     .gives = true,
     .givesByItself = true,
     .eats = true,
     .recharges = true,
     .rests = [](const Item& item) { return !item.canSwallow && HasNoOwnCharges(item); },
     .hasSomethingToGive = [](Item& item) { return !item.canSwallow && ByItself.AreLeft(item); }},
    {.category = Category::booster, .isBuff = true},
    {.category = Category::nocdbuff, .isBuff = true},
    {.category = Category::giftbuff, .isBuff = true},
};

}  // namespace

const MergeItemKind& MergeItemKind::Of(MergeItemCategoryType category) {
  static const MergeItemKind plain;
  const auto row = std::ranges::find(Kinds, category, &MergeItemKind::category);
  return row == std::end(Kinds) ? plain : *row;
}

bool MergeItemData::NeedOpenDelay() const {
  return !boxOpenDelayStart && Definition && Definition->BoxOpenTime > 0;
}

bool MergeItemData::IsInOpenDelay() const { return boxOpenDelayStart && boxOpenDelayEndTime > DateTime::Min; }

bool MergeItemData::IsInCD() const {
  const auto rests = Definition ? KindOf(*this).rests : nullptr;
  return rests && rests(*this);
}

bool MergeItemData::CanSpawnItem_WithClick() {
  const auto hasSomething = Definition ? KindOf(*this).hasSomethingToGive : nullptr;
  if (!hasSomething) return false;
  const DateTime due = ChargeFinishDate;
  const bool canGive = hasSomething(*this);
  if (ChargeFinishDate != due) SaveBoardSoon();
  return canGive;
}

int32_t MergeItemData::GetCdSeconds() const {
  const auto end = EndOfCooldown(*this);
  return end ? Truncate((this->*end - TimerSystem::UtcNow()).TotalSeconds()) : 0;
}

int32_t MergeItemData::GetClearCDCost() const {
  constexpr int32_t unknownLength = -114514;
  if (!Definition) return 0;
  DateTime end;
  int32_t period = 0;
  const Kind& kind = KindOf(*this);
  if (kind.recharges) {
    const Charges& charges = kind.charges == Kind::Charges::ForItself ? ByItself : ByTap;
    end = this->*charges.deadline;
    period = (*Definition).*charges.period;
  } else if (kind.rests && IsInOpenDelay()) {
    end = boxOpenDelayEndTime;
    period = Definition->BoxOpenTime >= 1 ? Definition->BoxOpenTime : Definition->ChargeLoopCDSecond;
    if (period < 1) return unknownLength;
  }
  if (end == DateTime::Min || end == DateTime::Max || period < 1) return 0;
  const int32_t remaining = Truncate((end - TimerSystem::UtcNow()).TotalSeconds());
  if (remaining <= 0) return 0;
  const auto whole = static_cast<float>(int64_t{Definition->FinishChargeCost} * remaining);
  return Ceiling(whole / static_cast<float>(period));
}

void MergeItemData::SpawnOneItem_ByInfiniteContainer() {
  if (!Definition) return;
  const Ref<MergeController> controller = *MergeController::CurrentController;
  const bool isFree =
      controller && controller->IsInNoCDTime && Definition->CategoryType == Category::container;
  if (!isFree) {
    TryRefreshChargeDate_ByInfiniteContainer();
    if (ByTap.Use(*this)) ++spawnCount;
    SaveBoardSoon();
  }
  Changed.Raise(MergeItemChange::States);
}

void MergeItemData::SpawnOneItem_ByFiniteContainer() {
  if (!HasDefinition(*this)) return;
  if (ByTap.Take(*this) && chargeRemainUseTimes == 0 && totalChargedCount > 0) StartOpenDealy_RechargeItem();
  SaveBoardSoon();
}

void MergeItemData::SpawnOneItem_ByBoxed() {
  if (Definition && Definition->ChargeLoopCDSecond > 0)
    SpawnOneItem_ByInfiniteContainer();
  else
    SpawnOneItem_ByFiniteContainer();
}

void MergeItemData::SpawnOneItem_ByModelSwitch() {
  if (!HasDefinition(*this)) return;
  ++spawnCount;
  SaveBoardSoon();
}

void MergeItemData::SpawnOneItem_BySwallowC() {
  if (!Definition) return;
  if (ByTap.Take(*this)) ++spawnCount;
  if (!ByTap.AreLeft(*this)) canSwallow = true;
  SaveBoardSoon();
}

void MergeItemData::SpawnOneItem_BySwallowF() {
  if (!HasDefinition(*this)) return;
  ByTap.Take(*this);
  SaveBoardSoon();
}

void MergeItemData::SpawnOneItem_ByAutoContainer() {
  if (!Definition) return;
  TryRefreshChargeDate_ByAutoContainer();
  if (ByItself.AreLeft(*this)) {
    ByItself.Use(*this);
    ++autoSpawnCount;
  }
  if (Definition->CategoryType == Category::swallowZ && !ByItself.AreLeft(*this) &&
      !IsSpawnFinish_BySwallowZ())
    canSwallow = true;
  SaveBoardSoon();
  Changed.Raise(MergeItemChange::States);
}

bool MergeItemData::IsSpawnFinish_ByFiniteContainer() const { return !ByTap.AreLeft(*this); }

bool MergeItemData::IsSpawnFinish_ByBoxed() const {
  return Definition && Definition->ChargeLoopCDSecond <= 0 && !ByTap.AreLeft(*this);
}

bool MergeItemData::IsSpawnFinish_BySwallowF() const { return !ByTap.AreLeft(*this); }

bool MergeItemData::IsSpawnFinish_ByModelSwitch() const {
  return Definition && spawnCount >= OutputsOfMode(*this);
}

bool MergeItemData::IsSpawnFinish_BySwallowZ() const {
  return Definition && autoSpawnCount >= int64_t{Definition->CanSpawnCountByOneCharge_Auto} *
                                             Definition->TotalChargeCount_Auto * Definition->EatenCount;
}

void MergeItemData::TryRefreshChargeDate_ByInfiniteContainer() {
  if (Definition && Definition->CategoryType != Category::wake && ByTap.CatchUp(*this)) SaveBoard();
}

void MergeItemData::TryRefreshChargeDate_ByAutoContainer() {
  if (!Definition || Definition->ChargeLoopCDSecond_Auto < 1 || ByItself.IsFull(*this)) return;
  if (ChargeFinishDate_Auto == DateTime::Max && ByItself.AreLeft(*this)) ByItself.StartTimer(*this);
  if (ByItself.CatchUp(*this)) SaveBoard();
}

void MergeItemData::ClearCD() {
  if (!IsInCD()) return;
  if (const Charges* const charges = Recharging(*this)) {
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
  if (const Charges* const charges = Recharging(*this)) {
    charges->Shorten(*this, seconds);
  } else {
    boxOpenDelayEndTime = boxOpenDelayEndTime.AddSeconds(-seconds);
    if (boxOpenDelayEndTime <= TimerSystem::UtcNow()) boxOpenDelayEndTime = DateTime::Min;
  }
  if (refresh) Changed.Raise(MergeItemChange::States);
  if (save) SaveBoard();
}

void MergeItemData::StartOpening(int32_t seconds, MergeItemChange change) {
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
  if (!Definition || Definition->CategoryType != Category::modelSwitch || !IsFree() || modelSwitchChanged)
    return;
  const DateTime now = TimerSystem::UtcNow();
  // A start that is yet to come was set before the clock was put back.
  if (modelSwitchStartTime == DateTime::Min || modelSwitchStartTime > now) {
    modelSwitchStartTime = now;
    SaveBoardSoon();
  }
  if (modelSwitchStartTime.AddSeconds(Definition->ModelSwitchCDTime) > now) return;
  modelSwitchChanged = true;
  spawnCount = 0;
  modelSwitchStartTime = DateTime::Max;
  SaveBoardSoon();
}

void MergeItemData::RestartImpossibleTimers() {
  if (!Definition) return;
  const auto restart = [](DateTime& end, int32_t seconds, const DateTime& now = TimerSystem::UtcNow()) {
    if (end == DateTime::Max || !IsImpossible(end, seconds, now)) return;
    end = now.AddSeconds(seconds);
    SaveBoardSoon();
  };
  restart(ChargeFinishDate, Definition->ChargeLoopCDSecond);
  restart(ChargeFinishDate_Auto, Definition->ChargeLoopCDSecond_Auto);
  restart(boxOpenDelayEndTime, std::max(Definition->BoxOpenTime, Definition->ChargeLoopCDSecond));
  restart(boosterDieTime, Definition->SpeedUpSenconds);
  restart(bubbleDieTime, Definition->DieTime);
  // Without a connection, the server's clock is the phone's.
  restart(dieEndTime, Definition->dieEndTime, TimerSystem::ServerUtcNow());
}

void MergeItemData::ReduceCDTime() {
  const auto end = EndOfCooldown(*this);
  if (ISReduceCD || !end) return;
  const DateTime now = TimerSystem::UtcNow();
  this->*end = now + TimeSpan((this->*end - now).Ticks() / 2);
  ISReduceCD = true;
  SaveBoardSoon();
}

void MergeItemData::ResetCDTime() {
  const auto end = EndOfCooldown(*this);
  if (!ISReduceCD || !end) return;
  const TimeSpan left = this->*end - TimerSystem::UtcNow();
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
  if (!IsFree() || !IsInCD()) return false;
  const DateTime now = TimerSystem::UtcNow();
  if (boosterAffectEndTime != DateTime::Min && boosterAffectLastCheckTime != DateTime::Min &&
      boosterAffectLastCheckTime < now) {
    const double seconds = (std::min(boosterAffectEndTime, now) - boosterAffectLastCheckTime).TotalSeconds();
    tempCdSpeedUp += std::max(seconds / 2, 0.0);
    if (tempCdSpeedUp > 1) {
      ClearCD(0, true, false);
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
    if (neighbour->Definition->CategoryType != Category::booster || !neighbour->IsBoosterStart() ||
        end <= now || end <= boosterAffectEndTime)
      continue;
    boosterAffectEndTime = end;
    boosterAffectLastCheckTime = now;
  }
  return boosterAffectEndTime != DateTime::Min;
}

}  // namespace tansy
