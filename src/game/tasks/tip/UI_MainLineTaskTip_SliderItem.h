#pragma once

#include <string>

#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// One task of the day in the panel about a task. Shows the reward if the task isn't finished yet.
class UI_MainLineTaskTip_SliderItem : public Component {
 public:
  /// The line to the next task.
  Ref<SceneObject> lineGO;
  Ref<SceneObject> bgGO;
  Ref<Node> itemRoot;
  IconSlot lastPrefab;

  void SetItem(const std::string& icon, bool isLast, bool show, bool useTween);

  HAS_MEMBERS(UI_MainLineTaskTip_SliderItem)
};

}  // namespace tansy
