#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/SceneObject.h"
#include "engine/ui/Text.h"
#include "game/board/rewards/MergeRewardItem.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/tasks/TaskNeeds.h"

namespace tansy {

class TaskRewardItem;

// What the panels of tasks build their lists of, and what the rows of all lists show alike.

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

/// The places of a row for the counts of what its task needs.
struct NeedPlaces {
  const std::vector<Ref<SceneObject>>& backgrounds;
  const std::vector<Ref<Text>>& counts;

  void Show(const std::vector<TaskNeed>& needs) const;
};

/// The icons of the needs in place of the last ones, each with the button that explains it.
void ShowNeedIcons(const std::vector<Ref<Node>>& places, const std::vector<TaskNeed>& needs);
/// A tick on each need that is met.
void ShowTicks(const std::vector<Ref<SceneObject>>& ticks, const std::vector<TaskNeed>& needs);

enum class RewardLook { Normal, Complete, Locked };
/// The cells belong to the row and are used again.
void ShowRewards(std::vector<Ref<TaskRewardItem>>& cells, const Ref<Node>& parent,
                 const std::vector<MergeRewardItem>& rewards, RewardLook look);

}  // namespace tansy
