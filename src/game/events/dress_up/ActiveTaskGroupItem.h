#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"
#include "game/events/dress_up/DressUpActiveDefinition.h"

namespace tansy {

class UI_DressUpActiveTask_Item;
class UIPanel_AllTask;

/// The header above the dress-up event's tasks in the list of all tasks. Shows the event's progress.
class ActiveTaskGroupItem : public Component {
 public:
  /// Updates the texts and the progress. `Unlocked` has no effect.
  void Refresh(DressUpActiveDefinition::DressUpActiveType type, bool Unlocked);
  /// Shows the event's open tasks below this header.
  void ShowTasks(UIPanel_AllTask& list);

  HAS_MEMBERS(ActiveTaskGroupItem)

 private:
  Ref<SceneObject> MainLineBg;
  Ref<Text> t_MainLineName, t_MainLineDescription;
  Ref<Slider> s_progress;
  Ref<Text> t_FinishCount;
  Ref<Node> trans_group;
  std::vector<Ref<UI_DressUpActiveTask_Item>> rows_;
};

/// The header above the tasks of the Christmas event. Has its own template.
class ActiveTaskGroupItem_Christmas : public ActiveTaskGroupItem {
 public:
  HAS_MEMBERS(ActiveTaskGroupItem_Christmas)
};

}  // namespace tansy
