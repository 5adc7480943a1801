#pragma once

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The shop. There is nothing on its shelves yet.
class UI_InternalShop : public UIPanelBase {
 public:
  Ref<Button> btn_Close;

  void OnInitUI() override;

  HAS_MEMBERS(UI_InternalShop)
};

}  // namespace tansy
