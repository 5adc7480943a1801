#pragma once

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;

/// A message that appears for a moment after the player has switched double energy on or off.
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
