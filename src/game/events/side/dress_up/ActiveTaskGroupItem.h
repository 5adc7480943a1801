#pragma once

#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"
#include "game/events/side/dress_up/DressUpActiveDefinition.h"

namespace tansy {

/// Stands over the tasks of the dress-up event in the list of all tasks.
class ActiveTaskGroupItem : public Component {
 public:
  void Refresh(DressUpActiveDefinition::DressUpActiveType type, bool Unlocked);
  /// The rows belong there.
  const Ref<Node>& TransGroup() const { return trans_group; }

  HAS_MEMBERS(ActiveTaskGroupItem)

 private:
  Ref<SceneObject> MainLineBg;
  Ref<Text> t_MainLineName, t_MainLineDescription;
  Ref<Slider> s_progress;
  Ref<Text> t_FinishCount;
  Ref<Node> trans_group;
};

/// The head of that season's event.
class ActiveTaskGroupItem_Christmas : public ActiveTaskGroupItem {
 public:
  HAS_MEMBERS(ActiveTaskGroupItem_Christmas)
};

}  // namespace tansy
