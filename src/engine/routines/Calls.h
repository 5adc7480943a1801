#pragma once

#include <functional>

namespace tansy {

class Component;

/// Calls that come after some seconds of game time. Kept by the component that
/// asked for them, whether it is active or not; its destruction cancels them.
class Calls {
 public:
  static void Later(Component& owner, float seconds, std::function<void()> call);
  static void Every(Component& owner, float first, float interval, std::function<void()> call);
  static void CancelOf(Component& owner);
  /// Calls what is due, in order of time, then of scheduling.
  static void RunFrame();
};

}  // namespace tansy
