#pragma once

#include <string>
#include <vector>

#include "engine/core/SceneObject.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

// Functions that create and reuse the cells of lists in panels.

/// Creates a cell from the template that has the name of the component. Returns null if there is no such
/// template, or if the template lacks the component.
template <class Cell>
Ref<Cell> MakeCell(const Ref<Node>& parent) {
  const Ref<SceneObject> object = AssetSystem::Instance().Instantiate(std::string(TypeName<Cell>()), parent);
  if (!object) return {};
  const Ref<Cell> cell = object->Get<Cell>();
  if (!cell) object->Destroy();
  return cell;
}

/// Returns the next cell for a list: `made[used]`, or a new cell if all cells in `made` are in use.
/// Increments `used`. The returned cell is active and a child of `parent`.
template <class Cell>
Ref<Cell> TakeCell(std::vector<Ref<Cell>>& made, size_t& used, const Ref<Node>& parent) {
  if (used == made.size()) {
    const Ref<Cell> cell = MakeCell<Cell>(parent);
    if (!cell) return {};
    made.push_back(cell);
  }
  const Ref<Cell>& cell = made[used++];
  cell->GetNode().SetParent(parent, Keep::Local);
  cell->Object().SetActive(true);
  return cell;
}

/// Shows a cell for each entry of `data`, in the same order. Reuses existing cells, creates missing ones, and
/// hides those that aren't needed.
template <class Cell, class List, class Fill>
void ShowCells(std::vector<Ref<Cell>>& made, const Ref<Node>& parent, const List& data, const Fill& fill) {
  size_t used = 0;
  for (const auto& one : data) {
    const Ref<Cell> cell = TakeCell(made, used, parent);
    if (!cell) break;
    fill(*cell, one);
  }
  for (; used < made.size(); ++used) made[used]->Object().SetActive(false);
}

}  // namespace tansy
