#pragma once

#include <functional>

namespace tansy {

/// A background thread for work that would stall a frame. Jobs run one after the other, in the order in which
/// they are queued. A job must not touch game objects. It must always come to an end, because the program
/// waits for the running job when it exits. Jobs that are still queued are then dropped.
class Background {
 public:
  static void Run(std::function<void()> work);
  /// Blocks until every job queued so far is done.
  static void WaitForAll();
};

}  // namespace tansy
