#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Json.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// Reads offers from the live configuration: when they are available, and what they contain. Each value may
/// also be a text that contains the value.
class OfferConfig {
 public:
  /// Returns the live value of the key. If it is missing or isn't valid JSON, returns null; invalid JSON is
  /// logged.
  static Json Read(const std::string& key);
  /// Returns the elements of a list, or of a text that contains a list. Empty for anything else.
  static std::vector<Json> ReadList(const Json& offer, std::string_view name);
  /// These functions return false and leave `result` unchanged if the value is missing or can't be read.
  static bool TryRead(const Json& offer, std::string_view name, int32_t& result);
  static bool TryRead(const Json& offer, std::string_view name, bool& result);
  /// A date without an offset is in the time zone of the device.
  static bool TryReadDate(const Json& offer, std::string_view name, DateTime& result);

  /// Adds the rewards of a list such as [{"name": "gems", "number": 30}], or of a text that contains one.
  /// Skips invalid rewards. Returns false if a count isn't a number.
  static bool TryReadRewards(const Json& offer, std::string_view name, std::vector<MergeRewardItem>& rewards);
  static std::vector<MergeRewardItem> ReadRewards(const Json& offer, std::string_view name);

  /// Moves a period that has ended by `days` days, again and again, until it ends after `now` or was moved
  /// `mostMoves` times. Does nothing if `days` is 0 or less.
  static void MoveOn(DateTime& start, DateTime& end, int32_t days, int32_t mostMoves, const DateTime& now);
};

}  // namespace tansy
