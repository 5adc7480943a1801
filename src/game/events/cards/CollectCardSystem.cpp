/*
 * Opens and closes the season, keeps count of the player's cards, and offers and grants the
 * rewards for complete groups and the complete album. `InitSystem` reads the tables, loads the
 * record and sets `collectActivityState` to `Success`; adding cards and claiming rewards do
 * nothing in other states. A reward takes two steps: the `Check` methods only send an event that
 * offers it, and the `Claim` methods mark it as claimed, grant it and save. Claiming a group's
 * reward also checks whether the final one is due.
 */
#include "game/events/cards/CollectCardSystem.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/AnalyticsUtils.h"

namespace tansy {

using Osprey::Analytics::AnalyticsUtils;
using Osprey::EventManager::EventManager;
using Osprey::Timer::TimerSystem;

namespace {

/// If more days than this are left, no countdown is shown.
constexpr int MostDaysShown = 99;
constexpr int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

}  // namespace

// --- The season ------------------------------------------------------------------------------

void CollectCardSystem::InitSystem(int32_t curLevel, const std::string& cardJson, const std::string& pondJson,
                                   decltype(GetNameByKey) getNameByKey,
                                   decltype(GetSpriteNameWithAtlas) getSpriteNameWithAtlas,
                                   decltype(GiveRewardsAction) giveRewardsAction,
                                   decltype(RefreshCardGroupView) refreshCardGroupView,
                                   decltype(OnChangeSeason) onChangeSeason,
                                   decltype(ShowTipWithPos) showTipWithPos) {
  // Don't read the configuration again after the season has opened. It could already be that of the next
  // season, but the loaded cards belong to this one.
  if (!hasInitSystem && !AnalysisRemoteConfig()) return SetState(ActivityModuleState::Error);
  // After a failed read the state stays `Error`, even if this call could read the configuration,
  // until something else resets it, as `SetSaveDataFromFirestore` does.
  if (collectActivityState == ActivityModuleState::Error) return;
  const DateTime now = TimerSystem::ServerUtcNow();
  // Comes before the check for `Success`, so a repeated call can also close an open season. Both
  // dates are exclusive, while the level is inclusive: with a `startLevel` of 15, level 15 is
  // enough.
  if (curLevel < startLevel || now <= startTime || now >= EndOfSeason())
    return SetState(ActivityModuleState::Closed);
  // The season is already open, and loading again would only repeat the work and the offers.
  if (collectActivityState == ActivityModuleState::Success) return;
  // Done once per session. A later call, for example after the record was replaced, ignores its
  // callbacks and tables and only loads the record. The callbacks must be set before `LoadData`,
  // which may call `OnChangeSeason`.
  if (!std::exchange(hasInitSystem, true)) {
    GetNameByKey = std::move(getNameByKey);
    GetSpriteNameWithAtlas = std::move(getSpriteNameWithAtlas);
    GiveRewardsAction = std::move(giveRewardsAction);
    RefreshCardGroupView = std::move(refreshCardGroupView);
    OnChangeSeason = std::move(onChangeSeason);
    ShowTipWithPos = std::move(showTipWithPos);
    AnalysisCardJson(cardJson);
    AnalysisPondJson(pondJson);
    // Closes the season during play, when nobody calls `InitSystem` to compare the dates.
    TimerSystem::Instance()->AddTimer(EndOfSeason(),
                                      [] { Instance().SetState(ActivityModuleState::Closed); });
  }
  if (cardGroupDic.Empty()) return SetState(ActivityModuleState::Closed);
  // The order matters. Listeners to `StateChanged` should find the record loaded, and `SaveData`
  // refuses to write before the state is `Success`.
  LoadData();
  SetState(ActivityModuleState::Success);
  // Save the name of the season. The next season needs it to remove this season's packs from the reward box.
  SaveData();
  // Comes last because the rewards can only be claimed in `Success`.
  TryGiveGroupAndFinalRewardOnInitSystem();
}

void CollectCardSystem::SetState(ActivityModuleState state) {
  // The new state is already set when listeners are called, and setting the same state again
  // doesn't call them.
  if (std::exchange(collectActivityState, state) != state) StateChanged.Raise();
}

DateTime CollectCardSystem::EndOfSeason() const { return startTime.AddDays(lastDay); }

Wording CollectCardSystem::GetFormatTime(int64_t totalSecond) const {
  const int64_t seconds = std::max<int64_t>(0, totalSecond);
  // Needs `GetNameByKey`, which `InitSystem` sets; calling an empty `std::function` throws.
  const auto unit = [this](const char* term, int64_t count) { return Format(GetNameByKey(term), count); };
  const auto days = [&] { return unit("Obj/CollectCards/Time1", seconds / Day); };
  const auto hours = [&] { return unit("Obj/CollectCards/Time2", seconds / Hour % 24); };
  const auto minutes = [&] { return unit("Obj/CollectCards/Time3", seconds / Minute % 60); };
  const auto rest = [&] { return unit("Obj/CollectCards/Time4", seconds % Minute); };
  // Smaller units are cut off, not rounded. 93784 seconds are 1 day, 2 hours, 3 minutes and 4
  // seconds, and give 1 day and 2 hours, since 26 % 24 is 2. 3725 seconds give 1 hour and 2
  // minutes, and 45 seconds only the seconds.
  if (seconds >= Day) return days() + " " + hours();
  if (seconds >= Hour) return hours() + " " + minutes();
  return seconds >= Minute ? minutes() + " " + rest() : rest();
}

Wording CollectCardSystem::TimeUntil(const DateTime& end) const {
  // If `end` has passed, this is negative, and `GetFormatTime` shows it as 0.
  const TimeSpan left = end - TimerSystem::ServerUtcNow();
  if (left.Days() > MostDaysShown) return {};
  return GetFormatTime(static_cast<int64_t>(left.TotalSeconds()));
}

// --- Cards -----------------------------------------------------------------------------------

CardRef CollectCardSystem::Find(const std::string& cardName) const {
  // Packs are in `cardPackageDic`, so the name of a pack gives null here.
  const CardRef* const card = totalCardDic.Find(cardName);
  return card ? *card : nullptr;
}

bool CollectCardSystem::Add(const std::string& cardName, int32_t count) {
  const CardRef card = Find(cardName);
  if (!card) return false;
  if (card->IsJoker()) {
    // Each joker is stored with its own time because it expires. Appending keeps the oldest first,
    // on which `ForgetOldJokers` relies.
    JokeyCardList.push_back({cardName, TimerSystem::ServerUtcNow()});
    return true;
  }
  // Must come before the next line, which creates the entry and thereby makes `Owns` true.
  if (!Owns(cardName) && !IsNewCard(cardName)) newGetCardList.push_back(cardName);
  // Creates the entry with 0 copies if the card is new. If 2147483645 copies are owned and 5 are
  // added, only 2 fit. A negative number counts as 0 when the room is worked out, so the
  // subtraction can't overflow either.
  int32_t& owned = saveCardDic[cardName];
  // Avoid an overflow: in a damaged save, `owned` can be any number.
  owned += std::min(count, std::numeric_limits<int32_t>::max() - std::max(owned, 0));
  // Sends one event per copy, so a count of 3 gives three.
  for (int32_t i = 0; i < count; ++i) AnalyticsUtils::TrackEvent("collect_card", {{"label", cardName}});
  return true;
}

void CollectCardSystem::AddCardByNameAndCount(const std::string& cardName, int32_t count) {
  // `Add` changes the record, so it is only reached while the season is open. For an unknown card
  // there is nothing to check or save.
  if (collectActivityState != ActivityModuleState::Success || !Add(cardName, count)) return;
  CheckOnGetCard(cardName);
  SaveData();
}

bool CollectCardSystem::ReduceCard(const std::string& cardName, int32_t count) {
  int32_t* const owned = saveCardDic.Find(cardName);
  // Takes all copies or none: with 2 owned and a count of 3, nothing changes.
  if (collectActivityState != ActivityModuleState::Success || !owned || *owned < count) return false;
  *owned -= count;
  SaveData();
  return true;
}

OrderedMap<std::string, CardRef> CollectCardSystem::GetCommonCardDic() const {
  OrderedMap<std::string, CardRef> cards;
  for (const auto& [name, card] : totalCardDic)
    if (!card->IsJoker()) cards.Add(name, card);
  return cards;
}

int32_t CollectCardSystem::OwnedInAlbum() const {
  return static_cast<int32_t>(std::ranges::count_if(
      totalCardDic, [this](const auto& card) { return !card.second->IsJoker() && Owns(card.first); }));
}

int32_t CollectCardSystem::OwnedIn(const CardGroupData& group) const {
  return static_cast<int32_t>(
      std::ranges::count_if(group.cardList, [this](const CardRef& card) { return Owns(card->cardName); }));
}

bool CollectCardSystem::IsAlbumFull() const {
  // Jokers are passed over because `Add` never enters them in `saveCardDic`. Without cards in the
  // table the result is true.
  return std::ranges::all_of(totalCardDic,
                             [this](const auto& card) { return card.second->IsJoker() || Owns(card.first); });
}

bool CollectCardSystem::IsNewCard(const std::string& cardName) const {
  return std::ranges::count(newGetCardList, cardName) > 0;
}

bool CollectCardSystem::IsOwnNewThisGroup(const std::string& groupName) const {
  const CardGroupData* const group = cardGroupDic.Find(groupName);
  return group && std::ranges::any_of(group->cardList,
                                      [this](const CardRef& card) { return IsNewCard(card->cardName); });
}

void CollectCardSystem::TrySetCardNotNew(const std::string& groupName) {
  // Names that the tables no longer have belong to no group and stay in the list.
  const size_t seen = std::erase_if(newGetCardList, [&](const std::string& name) {
    const CardRef card = Find(name);
    return card && card->groupName == groupName;
  });
  if (seen == 0) return;
  newCardPointAction.Raise();
  SaveData();
}

void CollectCardSystem::SetOnlyShowDontHaveCard(bool isOn) {
  IsOnlyShowDontHaveCard = isOn;
  SaveData();
}

// --- Rewards ---------------------------------------------------------------------------------

bool CollectCardSystem::HasClaimed(const std::string& groupName) const {
  // A missing entry and an entry of false both mean that the reward is not claimed.
  const bool* const isClaimed = hasClaimGroupRewards.Find(groupName);
  return isClaimed && *isClaimed;
}

void CollectCardSystem::CheckOnGetCard(const std::string& cardName) const {
  const CardRef card = Find(cardName);
  if (card && !hasClaimFinalReward && !HasClaimed(card->groupName)) CheckGiveGroupReward(card->groupName);
}

void CollectCardSystem::CheckGiveGroupReward(const std::string& groupName) const {
  // `OwnedIn` counts different cards, so duplicates don't help: 8 of 9 cards stay incomplete,
  // however many copies there are.
  const CardGroupData* const group = cardGroupDic.Find(groupName);
  if (group && totalRewardDic.Has(groupName) && OwnedIn(*group) == std::ssize(group->cardList))
    EventManager::ExecuteEvent(Event_OpenCompelteGroup, groupName);
}

void CollectCardSystem::CheckGiveFinalReward() const {
  // What counts is the claims, not the cards owned. For an empty dictionary `all_of` is true, so
  // the next condition also asks for at least one group.
  const bool isFull =
      std::ranges::all_of(cardGroupDic, [this](const auto& group) { return HasClaimed(group.first); });
  if (isFull && !cardGroupDic.Empty() && !hasClaimFinalReward && totalRewardDic.Has(FinalReward))
    EventManager::ExecuteEvent(Event_OpenCompelteTotal);
}

void CollectCardSystem::TryGiveGroupAndFinalRewardOnInitSystem() const {
  if (hasClaimFinalReward) return;
  // Offers again what was complete but not claimed when the game was last closed, since only
  // claims are saved, not offers.
  for (const auto& [name, group] : cardGroupDic)
    if (!HasClaimed(name)) CheckGiveGroupReward(name);
  CheckGiveFinalReward();
}

void CollectCardSystem::ClaimGroupReward(const std::string& groupName, const RewardPackContainer& rewards) {
  if (collectActivityState != ActivityModuleState::Success || HasClaimed(groupName)) return;
  // Marked before granting, so that a second call made while the rewards are given finds it
  // claimed. `CheckGiveFinalReward` also needs this mark to count the group. Whether the group is
  // complete is not checked here.
  hasClaimGroupRewards.Set(groupName, true);
  GiveRewardsAction(rewards, false);
  CheckGiveFinalReward();
  SaveData();
}

void CollectCardSystem::ClaimFinalReward() {
  if (collectActivityState != ActivityModuleState::Success || hasClaimFinalReward) return;
  // Without a configured final reward it isn't marked as claimed, so it can still be claimed once
  // there is one.
  if (const RewardPackContainer* const rewards = totalRewardDic.Find(FinalReward)) {
    hasClaimFinalReward = true;
    GiveRewardsAction(*rewards, false);
  }
  SaveData();
}

}  // namespace tansy
