#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The notice that the player is only trying on a decoration in the town. Hiding it ends the preview.
class UI_BPTextTip : public UIPanelBase {
 public:
  Ref<Text> t_Title;

  Routine OnShowUI() override;

  HAS_MEMBERS(UI_BPTextTip)
};

}  // namespace tansy
