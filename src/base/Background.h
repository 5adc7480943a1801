#pragma once

#include <functional>

namespace tansy {

/// Takes long work out of the frames: one thread does what it is given, in this order, while
/// the game goes on. The work must not touch the game, and it must end by itself: the program
/// waits for what has begun and drops the rest.
class Background {
 public:
  static void Run(std::function<void()> work);
  /// Returns when all work that was given so far is done.
  static void Finish();
};

}  // namespace tansy
