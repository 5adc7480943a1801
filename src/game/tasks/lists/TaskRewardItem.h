#pragma once

#include "engine/ui/Text.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

struct MergeRewardItem;

/// A cell for a reward of a task, in the lists of tasks. Its background shows whether the task is locked
/// (fields with `_l`), complete (`_c`) or neither (`_n`).
class TaskRewardItem : public Component {
 public:
  Ref<SceneObject> bg_l, bg_c, bg_n;
  Ref<Node> itemRoot;
  Ref<Text> t_count_l, t_count_c, t_count_n;
  IconSlot itemObj;

  void SetData(const MergeRewardItem& reward, bool complete, bool isUnactive);

  HAS_MEMBERS(TaskRewardItem)
};

}  // namespace tansy
