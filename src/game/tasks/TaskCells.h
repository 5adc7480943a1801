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

// Functions that the rows of all task lists share.

/// Calls `changed` whenever the player's coins or board items have changed.
void OnNeedsChanged(Component* listener, const std::function<void()>& changed);

/// Shows what the task builds in the town. If it builds nothing, shows the task's picture from the atlas
/// "Tasks", if there is one.
void ShowPicture(const Ref<Image>& picture, const std::string& taskId);

/// The parts of a row that show how many of each needed thing the player has.
struct NeedPlaces {
  const std::vector<Ref<SceneObject>>& backgrounds;
  const std::vector<Ref<Text>>& counts;

  void Show(const std::vector<TaskNeed>& needs) const;
};

/// Shows the icons of the needs, each with a button that explains the thing. Replaces the previous icons.
void ShowNeedIcons(const std::vector<Ref<Node>>& places, const std::vector<TaskNeed>& needs);
/// Shows a tick on each need that is met.
void ShowTicks(const std::vector<Ref<SceneObject>>& ticks, const std::vector<TaskNeed>& needs);

enum class RewardLook { Normal, Complete, Locked };
/// Shows one cell for each reward. `cells` contains the row's existing cells, which are used again.
void ShowRewards(std::vector<Ref<TaskRewardItem>>& cells, const Ref<Node>& parent,
                 const std::vector<MergeRewardItem>& rewards, RewardLook look);

}  // namespace tansy
