#pragma once

#include <string>

#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// A mark on the progress bar of a story day, one for each task of the day. Shows the task's reward if the
/// task isn't finished yet.
class UI_MainLineTaskTip_SliderItem : public Component {
 public:
  /// A short line across the bar at the end of the task's part. Hidden for the last task of the day.
  Ref<SceneObject> lineGO;
  Ref<SceneObject> bgGO;
  Ref<Node> itemRoot;
  IconSlot lastPrefab;

  /// Shows the reward `icon` if `show` is true. If `useTween` is true, the reward grows after a short delay.
  void SetItem(const std::string& icon, bool isLast, bool show, bool useTween);

  HAS_MEMBERS(UI_MainLineTaskTip_SliderItem)
};

}  // namespace tansy
