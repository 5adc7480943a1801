#pragma once

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The settings.
class UIPanel_Setting : public UIPanelBase {
 public:
  /// On the help button: the support has answered.
  Ref<SceneObject> helpRedPoint;

  void RefreshRedPoint(bool show);

  HAS_MEMBERS(UIPanel_Setting)
};

}  // namespace tansy
