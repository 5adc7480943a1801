#pragma once

#include <string>
#include <vector>

#include "engine/core/SceneObject.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

// What panels build their lists of.

/// A copy of the template that has the component's name. None, and nothing stays, when that
/// lacks the component.
template <class Cell>
Ref<Cell> MakeCell(const Ref<Node>& parent) {
  const Ref<SceneObject> object = AssetSystem::Instance().Instantiate(std::string(TypeName<Cell>()), parent);
  if (!object) return {};
  const Ref<Cell> cell = object->Get<Cell>();
  if (!cell) object->Destroy();
  return cell;
}

/// The next of the cells that were made before, or one more. It shows under the parent.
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

/// A cell for each of the data, in their order. Those that were made before are used again, and what is
/// left of them hides.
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
