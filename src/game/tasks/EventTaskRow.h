#pragma once

#include <functional>
#include <vector>

#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/tasks/TaskNeeds.h"

namespace tansy {

class TaskRewardItem;

/// A row that shows a task of an event, used by the task lists of all events. Has two layouts: fields with
/// `_N` belong to the layout for a task that can't be completed yet, fields with `_C` to the layout for a
/// task that can.
class EventTaskRow : public Component {
 public:
  Ref<SceneObject> root_N, root_C;
  Ref<Text> t_TaskDesc_N, t_TaskDesc_C;
  std::vector<Ref<SceneObject>> itemBg_N, itemBg_C;
  std::vector<Ref<Text>> t_ItemCount_N, t_ItemCount_C;
  Ref<Button> btn_Goto1, btn_Complete;
  Ref<Text> t_Goto1, t_Complete;

  std::vector<Ref<Node>> itemRoot;
  std::vector<Ref<SceneObject>> completeTag;
  Ref<Node> rewardsGroup;
  std::vector<Ref<TaskRewardItem>> rewardItemList;

  HAS_MEMBERS(EventTaskRow)

 protected:
  /// Fills the row with the task's description, needs and rewards. Returns whether the task can be completed.
  bool Draw(const Wording& description, const std::vector<TaskNeed>& needs,
            const std::vector<MergeRewardItem>& rewards);
  /// Animates the row to grow from nothing to its full size.
  void Appear();
  /// Animates the row to shrink until it has disappeared, then hides it and calls `then`.
  void Vanish(std::function<void()> then);
};

}  // namespace tansy
