// The album's button on the map's screen. While a camera can be used it shows that one, and how long
// its film lasts.

#include <algorithm>

#include "engine/assets/Texts.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/shell/panels/MapEntry.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

using Osprey::EventManager::EventManager;

namespace {

const CollectCardSystem& Cards() { return CollectCardSystem::Instance(); }

/// Not while the season ends before the film does.
bool ShowsJoker() {
  const DateTime end = Cards().GetRecentJokeyCardLeftTime();
  return end != DateTime::Min && end < Cards().EndOfSeason();
}

void OpenAlbum() {
  MapEntry::Opens(CollectCardSystem::UIPanel_CardGroup)();
  if (const std::string joker = Cards().JokerToUse(); Cards().FindsMissingCard(joker))
    EventManager::ExecuteEvent(CollectCardSystem::Event_IsChooseNow, joker);
}

const AddMapEntry AlbumEntry(
    {.button = "btn_CollectCard",
     .tap = OpenAlbum,
     .isShown = [] { return Cards().collectActivityState == ActivityModuleState::Success; },
     .hasNews =
         [] {
           // Not of cards that the tables no longer have: nobody could look at those.
           return std::ranges::any_of(Cards().cardGroupDic, [](const auto& group) {
             return Cards().IsOwnNewThisGroup(group.first);
           });
         },
     .label =
         [] {
           const Wording left =
               Cards().TimeUntil(ShowsJoker() ? Cards().GetRecentJokeyCardLeftTime() : Cards().EndOfSeason());
           // A season that goes on for years has its name there.
           return left.empty() ? Texts::Get("Map/Album") : left;
         },
     .picture = [] { return ShowsJoker() ? Cards().GetRecentJokeyCardName() : Cards().seasonBookName(); }});

}  // namespace

}  // namespace tansy
