#pragma once

#include <functional>
#include <string>

#include "base/RunState.h"
#include "sdk/foundation/util/IntVector2.h"

namespace tansy {

/// Runs the tutorials that lead the player through the panels.
class UI_TutorManager {
 public:
  /// No tutorial begins while it is set.
  static inline RunState<bool> isTutorClose;
  /// The running step asks for a tap on a stored item, which can't be dragged then.
  static inline RunState<bool> IsTutorialClickStoreItem;

  /// The cells of the board whose items the running step lets the player tap and drag, and where
  /// that drag must end; (0, 0) for none. With a start alone it ends over the storage.
  static inline RunState<Osprey::IntVector2> curMergeClickPos, curMergeDragStartPos, curMergeDragEndPos;

  /// There are no tutorials yet, only steps on the board.
  static bool IsTutoring() {
    return *curMergeClickPos != Osprey::IntVector2() || *curMergeDragStartPos != Osprey::IntVector2();
  }
  static void GoNextTutor() { ForceEndTutor(); }
  static void ForceEndTutor() { *curMergeClickPos = *curMergeDragStartPos = *curMergeDragEndPos = {}; }
  /// A name without a tutorial changes nothing.
  static void RunTutorWithName(const std::string& /*name*/, std::function<void()> /*endCallBack*/ = nullptr) {
  }
  /// For those that a player has once: false when he had it.
  static bool RunOnce(const std::string& name);
};

}  // namespace tansy
