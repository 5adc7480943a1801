#pragma once

#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/core/Node.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The panel of the battle pass; each look of the pass has its own.
class UIPanel_BattlePass : public UIPanelBase {
 public:
  /// Points fly there.
  Ref<Node> trans_ScoreTarget;

  HAS_MEMBERS(UIPanel_BattlePass)

  /// Raised when score, tiers or the month have changed: whoever shows the pass draws it anew.
  static inline RunState<Multicast<>> RefreshBattlepassScore;
};

}  // namespace tansy
