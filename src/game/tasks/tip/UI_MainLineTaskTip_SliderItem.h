#pragma once

#include <string>

#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// A mark on the progress bar of a story day, one for each task of the day. Shows the task's reward if the
/// task isn't finished yet.
class UI_MainLineTaskTip_SliderItem : public Component {
 public:
  /// The line that leads to the mark of the next task.
  Ref<SceneObject> lineGO;
  Ref<SceneObject> bgGO;
  Ref<Node> itemRoot;
  IconSlot lastPrefab;

  void SetItem(const std::string& icon, bool isLast, bool show, bool useTween);

  HAS_MEMBERS(UI_MainLineTaskTip_SliderItem)
};

}  // namespace tansy
