#pragma once

#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/RunState.h"

namespace tansy {

/// When events are open, as a configuration text says that the makers change from afar. Nothing of
/// the game asks for it.
class FirstoreConfigData_EventDate {
 public:
  struct FirstoreEventDateConfig {
    DateTime startDate, endDate, resultEndDate;
    /// The days until it opens again; 0 for once.
    int32_t cycleDays = 0;

    // By the server's clock. Dates that aren't set make each of them false.
    bool IsCurrentEvent() const;
    bool IsCurrentEventShowResult() const;
    bool IsFutureEvent() const;
  };
  using Windows = std::vector<FirstoreEventDateConfig>;

  static inline RunState<bool> hasGetEventDateSuccess;
  /// Grows with each text that is read.
  static inline RunState<Windows> eventDateConfig_Rank;
  static inline RunState<FirstoreEventDateConfig> rank_CurrentOrNextOpenDate;

  /// `{"rank": [{"start": DATE, "end": DATE, "cycle": DAYS}]}`
  static void ParseConfigData_EventDate(const std::string& json);
  /// The first one that isn't over, moved on by its cycles; without one, no date is set.
  static FirstoreEventDateConfig GetCurrentOrNextOpenData(const Windows& windows);
};

}  // namespace tansy
