#pragma once

#include <functional>

namespace tansy {

/// A background thread for work that would stall a frame. Jobs run one after the other, in
/// the order in which they are queued. A job must not touch game objects and must end by
/// itself: when the program exits, it waits for the running job and drops the queued ones.
class Background {
 public:
  static void Run(std::function<void()> work);
  /// Blocks until every job queued so far is done.
  static void Finish();
};

}  // namespace tansy
