#pragma once

#include "engine/core/Clock.h"

namespace tansy {

/// Prevents accidental second purchases: of several quick taps on a button, only the first one counts.
class TapRest {
 public:
  /// After `seconds` without a tap, the next tap counts again.
  explicit TapRest(double seconds = 0.3) : seconds_(seconds) {}

  /// Ignores taps from now on, for example because the button has just appeared under the player's finger.
  void Begin() { end_ = Clock::UnscaledTime() + seconds_; }
  bool IsOver() const { return Clock::UnscaledTime() >= end_; }
  /// Called when the button is tapped. Returns whether the tap is accepted, and begins the next rest.
  bool AcceptTap() {
    const bool isAccepted = IsOver();
    Begin();
    return isAccepted;
  }

 private:
  double seconds_;
  double end_ = 0;
};

}  // namespace tansy
