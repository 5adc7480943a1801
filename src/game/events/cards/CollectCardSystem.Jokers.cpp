// The functions of `CollectCardSystem` for jokers, which the player exchanges for a card of their choice.

#include "game/events/cards/CollectCardSystem.h"

#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

// Plain and golden jokers have separate flags, so this is false for a card with only the golden
// flag. An unknown name also gives false.
bool CollectCardSystem::IsJokeyCard(const std::string& cardName) const {
  const CardRef card = Find(cardName);
  return card && card->isJokeyCard;
}

bool CollectCardSystem::IsGoldJokeyCard(const std::string& cardName) const {
  const CardRef card = Find(cardName);
  return card && card->isGoldJokeyCard;
}

// The comparison is strict: at the exact second of expiry the joker can no longer be used.
bool CollectCardSystem::CanBeUsed(const JokeyCardSaveData& joker) const {
  return joker.getCardTime.AddSeconds(jokeyCardLastTime) > TimerSystem::ServerUtcNow();
}

// An empty `fits` accepts every name. If two jokers have the same time, the one earlier in the
// list wins. The result points into `JokeyCardList`, so it must not be used after the list
// changes.
const JokeyCardSaveData* CollectCardSystem::OldestJoker(const JokerTest& fits) const {
  const JokeyCardSaveData* oldest = nullptr;
  for (const JokeyCardSaveData& joker : JokeyCardList)
    if (CanBeUsed(joker) && (!fits || fits(joker.jokeyCardName)) &&
        (!oldest || joker.getCardTime < oldest->getCardTime))
      oldest = &joker;
  return oldest;
}

const JokeyCardSaveData* CollectCardSystem::OldestJoker(bool isGold) const {
  return OldestJoker([&](const std::string& name) { return IsGoldJokeyCard(name) == isGold; });
}

bool CollectCardSystem::HasJokeyCard() const { return OldestJoker() != nullptr; }
bool CollectCardSystem::HasJokeyCard(bool isGold) const { return OldestJoker(isGold) != nullptr; }

// Returns true while the player holds a joker of this name that has not expired.
bool CollectCardSystem::CheckJokeyCardOutOfTime(const std::string& cardName) const {
  return (IsJokeyCard(cardName) || IsGoldJokeyCard(cardName)) &&
         OldestJoker([&](const std::string& name) { return name == cardName; });
}

// Returns the moment of expiry, not a duration. All jokers last equally long, so the oldest is
// also the next to expire.
DateTime CollectCardSystem::GetRecentJokeyCardLeftTime() const {
  const JokeyCardSaveData* const joker = OldestJoker();
  return joker ? joker->getCardTime.AddSeconds(jokeyCardLastTime) : DateTime::Min;
}

std::string CollectCardSystem::GetRecentJokeyCardName() const {
  const JokeyCardSaveData* const joker = OldestJoker();
  return joker ? joker->jokeyCardName : "";
}

// Does nothing unless the collection is active, the chosen card exists and isn't a joker, and the
// player has a usable joker of the requested kind.
void CollectCardSystem::ExchangeJokeyToCard(bool isGoldJokey, const std::string& cardName) {
  const CardRef card = Find(cardName);
  const JokeyCardSaveData* const joker = OldestJoker(isGoldJokey);
  if (collectActivityState != ActivityModuleState::Success || !card || card->IsJoker() || !joker) return;
  // `joker` points into the vector, so the difference is its index. The pointer is invalid after
  // this line.
  JokeyCardList.erase(JokeyCardList.begin() + (joker - JokeyCardList.data()));
  AddCardByNameAndCount(cardName, 1);
}

}  // namespace tansy
