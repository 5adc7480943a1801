/*
 * Chooses the number of rows for the rewards, then measures, scales and places the cells
 * accordingly. Each of these steps calls `FindRows` again instead of sharing a stored result. They
 * therefore agree only while the members, their size and the inner width stay the same during a
 * layout pass.
 */
#include "game/economy/packs/RewardGrid.h"

#include <algorithm>

namespace tansy {

COMPONENT(RewardGrid)
DERIVED_MEMBERS_OF(RewardGrid, LayoutGroup, spacing_, readable_, tallest_)

float RewardGrid::LineLength(Axis axis, Vec2 cell, size_t cells) const {
  // There is one space fewer than there are cells: 3 cells of 100 with spaces of 20 take 3 * 120 -
  // 20 = 340.
  return static_cast<float>(cells) * (cell[static_cast<int>(axis)] + spacing_) - spacing_;
}

RewardGrid::Rows RewardGrid::FindRows() const {
  const std::vector<Ref<Rect>> members = Members();
  Rows best;
  if (members.empty()) return best;
  // The first member's size stands for all cells.
  best.cell = members.front()->Size();
  // Example: 8 cells of 100 x 100 in a width of 600. One row is 940 wide, so the scale is 0.64.
  // Two rows of 4 are 460 wide and 220 high, so the height limits the scale to 200 / 220 = 0.91.
  // That is readable, and the search ends.
  for (size_t rows = 1; rows <= members.size() && best.scale < readable_; ++rows) {
    const size_t columns = (members.size() + rows - 1) / rows;
    const float scale =
        std::min({1.0f, InnerSize(Axis::Horizontal) / LineLength(Axis::Horizontal, best.cell, columns),
                  tallest_ / LineLength(Axis::Vertical, best.cell, rows)});
    // At equal scale, the smaller number of rows wins.
    if (scale <= best.scale) continue;
    best.columns = columns;
    // Rounding up the columns can leave rows unused. Trying 4 rows for 5 cells gives 2 columns,
    // which fill only 3 rows.
    best.count = (members.size() + columns - 1) / columns;
    best.scale = scale;
  }
  return best;
}

void RewardGrid::Measure(Axis axis) {
  const Rows rows = FindRows();
  const size_t cells = axis == Axis::Horizontal ? rows.columns : rows.count;
  const float size = cells == 0 ? 0 : LineLength(axis, rows.cell, cells) * rows.scale + PaddingAlong(axis);
  SetWish(axis, {size, size, 0});
}

void RewardGrid::SetLayoutHorizontal() {
  const float scale = FindRows().scale;
  for (const Ref<Rect>& cell : Members()) cell->SetLocalScale(scale);
  LayoutGroup::SetLayoutHorizontal();
}

void RewardGrid::FindPlaces(Axis axis, Places& places) const {
  const std::vector<Ref<Rect>> members = Members();
  const Rows rows = FindRows();
  const int i = static_cast<int>(axis);
  const float size = rows.cell[i], step = (size + spacing_) * rows.scale;
  for (size_t index = 0; index < members.size(); ++index) {
    const size_t row = index / rows.columns, column = index % rows.columns;
    const bool isAcross = axis == Axis::Horizontal;
    // The last row can be shorter and is aligned by its own length: 5 cells in 3 columns leave 2
    // for it.
    const size_t inLine = isAcross ? std::min(rows.columns, members.size() - row * rows.columns) : rows.count;
    const float start = StartOf(axis, LineLength(axis, rows.cell, inLine) * rows.scale) +
                        step * static_cast<float>(isAcross ? column : row);
    // The layout places the full-size cell, but the scaled cell is smaller. Subtract the gap between their
    // edges, so that the scaled cell begins at `start`.
    const float pivot = members[index]->Pivot()[i];
    // A cell of 100 at scale 0.8 with its pivot in the middle has a gap of 10 on each side.
    const float before = size * (1 - rows.scale) * (isAcross ? pivot : 1 - pivot);
    places.push_back({members[index], start - before, size, false});
  }
}

}  // namespace tansy
