#include "game/profile/dates/FirstoreConfigData_EventDate.h"

#include <algorithm>
#include <initializer_list>

#include "base/Json.h"
#include "base/Log.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

namespace {

using Window = FirstoreConfigData_EventDate::FirstoreEventDateConfig;

constexpr int MostCycles = 1000;

DateTime Now() { return Osprey::Timer::TimerSystem::ServerUtcNow(); }

bool AreSet(std::initializer_list<DateTime> dates) {
  return std::ranges::find(dates, DateTime::Min) == dates.end();
}

/// Reads the start and end of an event. Returns false if one of them is missing, or if the event would never
/// be open.
bool Read(const Json& json, Window& window) {
  return DateTime::TryParse(json["start"].ToText(), ZoneIfNone::Utc, window.startDate) &&
         DateTime::TryParse(json["end"].ToText(), ZoneIfNone::Utc, window.endDate) &&
         window.startDate < window.endDate;
}

}  // namespace

bool Window::IsCurrentEvent() const {
  return AreSet({startDate, endDate, resultEndDate}) && startDate < endDate && endDate <= resultEndDate &&
         startDate < Now() && Now() < resultEndDate;
}

bool Window::IsCurrentEventShowResult() const {
  return AreSet({startDate, endDate, resultEndDate}) && endDate < resultEndDate && endDate < Now() &&
         Now() < resultEndDate;
}

bool Window::IsFutureEvent() const {
  return AreSet({startDate, endDate}) && startDate < endDate && Now() < startDate;
}

void FirstoreConfigData_EventDate::ParseConfigData_EventDate(const std::string& json) {
  if (json.empty()) return;
  try {
    const Json document = Json::Parse(json);
    for (const Json& one : document["rank"].Elements()) {
      Window window;
      if (!Read(one, window)) continue;
      window.cycleDays = one["cycle"].IsNull() ? 0 : std::max(0, one["cycle"].ToInt());
      eventDateConfig_Rank->push_back(window);
    }
  } catch (const JsonError& error) {
    return Log::Warning("The dates of events: " + std::string(error.what()));
  }
  *rank_CurrentOrNextOpenDate = GetCurrentOrNextOpenData(*eventDateConfig_Rank);
  *hasGetEventDateSuccess = true;
}

Window FirstoreConfigData_EventDate::GetCurrentOrNextOpenData(const Windows& windows) {
  const DateTime now = Now();
  for (Window window : windows) {
    for (int i = 0; i < MostCycles; ++i) {
      if (now < window.endDate) return window;
      if (window.cycleDays <= 0) break;
      window.startDate = window.startDate.AddDays(window.cycleDays);
      window.endDate = window.endDate.AddDays(window.cycleDays);
    }
  }
  return {};
}

}  // namespace tansy
