#pragma once

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// Offers double energy, once. Its one button switches it on.
class UIPanel_UnlockDoubleEnergy : public UIPanelBase {
 public:
  Ref<Button> btn_Active;

  void OnInitUI() override;

  HAS_MEMBERS(UIPanel_UnlockDoubleEnergy)
};

}  // namespace tansy
