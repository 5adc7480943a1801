#pragma once

#include "engine/core/Clock.h"

namespace tansy {

/// Keeps a nervous finger, or two of them, from buying twice: after each tap that counts a button
/// rests for a moment.
class TapRest {
 public:
  /// Whether this tap counts.
  bool Take() {
    if (Clock::UnscaledTime() < end_) return false;
    end_ = Clock::UnscaledTime() + Seconds;
    return true;
  }

 private:
  static constexpr double Seconds = 0.3;
  double end_ = 0;
};

}  // namespace tansy
