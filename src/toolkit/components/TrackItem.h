#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/Members.h"

namespace tansy {

/// An event in the tracker's queue. The fields are saved in this order and under these names, so they must
/// not change. Unused by this game.
struct TrackItem {
  /// The time of the event, in whole seconds since 1970.
  int32_t time = 0;
  std::string action;
  /// Further values that describe the event. Any of them may be missing.
  std::vector<std::optional<std::string>> v;
  /// The player's level when the event happened.
  int32_t level = 0;
  int32_t confVersion = 0;
  std::string appVersion;
  /// Whether the event is saved to the tracker's file.
  bool persist = true;
  MEMBERS(TrackItem, time, action, v, level, confVersion, appVersion, persist)

  /// Returns a key to recognise repeated events: equal events within the same second have the same key.
  std::string GetUniqueKey() const;
  friend bool operator==(const TrackItem&, const TrackItem&) = default;
};

}  // namespace tansy
