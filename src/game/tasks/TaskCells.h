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

// What the rows of all lists of tasks show alike.

/// Whenever coins or things that tasks may need have come or gone.
void OnNeedsChanged(Component* listener, const std::function<void()>& changed);

/// Shows what stands in town once the task is done. A task that builds nothing shows its picture of the atlas
/// "Tasks", if there is one.
void ShowPicture(const Ref<Image>& picture, const std::string& taskId);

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
