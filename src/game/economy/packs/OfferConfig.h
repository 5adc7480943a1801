#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Json.h"
#include "game/board/rewards/MergeRewardItem.h"

namespace tansy {

/// What the live configuration says of offers: when they are there, and what is in them. Its values
/// may be texts or what they stand for.
class OfferConfig {
 public:
  /// A date without an offset is one of the device's own zone. Leaves `result` untouched when there
  /// is none that can be read.
  static bool TryReadDate(const Json& offer, std::string_view name, DateTime& result);
  /// [{"name": "gems", "number": 30}], or a text with that. What is no reward is left out.
  static std::vector<MergeRewardItem> ReadRewards(const Json& offer, std::string_view name);
  /// Moves a window that has ended later by `days`, until it ends after now or has moved `mostMoves`
  /// times. It stays where it is when it doesn't come back.
  static void MoveOn(DateTime& start, DateTime& end, int32_t days, int32_t mostMoves, const DateTime& now);
};

}  // namespace tansy
