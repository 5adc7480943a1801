#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace tansy {

/// Everything that a pack holds, however much that is: cells of one size in as few rows as leave them
/// easy to read. Without room for enough rows the cells shrink. Tables and live values decide how many
/// rewards there are, so templates can't.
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
    /// Of the cells and the gaps between them.
    float scale = -1;
    Vec2 cell{0, 0};
  };
  Rows FindRows() const;
  /// The room that cells side by side, or one above another, take in full size.
  float Taken(Axis axis, Vec2 cell, size_t cells) const;

  float spacing_ = 20;
  /// Rather than shrink its cells further, a grid begins another row.
  float readable_ = 0.8f;
  /// All rows together are no higher than this.
  float tallest_ = 200;
};

}  // namespace tansy
