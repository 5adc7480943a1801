#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/Members.h"

namespace tansy {

/// An event in the tracker's queue. The queue's file contains the fields under
/// these names and in this order. Unused by this game.
struct TrackItem {
  /// Whole seconds since 1970.
  int32_t time = 0;
  std::string action;
  std::vector<std::optional<std::string>> v;
  /// The player's level.
  int32_t level = 0;
  int32_t confVersion = 0;
  std::string appVersion;
  /// Whether the event is stored between runs.
  bool persist = true;
  MEMBERS(TrackItem, time, action, v, level, confVersion, appVersion, persist)

  /// Returns a key that is equal for repetitions of an event within the same second.
  std::string GetUniqueKey() const;
  friend bool operator==(const TrackItem&, const TrackItem&) = default;
};

}  // namespace tansy
