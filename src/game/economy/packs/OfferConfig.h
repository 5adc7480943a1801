#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Json.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// What the live configuration says of offers: when they are there, and what is in them. Its values
/// may be texts or what they stand for.
class OfferConfig {
 public:
  /// The live value of this key; null when there is none. What is no JSON is told in the log.
  static Json Read(const std::string& key);
  /// The elements of a list, or of a text that holds one. None for anything else.
  static std::vector<Json> ReadList(const Json& offer, std::string_view name);
  /// These leave `result` untouched when there is nothing that can be read.
  static bool TryRead(const Json& offer, std::string_view name, int32_t& result);
  static bool TryRead(const Json& offer, std::string_view name, bool& result);
  /// A date without an offset is one of the device's own zone.
  static bool TryReadDate(const Json& offer, std::string_view name, DateTime& result);

  /// Adds the rewards of [{"name": "gems", "number": 30}], or of a text with that. What is no reward
  /// is left out; false when one had a number that is none.
  static bool TryReadRewards(const Json& offer, std::string_view name, std::vector<MergeRewardItem>& rewards);
  static std::vector<MergeRewardItem> ReadRewards(const Json& offer, std::string_view name);

  /// Moves a window that has ended later by `days`, until it ends after now or has moved `mostMoves`
  /// times. It stays where it is when it doesn't come back.
  static void MoveOn(DateTime& start, DateTime& end, int32_t days, int32_t mostMoves, const DateTime& now);
};

}  // namespace tansy
