#pragma once

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;

/// Shows for a moment whether double energy is on or off.
class UIPanel_ActiveDoubleEnergyTip : public UIPanelBase {
 public:
  Ref<Text> txt;

  void OnCreate() override { uiType = UIType::Tip; }
  Routine OnShowUI() override;
  Routine ShowTween() override;
  Routine HideTween() override;
  Routine HideUIAuto();

  HAS_MEMBERS(UIPanel_ActiveDoubleEnergyTip)
};

}  // namespace tansy
