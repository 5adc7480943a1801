#pragma once

#include "engine/ui/controls/Button.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class UI_NewDailyTask;

/// The board's screen, a part of the core interface that stays for the whole run.
class UIPanel_Merge : public UIPanelBase {
 public:
  /// The reward box: items fly there.
  Ref<Button> btn_spawn;
  /// Shows the goals of the day; points of the pass fly there.
  Ref<UI_NewDailyTask> uI_NewDailyTask;

  HAS_MEMBERS(UIPanel_Merge)
};

}  // namespace tansy
