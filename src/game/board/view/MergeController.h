#pragma once

#include <cstdint>

#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy {

/// Runs the board while its screen is open.
class MergeController : public Component {
 public:
  /// None while no board is shown.
  static inline RunState<Ref<MergeController>> CurrentController;

  /// While a buff lives on the board, containers give without using up their charges.
  bool IsInNoCDTime = false;

  /// Merges and outputs of generators, and how many of them analytics have.
  int32_t mergeNum = 0, lastMergeNum = 0;
  int32_t produceNum = 0, lastProduceNum = 0;

  /// Sends what was counted since the last time.
  void CommitByQuitGame();
  /// The marks of orders and tasks on the items are drawn anew. They have none yet.
  void RefreshMergeItemByCompleteTask() {}
};

}  // namespace tansy
