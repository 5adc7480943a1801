#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/Members.h"

namespace tansy {

/// One event of the tracker's queue. The queue's file holds the fields by these
/// names and in this order.
struct TrackItem {
  /// Whole seconds since 1970.
  int32_t time = 0;
  std::string action;
  std::vector<std::optional<std::string>> v;
  /// The player's.
  int32_t level = 0;
  int32_t confVersion = 0;
  std::string appVersion;
  /// Whether it outlives the run.
  bool persist = true;
  MEMBERS(TrackItem, time, action, v, level, confVersion, appVersion, persist)

  /// The same for the same event in the same second.
  std::string GetUniqueKey() const;
  friend bool operator==(const TrackItem&, const TrackItem&) = default;
};

}  // namespace tansy
