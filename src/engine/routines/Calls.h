#pragma once

#include <functional>

namespace tansy {

class Component;

/// Calls that are delayed by some seconds of game time. Each call has an owner: it
/// runs even if the owner is inactive, and is cancelled when the owner is destroyed.
class Calls {
 public:
  static void Later(Component& owner, float seconds, std::function<void()> call);
  static void Every(Component& owner, float first, float interval, std::function<void()> call);
  static void CancelOf(Component& owner);
  /// Runs all calls that are due, ordered by time, then by scheduling.
  static void RunFrame();
};

}  // namespace tansy
