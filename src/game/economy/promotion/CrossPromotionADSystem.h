#pragma once

#include "sdk/online/promotion/CrossPromotionADBase.h"

namespace tansy {

/// Shows the panel with the makers' other games when the phone's services ask for it.
class CrossPromotionADSystem : public CrossPromotionADBase<CrossPromotionADSystem> {
 protected:
  void ShowAD() override;
};

}  // namespace tansy
