#pragma once

#include <string>

#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// One task of the day in the tip, with what it brings while that is still to come.
class UI_MainLineTaskTip_SliderItem : public Component {
 public:
  /// Leads to the next one.
  Ref<SceneObject> lineGO;
  Ref<SceneObject> bgGO;
  Ref<Node> itemRoot;
  IconSlot lastPrefab;

  void SetItem(const std::string& icon, bool isLast, bool show, bool useTween);

  HAS_MEMBERS(UI_MainLineTaskTip_SliderItem)
};

}  // namespace tansy
