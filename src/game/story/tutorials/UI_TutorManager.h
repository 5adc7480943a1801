#pragma once

#include <functional>
#include <string>

#include "base/RunState.h"

namespace tansy {

/// Runs the tutorials that lead the player through the panels.
class UI_TutorManager {
 public:
  /// No tutorial begins while it is set.
  static inline RunState<bool> isTutorClose;
  /// The running step asks for a tap on a stored item, which can't be dragged then.
  static inline RunState<bool> IsTutorialClickStoreItem;

  /// There are none yet.
  static bool IsTutoring() { return false; }
  /// A name without a tutorial changes nothing.
  static void RunTutorWithName(const std::string& /*name*/, std::function<void()> /*endCallBack*/ = nullptr) {}
  /// For those that a player has once: false when he had it.
  static bool RunOnce(const std::string& name);
};

}  // namespace tansy
