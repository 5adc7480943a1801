#pragma once

#include <array>
#include <string>

#include "base/DateTime.h"
#include "base/RunState.h"
#include "engine/text/Wording.h"

namespace tansy {

/// The texts of countdowns: as on a clock, or in the player's language.
class MyTimer {
 public:
  /// "05", "01:05", "01:01:05", "25:01:05"; "00" when nothing is left.
  static std::string ReturnNumUntilSecond(int second);
  /// "00:05": hours and minutes.
  static std::string ReturnNumUntilMin(int second);

  /// All units from the largest that counts, down to the seconds or the minutes.
  static Wording ReturnTextUntilSecond(int second) { return ReturnText(second, 4); }
  static Wording ReturnTextUntilMin(int second) { return ReturnText(second, 3); }
  static Wording ReturnTextUntilMins(int second);

  /// The two largest units, "1d 1h". Panels write it every second, so its words are kept.
  static Wording ReturnTextUntilSecond_MaxShowTwo(TimeSpan timespan);
  static Wording ReturnTextUntilSecond_MaxShowTwo(int second) {
    return ReturnTextUntilSecond_MaxShowTwo(TimeSpan(second * TimeSpan::TicksPerSecond));
  }
  static Wording ReturnTextUntilSecond_MaxShowTwo(double second) {
    return ReturnTextUntilSecond_MaxShowTwo(TimeSpan::FromSeconds(second));
  }
  /// The same until then, by the server's clock.
  static Wording TextUntil(const DateTime& end);
  /// The largest unit alone, "1d": for places that are too small for two.
  static Wording ReturnLargestUnit(TimeSpan timespan);
  /// After a change of the language.
  static void RefreshCountDownTextCache();

 private:
  static Wording ReturnText(int second, size_t units);

  /// Days, hours, minutes, seconds; empty until they are needed.
  static inline RunState<std::array<Wording, 4>> countDownTexts_;
};

}  // namespace tansy
