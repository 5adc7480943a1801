#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The message that tells from which level the pass is available, or that it is closed.
class UIPanel_LockBattlePass : public UIPanelBase {
 public:
  Ref<Button> btn_Continue;
  Ref<Text> t_desc;

  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_LockBattlePass)
};

}  // namespace tansy
