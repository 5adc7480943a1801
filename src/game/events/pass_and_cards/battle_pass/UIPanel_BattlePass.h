#pragma once

#include "engine/core/Node.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The panel of the battle pass; each look of the pass has its own.
class UIPanel_BattlePass : public UIPanelBase {
 public:
  /// Points fly there.
  Ref<Node> trans_ScoreTarget;

  HAS_MEMBERS(UIPanel_BattlePass)
};

}  // namespace tansy
