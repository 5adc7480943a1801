#pragma once

#include "sdk/online/promotion/CrossPromotionADBase.h"

namespace tansy {

/// Puts up the panel with the other games of the house when the phone's services ask for it.
class CrossPromotionADSystem : public CrossPromotionADBase<CrossPromotionADSystem> {
 protected:
  void ShowAD() override;
};

}  // namespace tansy
