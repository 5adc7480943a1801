#pragma once

#include <array>
#include <string>

#include "base/DateTime.h"
#include "base/RunState.h"
#include "engine/text/Wording.h"

namespace tansy {

/// Texts of countdowns, written as on a clock or in the player's language.
class MyTimer {
 public:
  /// Returns a text such as "05", "01:05", "01:01:05" or "25:01:05"; "00" if no time is left.
  static std::string ReturnNumUntilSecond(int second);
  /// Returns hours and minutes, such as "00:05". Unused by this game.
  static std::string ReturnNumUntilMin(int second);

  /// Returns a text with all units from the largest that isn't 0 down to the seconds, such as "1h5m20s".
  /// Unused by this game.
  static Wording ReturnTextUntilSecond(int second) { return ReturnText(second, 4); }
  /// Returns a text with all units from the largest that isn't 0 down to the minutes, such as "1d2h5m".
  static Wording ReturnTextUntilMin(int second) { return ReturnText(second, 3); }
  /// Returns a text with only the minutes, such as "90m".
  static Wording ReturnTextUntilMins(int second);

  /// Returns a text with the two largest units, such as "1d 1h". Panels call this function every second, so
  /// the translated names of the units are cached.
  static Wording ReturnTextUntilSecond_MaxShowTwo(TimeSpan timespan);
  static Wording ReturnTextUntilSecond_MaxShowTwo(int second) {
    return ReturnTextUntilSecond_MaxShowTwo(TimeSpan(second * TimeSpan::TicksPerSecond));
  }
  static Wording ReturnTextUntilSecond_MaxShowTwo(double second) {
    return ReturnTextUntilSecond_MaxShowTwo(TimeSpan::FromSeconds(second));
  }
  /// Returns a text with the two largest units of the time that is left until `end`, by the server's clock.
  static Wording TextUntil(const DateTime& end);
  /// Returns only the largest unit, such as "1d", for places that are too small for two units.
  static Wording ReturnLargestUnit(TimeSpan timespan);
  /// Reads the names of the units again. Called when the player has changed the language.
  static void RefreshCountDownTextCache();

 private:
  static Wording ReturnText(int second, size_t units);

  /// The translated texts for days, hours, minutes and seconds, in this order. Empty until they are first
  /// needed.
  static inline RunState<std::array<Wording, 4>> countDownTexts_;
};

}  // namespace tansy
