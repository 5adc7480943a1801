#pragma once

#include <algorithm>
#include <limits>

#include "engine/core/Clock.h"

namespace tansy {

/// Prevents accidental second purchases: of several quick taps on a button, only the first one counts.
class TapRest {
 public:
  /// Passed to `AcceptTap` if the player has to pause before and after the tap, however long they go on
  /// tapping.
  static constexpr double UntilPause = std::numeric_limits<double>::infinity();

  /// After `seconds` without a tap, the next tap counts again.
  explicit TapRest(double seconds = 0.5) : seconds_(seconds) {}

  /// Ignores taps from now on, for example because the button has just appeared under the player's finger.
  void Begin() {
    begin_ = Clock::UnscaledTime();
    end_ = begin_ + seconds_;
    longest_ = 0;
  }
  /// Accepts the next tap, for example because the player has chosen something else to tap.
  void End() { end_ = 0; }
  bool IsOver() const { return Clock::UnscaledTime() >= end_; }
  /// Called when the button is tapped. Returns whether the tap is accepted, which begins the next rest. If
  /// the player goes on tapping without a pause, a tap is accepted `longest` seconds after the rest began. If
  /// the tap that began the rest had a greater `longest`, that one applies.
  bool AcceptTap(double longest = UntilPause) {
    const double now = Clock::UnscaledTime();
    const bool isAccepted = IsOver() || now >= begin_ + std::max(longest, longest_);
    if (isAccepted) {
      begin_ = now;
      longest_ = longest;
    }
    end_ = now + seconds_;
    return isAccepted;
  }

 private:
  double seconds_;
  double begin_ = 0;
  double end_ = 0;
  /// The `longest` of the tap that began the rest; 0 if `Begin` did.
  double longest_ = 0;
};

}  // namespace tansy
