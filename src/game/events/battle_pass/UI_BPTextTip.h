#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// Says that what stands in the town is only tried on, which ends together with it.
class UI_BPTextTip : public UIPanelBase {
 public:
  Ref<Text> t_Title;

  Routine OnShowUI() override;

  HAS_MEMBERS(UI_BPTextTip)
};

}  // namespace tansy
