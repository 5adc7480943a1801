#pragma once

#include <utility>

#include "engine/core/Clock.h"

namespace tansy {

/// Prevents accidental second purchases: of several quick taps on a button, only the first one counts.
class TapRest {
 public:
  /// After `seconds` without a tap, the next tap counts again.
  explicit TapRest(double seconds = 0.3) : seconds_(seconds) {}

  /// Whether the rest after the last tap is over. Unlike `AcceptTap`, doesn't begin a new one.
  bool IsOver() const { return Clock::UnscaledTime() >= end_; }
  /// Called when the button is tapped. Returns whether the tap is accepted.
  bool AcceptTap() {
    const double now = Clock::UnscaledTime();
    return now >= std::exchange(end_, now + seconds_);
  }

 private:
  double seconds_;
  double end_ = 0;
};

}  // namespace tansy
