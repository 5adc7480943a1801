#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace tansy {

/// A layout for all rewards of a pack. Its cells have the same size and are arranged in as few rows as
/// possible without becoming too small to read. If there is no room for more rows, the cells shrink further.
/// Templates can't fix the layout, because tables and live values decide how many rewards there are.
class RewardGrid final : public LayoutGroup {
 public:
  void Measure(Axis axis) override;
  void SetLayoutHorizontal() override;

  HAS_MEMBERS(RewardGrid)

 protected:
  void FindPlaces(Axis axis, Places& places) const override;

 private:
  struct Rows {
    size_t count = 0;
    size_t columns = 0;
    /// Scale of the cells and of the gaps between them.
    float scale = -1;
    Vec2 cell{0, 0};
  };
  Rows FindRows() const;
  /// Returns the length of so many cells in a line at full size, with the gaps between them.
  float Taken(Axis axis, Vec2 cell, size_t cells) const;

  float spacing_ = 20;
  /// Below this scale of the cells, the grid adds another row.
  float readable_ = 0.8f;
  /// Largest height of all rows together.
  float tallest_ = 200;
};

}  // namespace tansy
