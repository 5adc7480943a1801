#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/SceneObject.h"
#include "engine/ui/Text.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/tasks/TaskNeeds.h"

namespace tansy {

class Image;
class TaskRewardItem;

// Helper functions for the rows of all task lists.

/// Calls `changed` whenever the player's coins or the items on the board have changed, since tasks need both.
/// The calls end when `listener` is destroyed.
void OnNeedsChanged(Component* listener, const std::function<void()>& changed);

/// Shows a small picture of what the task builds in the town. If the task builds nothing, shows the task's
/// own picture from the atlas "Tasks"; if there is none, hides `picture`.
void ShowPicture(const Ref<Image>& picture, const std::string& taskId);

/// The parts of a row that show how many of each needed thing the player has.
struct NeedPlaces {
  const std::vector<Ref<SceneObject>>& backgrounds;
  const std::vector<Ref<Text>>& counts;

  void Show(const std::vector<TaskNeed>& needs) const;
};

/// Shows an icon for each thing that the task needs, with an info button beside it. Replaces the previous
/// icons.
void ShowNeedIcons(const std::vector<Ref<Node>>& places, const std::vector<TaskNeed>& needs);
/// Shows a tick on each needed thing of which the player has enough.
void ShowTicks(const std::vector<Ref<SceneObject>>& ticks, const std::vector<TaskNeed>& needs);

enum class RewardLook { Normal, Complete, Locked };
/// Shows one cell for each reward. Reuses the cells in `cells` and appends new ones if there are too few.
void ShowRewards(std::vector<Ref<TaskRewardItem>>& cells, const Ref<Node>& parent,
                 const std::vector<MergeRewardItem>& rewards, RewardLook look);

}  // namespace tansy
