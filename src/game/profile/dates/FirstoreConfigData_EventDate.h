#pragma once

#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/RunState.h"

namespace tansy {

/// The times at which events are open. They are read from a configuration text that can be changed remotely.
/// Unused by this game.
class FirstoreConfigData_EventDate {
 public:
  struct FirstoreEventDateConfig {
    DateTime startDate, endDate, resultEndDate;
    /// Days from one start of the event to the next; 0 if it doesn't repeat.
    int32_t cycleDays = 0;

    // The functions below compare the event's dates with the server's clock. An event is current from
    // `startDate` to `resultEndDate`, and shows its result from `endDate` on. If a date that a function needs
    // isn't set, it returns false.
    bool IsCurrentEvent() const;
    bool IsCurrentEventShowResult() const;
    bool IsFutureEvent() const;
  };
  using EventList = std::vector<FirstoreEventDateConfig>;

  static inline RunState<bool> hasGetEventDateSuccess;
  /// The dates of the event "rank". Each call of `ParseConfigData_EventDate` appends to this list.
  static inline RunState<EventList> eventDateConfig_Rank;
  static inline RunState<FirstoreEventDateConfig> rank_CurrentOrNextOpenDate;

  /// Reads a text such as `{"rank": [{"start": DATE, "end": DATE, "cycle": DAYS}]}`.
  static void ParseConfigData_EventDate(const std::string& json);
  /// Returns the dates of the first event in the list that isn't over. If an event repeats, these are the
  /// dates of its current or next repetition. If all events are over, the result contains no dates.
  static FirstoreEventDateConfig GetCurrentOrNextOpenData(const EventList& events);
};

}  // namespace tansy
