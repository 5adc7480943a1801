#pragma once

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// A panel that explains double energy to the player once. Its button switches double energy on; closing the
/// panel doesn't.
class UIPanel_UnlockDoubleEnergy : public UIPanelBase {
 public:
  Ref<Button> btn_Active, btn_Close;

  void OnInitUI() override;

  HAS_MEMBERS(UIPanel_UnlockDoubleEnergy)
};

}  // namespace tansy
