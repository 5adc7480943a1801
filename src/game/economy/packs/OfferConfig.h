#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Json.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// Reads offers from the remote configuration: their periods and their rewards. Each value can also be given
/// as a string, such as "5" instead of 5.
class OfferConfig {
 public:
  /// Returns the remote value of the key. Returns null if the value is missing or isn't valid JSON. Invalid
  /// JSON is logged.
  static Json Read(const std::string& key);
  /// Returns the elements of a list. The list can also be given as a string that contains it as JSON. Returns
  /// an empty list for any other value.
  static std::vector<Json> ReadList(const Json& offer, std::string_view name);
  // These functions return false and leave `result` unchanged if the value is missing or can't be read. A
  // date without a UTC offset is in the time zone of the device.
  static bool TryRead(const Json& offer, std::string_view name, int32_t& result);
  static bool TryRead(const Json& offer, std::string_view name, bool& result);
  static bool TryReadDate(const Json& offer, std::string_view name, DateTime& result);

  /// Adds the rewards of a list such as [{"name": "gems", "number": 30}], which can also be given as a
  /// string. Skips invalid rewards. Returns false if a count isn't a number.
  static bool TryReadRewards(const Json& offer, std::string_view name, std::vector<MergeRewardItem>& rewards);
  /// Like `TryReadRewards`, but returns the rewards, and doesn't report counts that aren't numbers.
  static std::vector<MergeRewardItem> ReadRewards(const Json& offer, std::string_view name);

  /// Repeats an offer whose period is over: adds `days` days to its start and end until the end is no longer
  /// in the past, but at most `mostMoves` times. Does nothing if `days` is 0 or less.
  static void MoveOn(DateTime& start, DateTime& end, int32_t days, int32_t mostMoves, const DateTime& now);
};

}  // namespace tansy
