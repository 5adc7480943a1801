#pragma once

#include "base/Ref.h"
#include "sdk/foundation/util/IntVector2.h"

namespace tansy {

class MergeGrid;

/// The data of a cell of a board.
struct MergeGridData {
  MergeGridData() = default;
  explicit MergeGridData(Osprey::IntVector2 cell) : GridPos(cell) {}

  /// The view that shows the cell while the board is open.
  Ref<MergeGrid> GridGO;
  Osprey::IntVector2 GridPos;

  /// Unused by this game.
  void ChangeGridGO(const Ref<MergeGrid>& view) { GridGO = view; }
  MergeGridData Clone() const { return *this; }
};

}  // namespace tansy
