// The album's button on the town's screen. While the player has a joker, which they can exchange for a card
// of their choice, the button shows the joker and the time left to use it.

#include <algorithm>

#include "engine/assets/Texts.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/shell/panels/MapEntry.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

using Osprey::EventManager::EventManager;

namespace {

const CollectCardSystem& Cards() { return CollectCardSystem::Instance(); }

/// Returns whether the button shows the player's oldest joker and the time left for it. It shows the season
/// instead if there is no joker, or if the season ends before the joker expires.
bool ShowsJoker() {
  const DateTime end = Cards().GetRecentJokeyCardLeftTime();
  return end != DateTime::Min && end < Cards().EndOfSeason();
}

void OpenAlbum() {
  MapEntry::Opens(CollectCardSystem::UIPanel_CardGroup)();
  if (Cards().HasJokeyCard())
    EventManager::ExecuteEvent(CollectCardSystem::Event_IsChooseNow, Cards().GetRecentJokeyCardName());
}

const AddMapEntry AlbumEntry(
    {.button = "btn_CollectCard",
     .tap = OpenAlbum,
     .isShown = [] { return Cards().collectActivityState == ActivityModuleState::Success; },
     .hasNews =
         [] {
           // Ignore new cards whose group is missing in the tables. The album doesn't show such groups, so
           // the player could never look at these cards.
           return std::ranges::any_of(Cards().cardGroupDic, [](const auto& group) {
             return Cards().IsOwnNewThisGroup(group.first);
           });
         },
     .label =
         [] {
           const Wording left =
               Cards().TimeUntil(ShowsJoker() ? Cards().GetRecentJokeyCardLeftTime() : Cards().EndOfSeason());
           // If the season lasts too long for a countdown, the button shows the album's name.
           return left.empty() ? Texts::Get("Map/Album") : left;
         },
     .picture = [] { return ShowsJoker() ? Cards().GetRecentJokeyCardName() : Cards().seasonBookName(); }});

}  // namespace

}  // namespace tansy
