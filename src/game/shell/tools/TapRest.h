#pragma once

#include "engine/core/Clock.h"

namespace tansy {

/// Prevents accidental second purchases: after each accepted tap,
/// further taps on a button are ignored for a moment.
class TapRest {
 public:
  /// Called when the button is tapped. Returns whether the tap is accepted.
  bool AcceptTap() {
    if (Clock::UnscaledTime() < end_) return false;
    end_ = Clock::UnscaledTime() + Seconds;
    return true;
  }

 private:
  static constexpr double Seconds = 0.3;
  double end_ = 0;
};

}  // namespace tansy
