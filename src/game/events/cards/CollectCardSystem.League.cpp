// The functions of `CollectCardSystem` for cards that the players of a league send to each other.

#include "game/events/cards/CollectCardSystem.h"

#include <utility>

#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/util/SdkUtils.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

// Until these functions are set, `CanSend` and `CanRequest` return false, because they test for an
// empty function before calling it.
void CollectCardSystem::InitLeagueCard(decltype(IsInLeague) isInLeague,
                                       decltype(RequestCardaction) requestCardAction,
                                       decltype(SendCardAction) sendCardAction,
                                       decltype(IsRequestInCD) isRequestInCD) {
  IsInLeague = std::move(isInLeague);
  RequestCardaction = std::move(requestCardAction);
  SendCardAction = std::move(sendCardAction);
  IsRequestInCD = std::move(isRequestInCD);
}

// The count of an earlier day is dropped when it is read here, not at midnight.
int32_t CollectCardSystem::HasSendCountToday() {
  if (!Osprey::DateTimeOffsetExtensions::IsDateToday(lastSendCardTime, TimerSystem::ServerUtcNow()))
    sendCardCountToday = 0;
  return sendCardCountToday;
}

bool CollectCardSystem::CanSend(const std::string& cardName) const {
  const CardRef card = Find(cardName);
  const int32_t* const owned = saveCardDic.Find(cardName);
  // Two copies are needed, so that one is left after sending. Golden cards can't be sent.
  return sendCardCountToday < canMaxSendEveryday && card && !card->isGold && owned && *owned >= 2 &&
         IsInLeague && IsInLeague();
}

// This only passes the request on. The day's count rises in `SendCardCallBack`.
void CollectCardSystem::SendCard(const std::string& cardName) {
  if (CanSend(cardName) && SendCardAction) SendCardAction(cardName);
}

void CollectCardSystem::SendCardCallBack() {
  if (collectActivityState != ActivityModuleState::Success) return;
  ++sendCardCountToday;
  // The time must change along with the count. With an older date, `HasSendCountToday` would set
  // the count back to 0.
  lastSendCardTime = TimerSystem::ServerUtcNow();
  SaveData();
}

bool CollectCardSystem::CanRequest(const std::string& cardName) const {
  const CardRef card = Find(cardName);
  // Only a card that the player lacks can be requested, and only while no earlier request is
  // cooling down.
  return card && !card->isGold && !Owns(cardName) && IsInLeague && IsInLeague() && IsRequestInCD &&
         !IsRequestInCD();
}

void CollectCardSystem::AskForCard(const std::string& cardName) {
  if (CanRequest(cardName) && RequestCardaction) RequestCardaction(cardName);
}

}  // namespace tansy
