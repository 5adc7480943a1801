#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace tansy {

/// Arranges the rewards of a pack in equal cells, and shrinks the cells if they need too much space. Adds
/// rows until the cells are readable. If they never are, uses the number of rows with the largest cells.
/// Templates can't define a fixed layout, because the number of rewards can change with the configuration.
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
    /// Scale of the cells and of the spaces between them; -1 if the grid has no cells.
    float scale = -1;
    Vec2 cell{0, 0};
  };
  Rows FindRows() const;
  /// Returns the length of a line of `cells` cells at full size, including the spaces between them.
  float LineLength(Axis axis, Vec2 cell, size_t cells) const;

  float spacing_ = 20;
  /// The smallest scale at which cells are readable. If the cells would be smaller, the grid adds a row.
  float readable_ = 0.8f;
  /// Maximum height of the whole grid.
  float tallest_ = 200;
};

}  // namespace tansy
