#pragma once

#include "base/Ref.h"
#include "sdk/foundation/util/IntVector2.h"

namespace tansy {

class MergeGrid;

/// A cell of a board.
struct MergeGridData {
  /// Its view, while the board is open.
  Ref<MergeGrid> GridGO;
  Osprey::IntVector2 GridPos;
};

}  // namespace tansy
