#pragma once

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// Offers double energy, once. A button switches it on; whoever closes the panel leaves it as it is.
class UIPanel_UnlockDoubleEnergy : public UIPanelBase {
 public:
  Ref<Button> btn_Active, btn_Close;

  void OnInitUI() override;

  HAS_MEMBERS(UIPanel_UnlockDoubleEnergy)
};

}  // namespace tansy
