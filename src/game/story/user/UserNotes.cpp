/*
 * Counts visits from a baseline taken at the first request, and decides when the time of the last
 * friend list request is forgotten.
 */
#include "game/story/user/UserNotes.h"

#include <utility>

#include "engine/core/Clock.h"
#include "toolkit/utils/TimeUtil.h"

namespace tansy {

void UserNotes::UpdateClickAction(const std::string& id) { clickTimes_[id] = Clock::Time(); }

int UserNotes::NewVisitCount() {
  if (lastVisitCount_ == -1) lastVisitCount_ = currentVisitCount;
  return currentVisitCount - lastVisitCount_;
}

void UserNotes::RefreshNextTimeResetGetFriendListTime() {
  constexpr int64_t Interval = 12 * 3600;
  const int64_t now = TimeUtil::GetUTCTimestamp(true), next = nextTimeResetGetFriendListTime;
  // A time more than twelve hours ahead isn't trusted: it is replaced, but the last request's time
  // stays.
  if (next != -1 && next >= now && next <= now + Interval) return;
  if (next != -1 && next < now) getFriendListLastAccectTime = "-1";
  nextTimeResetGetFriendListTime = now + Interval;
}

}  // namespace tansy
