/*
 * Describes how each category of item behaves on the board, as a table of flags and functions that
 * `Of` looks up. Code that handles an item can ask its row whether it rests, whether it has
 * something to give, how to take a charge and how to catch up with elapsed time, instead of
 * testing categories itself. The functions work on the `MergeItemData` passed to them, and the
 * table itself never changes. The `charges` value also decides how `MergeItemDefinition` reads the
 * charge columns of its table.
 */
#include "game/board/items/MergeItemKind.h"

#include <algorithm>

#include "game/board/record/ItemCharges.h"

namespace tansy {

using Osprey::Timer::TimerSystem;
using Category = MergeItemCategoryType;

namespace {

using Kind = MergeItemKind;

// Looks at tap charges alone, so a `dualSkills` item can rest by this test while it still has
// charges of its own.
bool HasNoCharges(const MergeItemData& item) { return !TapCharges.AreLeft(item); }
bool HasNoOwnCharges(const MergeItemData& item) { return !OwnCharges.AreLeft(item); }
// The end time itself counts as awake: an item due at 12:00:00 wakes at exactly 12:00:00.
bool IsAwake(const MergeItemData& item) { return item.ChargeFinishDate <= TimerSystem::UtcNow(); }
void CatchUp(MergeItemData& item) { item.TryRefreshChargeDate_ByInfiniteContainer(); }

/// Returns whether the generator has a charge (a supply of items) for taps. If it has none, starts the
/// cooldown that restores one, unless the cooldown is already running. Restarts the cooldown if a change of
/// the device's clock has moved its end too far into the future.
bool HasChargeOrWaits(MergeItemData& item) {
  if (TapCharges.AreLeft(item)) return true;
  // This can change the item, so asking a `container` or `boxed` item whether it has something to
  // give isn't a pure query. The `rests` functions take a const item and start no timer.
  if (IsImpossible(item.ChargeFinishDate, item.Definition->ChargeLoopCDSecond)) TapCharges.StartTimer(item);
  return false;
}

/// Whether the item is open and still has something to give. A chest gives one reward even if its table row
/// defines no charges.
bool IsOpenAndNotEmpty(MergeItemData& item) {
  const MergeItemDefinition& definition = *item.Definition;
  // A container that still has to be opened, or is opening, gives nothing, whatever its charges.
  if (item.NeedOpenDelay() || item.IsInOpenDelay()) return false;
  // Both numbers must be below 1. With 0 and 0 a chest gives without charges; with 0 and 1 the
  // stored tap charges decide.
  const bool paysOnce = definition.SecondCategoryType == Category::chest &&
                        definition.CanSpawnCountByOneCharge < 1 && definition.TotalChargeCount < 1;
  return paysOnce || TapCharges.AreLeft(item);
}

// One row per category, since `Of` returns the first match. Fields that a row leaves out keep
// their defaults from `MergeItemKind`, and those present must follow its declaration order.
// `rests` and `hasSomethingToGive` aren't opposites: a `dualSkills` item without tap charges
// rests, yet can still give from its own. The eating categories give only while `canSwallow` is
// false, and `swallowF` and `swallowZ` need a charge as well.
constexpr Kind Kinds[] = {
    {.category = Category::container,
     .gives = true,
     .recharges = true,
     .rests = HasNoCharges,
     .hasSomethingToGive = HasChargeOrWaits,
     .takeCharge = &MergeItemData::SpawnOneItem_ByInfiniteContainer,
     .passTime = CatchUp},
    {.category = Category::finiteContainer,
     .gives = true,
     .isFinite = true,
     .rests = [](const MergeItemData& item) { return item.IsInOpenDelay(); },
     .hasSomethingToGive = IsOpenAndNotEmpty,
     .takeCharge = &MergeItemData::SpawnOneItem_ByFiniteContainer,
     .isUsedUp = &MergeItemData::IsSpawnFinish_ByFiniteContainer,
     .passTime =
         [](MergeItemData& item) {
           // Ends the opening once its time is reached. The first test keeps `ClearCD` away from
           // containers that aren't opening.
           if (item.IsInOpenDelay() && item.boxOpenDelayEndTime <= TimerSystem::UtcNow()) item.ClearCD();
         }},
    {.category = Category::boxed,
     .gives = true,
     .givesLocked = true,
     .recharges = true,
     .rests =
         [](const MergeItemData& item) {
           // With a `ChargeLoopCDSecond` of 0 the item never rests, even when empty; with 60 it
           // rests whenever its tap charges are gone.
           return item.Definition->ChargeLoopCDSecond > 0 && HasNoCharges(item);
         },
     .hasSomethingToGive = HasChargeOrWaits,
     .takeCharge = &MergeItemData::SpawnOneItem_ByBoxed,
     .isUsedUp = &MergeItemData::IsSpawnFinish_ByBoxed,
     .passTime = CatchUp},
    {.category = Category::wake,
     .gives = true,
     .isFinite = true,
     .recharges = true,
     .rests = [](const MergeItemData& item) { return !IsAwake(item); },
     .hasSomethingToGive = [](MergeItemData& item) { return IsAwake(item) && TapCharges.AreLeft(item); },
     .takeCharge = &MergeItemData::SpawnOneItem_ByFiniteContainer,
     .isUsedUp = &MergeItemData::IsSpawnFinish_ByFiniteContainer},
    {.category = Category::produced,
     .charges = Kind::Charges::ForItself,
     .gives = true,
     .givesByItself = true,
     .recharges = true,
     .rests = HasNoOwnCharges,
     .hasSomethingToGive = [](MergeItemData& item) { return OwnCharges.AreLeft(item); }},
    {.category = Category::dualSkills,
     .charges = Kind::Charges::Both,
     .gives = true,
     .givesByItself = true,
     .recharges = true,
     .rests = HasNoCharges,
     .hasSomethingToGive =
         [](MergeItemData& item) { return TapCharges.AreLeft(item) || OwnCharges.AreLeft(item); },
     .takeCharge = &MergeItemData::SpawnOneItem_ByInfiniteContainer,
     .passTime = CatchUp},
    {.category = Category::modelSwitch,
     .gives = true,
     .hasSomethingToGive = [](MergeItemData& item) { return !item.IsSpawnFinish_ByModelSwitch(); },
     .takeCharge = &MergeItemData::SpawnOneItem_ByModelSwitch,
     .isUsedUp = &MergeItemData::IsSpawnFinish_ByModelSwitch,
     .passTime = [](MergeItemData& item) { item.CheckModelSwitch(); }},
    {.category = Category::swallowC,
     .gives = true,
     .eats = true,
     .hasSomethingToGive = [](MergeItemData& item) { return !item.canSwallow; },
     .takeCharge = &MergeItemData::SpawnOneItem_BySwallowC},
    {.category = Category::swallowT,
     .gives = true,
     .eats = true,
     .hasSomethingToGive = [](MergeItemData& item) { return !item.canSwallow; },
     .takeCharge = &MergeItemData::SpawnOneItem_BySwallowC},
    {.category = Category::swallowF,
     .gives = true,
     .eats = true,
     .hasSomethingToGive = [](MergeItemData& item) { return !item.canSwallow && TapCharges.AreLeft(item); },
     .takeCharge = &MergeItemData::SpawnOneItem_BySwallowF,
     .isUsedUp = &MergeItemData::IsSpawnFinish_BySwallowF},
    {.category = Category::swallowZ,
     .charges = Kind::Charges::ForItself,
     .gives = true,
     .givesByItself = true,
     .eats = true,
     .recharges = true,
     .rests = [](const MergeItemData& item) { return !item.canSwallow && HasNoOwnCharges(item); },
     .hasSomethingToGive = [](MergeItemData& item) { return !item.canSwallow && OwnCharges.AreLeft(item); }},
    {.category = Category::booster, .isBuff = true},
    {.category = Category::nocdbuff, .isBuff = true},
    {.category = Category::giftbuff, .isBuff = true},
};

}  // namespace

// Accepts any category. One without a row, such as `simple`, gets the default behaviour rather
// than an error.
const MergeItemKind& MergeItemKind::Of(MergeItemCategoryType category) {
  // Static because the function returns a reference, which must stay valid after the call.
  static const MergeItemKind plain;
  const auto row = std::ranges::find(Kinds, category, &MergeItemKind::category);
  return row == std::end(Kinds) ? plain : *row;
}

}  // namespace tansy
