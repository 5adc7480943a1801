/*
 * Turns a configuration text into a list of event dates and picks the one that is open or comes
 * next. Parsing drops unusable entries, appends the rest to the shared list, chooses from that
 * whole list and sets the success flag last. The date checks and the choice all use the server's
 * clock, so the device's clock doesn't matter.
 */
#include "game/profile/dates/FirstoreConfigData_EventDate.h"

#include <algorithm>
#include <initializer_list>

#include "base/Json.h"
#include "base/Log.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

namespace {

using EventDates = FirstoreConfigData_EventDate::FirstoreEventDateConfig;

constexpr int MostCycles = 1000;

DateTime Now() { return Osprey::Timer::TimerSystem::ServerUtcNow(); }

// `DateTime::Min` stands for a date that was never set.
bool AreSet(std::initializer_list<DateTime> dates) {
  return std::ranges::find(dates, DateTime::Min) == dates.end();
}

/// Reads the start and end of an event. Returns false if one of them is missing, or if the event would never
/// be open.
bool Read(const Json& json, EventDates& event) {
  // Stops at the first failure and may leave `event` half filled, so the caller must discard it on
  // false.
  return DateTime::TryParse(json["start"].ToText(), ZoneIfNone::Utc, event.startDate) &&
         DateTime::TryParse(json["end"].ToText(), ZoneIfNone::Utc, event.endDate) &&
         event.startDate < event.endDate;
}

}  // namespace

bool EventDates::IsCurrentEvent() const {
  return AreSet({startDate, endDate, resultEndDate}) && startDate < endDate && endDate <= resultEndDate &&
         startDate < Now() && Now() < resultEndDate;
}

bool EventDates::IsCurrentEventShowResult() const {
  // The end must be strictly before the result's end: if both are equal, the event has no time for
  // showing results.
  return AreSet({startDate, endDate, resultEndDate}) && endDate < resultEndDate && endDate < Now() &&
         Now() < resultEndDate;
}

bool EventDates::IsFutureEvent() const {
  return AreSet({startDate, endDate}) && startDate < endDate && Now() < startDate;
}

void FirstoreConfigData_EventDate::ParseConfigData_EventDate(const std::string& json) {
  if (json.empty()) return;
  try {
    const Json document = Json::Parse(json);
    for (const Json& one : document["rank"].Elements()) {
      EventDates event;
      if (!Read(one, event)) continue;
      // A missing or negative cycle becomes 0, which means that the event doesn't repeat.
      event.cycleDays = one["cycle"].IsNull() ? 0 : std::max(0, one["cycle"].ToInt());
      eventDateConfig_Rank->push_back(event);
    }
  } catch (const JsonError& error) {
    return Log::Warning("The dates of events: " + std::string(error.what()));
  }
  *rank_CurrentOrNextOpenDate = GetCurrentOrNextOpenData(*eventDateConfig_Rank);
  *hasGetEventDateSuccess = true;
}

EventDates FirstoreConfigData_EventDate::GetCurrentOrNextOpenData(const EventList& events) {
  const DateTime now = Now();
  // Each event is copied, so moving its dates forward doesn't change the list.
  for (EventDates event : events) {
    // Moves the event on by whole cycles until its end is ahead. With start on day 1, end on day
    // 3, a cycle of 7 and today day 12, the end goes 3, 10, 17, and days 15 to 17 are returned.
    // The limit bounds the loop for events that began very long ago.
    for (int i = 0; i < MostCycles; ++i) {
      if (now < event.endDate) return event;
      if (event.cycleDays <= 0) break;
      event.startDate = event.startDate.AddDays(event.cycleDays);
      event.endDate = event.endDate.AddDays(event.cycleDays);
    }
  }
  return {};
}

}  // namespace tansy
