#pragma once

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// Asks whether to quit, which saves everything first.
class UIPanel_ExitGame : public UIPanelBase {
 public:
  Ref<Button> btn_confirm, btn_cancel, btn_close;

  void OnInitUI() override;

  HAS_MEMBERS(UIPanel_ExitGame)

 private:
  static void Quit();
};

}  // namespace tansy
