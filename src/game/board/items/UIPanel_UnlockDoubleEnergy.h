#pragma once

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The one-time offer of double energy. A button switches it on; closing the panel changes nothing.
class UIPanel_UnlockDoubleEnergy : public UIPanelBase {
 public:
  Ref<Button> btn_Active, btn_Close;

  void OnInitUI() override;

  HAS_MEMBERS(UIPanel_UnlockDoubleEnergy)
};

}  // namespace tansy
