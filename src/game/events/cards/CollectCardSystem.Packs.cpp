// The functions of `CollectCardSystem` that open packs of cards.

#include "game/events/cards/CollectCardSystem.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Random.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

namespace {

/// `OpenCardPackage` draws the cards of a pack in several passes, until the pack is full or `MostPasses` is
/// reached. The first `ChoosyPasses` passes skip cards whose `open_week` is still to come.
constexpr int MostPasses = 10, ChoosyPasses = 5;
/// Maximum depth of pools within pools. Ends the search if a pool contains itself.
constexpr int DeepestPond = 10;

}  // namespace

// Weeks count from 1. Days 0 to 6 after the start give week 1, and day 7 gives 8 / 7.0, rounded up
// to 2. The divisor must be a floating-point number, or the division would round down first.
int32_t CollectCardSystem::WeekOfNow() const {
  const int days = (TimerSystem::ServerUtcNow() - startTime).Days();
  return static_cast<int32_t>(std::ceil((days + 1) / 7.0));
}

std::vector<std::string> CollectCardSystem::ScreenCardListByWeek(
    const std::vector<std::string>& cardNames) const {
  std::vector<std::string> open;
  const int32_t week = WeekOfNow();
  std::ranges::copy_if(cardNames, std::back_inserter(open), [&](const std::string& name) {
    const CardRef card = Find(name);
    return card && card->open_week <= week;
  });
  return open;
}

// Draws an entry with a chance in proportion to its weight. With weights 1 and 3, the number drawn
// is 1 to 4: 1 picks the first entry, and 2 to 4 pick the second. A single entry is returned
// whatever its weight. Without a positive sum the result is empty.
std::string CollectCardSystem::GetRandomCardTagFromPond(const std::vector<RandomCardWithWidget>& entries) {
  if (entries.size() == 1) return entries.front().cardTag;
  int64_t sum = 0;
  for (const RandomCardWithWidget& entry : entries) sum += entry.weight;
  if (sum <= 0) return "";
  int64_t left = Random::Long(1, sum);
  for (const RandomCardWithWidget& entry : entries)
    if ((left -= entry.weight) <= 0) return entry.cardTag;
  return "";
}

// Follows pool names down until the draw is no longer a pool. Inner pools use only their random
// entries, not their default tags.
std::string CollectCardSystem::DrawTag(const PondDefinition& pond) const {
  std::string drawn = GetRandomCardTagFromPond(pond.randomCardTagList);
  for (int depth = 0; depth < DeepestPond; ++depth) {
    const PondDefinition* const inner = pondDic.Find(drawn);
    if (!inner) break;
    drawn = GetRandomCardTagFromPond(inner->randomCardTagList);
    if (cardListByTag.Has(drawn)) break;
  }
  return drawn;
}

// Adds at most one card, and never one that the pack already holds. If no candidate is left, it
// adds nothing, and a later pass can try again.
void CollectCardSystem::DrawByTag(const std::string& tag, bool heedsWeek,
                                  std::vector<std::string>& drawn) const {
  const std::vector<std::string>* const tagged = cardListByTag.Find(tag);
  if (!tagged) return;
  std::vector<std::string> candidates = heedsWeek ? ScreenCardListByWeek(*tagged) : *tagged;
  std::erase_if(candidates, [&](const std::string& name) { return std::ranges::count(drawn, name) > 0; });
  if (!candidates.empty()) drawn.push_back(candidates[static_cast<size_t>(Random::Index(candidates.size()))]);
}

std::vector<std::string> CollectCardSystem::OpenCardPackage(const std::string& packageName) {
  const CardRef* const package = cardPackageDic.Find(packageName);
  const PondDefinition* const pond = package ? pondDic.Find((*package)->pondName) : nullptr;
  if (!pond) return {};
  std::vector<std::string> drawn;
  // `std::ssize` is signed, so the difference can be compared with 0 safely.
  const auto missing = [&, count = (*package)->createCount] { return count - std::ssize(drawn); };
  for (int pass = 0; pass < MostPasses && missing() > 0; ++pass) {
    const bool isChoosy = pass < ChoosyPasses;
    for (const std::string& tag : pond->defaultCardTagList)
      if (missing() > 0) DrawByTag(tag, isChoosy, drawn);
    // The number of draws is fixed before the loop, because a draw can fail to add a card. For a
    // pack of 5 with 2 cards from default tags, a pass makes at most 3 draws here. Whatever is
    // still missing waits for the next pass, and the pack stays short if the last pass can't fill
    // it.
    for (auto draws = missing(); draws > 0 && missing() > 0; --draws)
      DrawByTag(DrawTag(*pond), isChoosy, drawn);
  }
  AddCardByList(drawn);
  return drawn;
}

void CollectCardSystem::AddCardByList(const std::vector<std::string>& cardNameList) {
  if (collectActivityState != ActivityModuleState::Success) return;
  needCheckCardList = cardNameList;
  // Store the check for complete groups instead of running it now. It empties `needCheckCardList`
  // as it starts, so a second call finds nothing to check.
  CheckCompleteGroupByOpenPackage = [this] {
    OrderedSet<std::string> groups;
    // `groups.Add` lets only the first card of a group through. Three new cards from two groups
    // thus lead to two checks.
    for (const std::string& name : std::exchange(needCheckCardList, {}))
      if (const CardRef card = Find(name); card && groups.Add(card->groupName)) CheckOnGetCard(name);
  };
  for (const std::string& name : cardNameList) Add(name, 1);
  // Save once, after all cards have been added.
  SaveData();
}

}  // namespace tansy
