#pragma once

#include "sdk/online/promotion/CrossPromotionADBase.h"

namespace tansy {

/// Shows the panel with other games by the same studio when the service SDK requests it.
class CrossPromotionADSystem : public CrossPromotionADBase<CrossPromotionADSystem> {
 protected:
  void ShowAD() override;
};

}  // namespace tansy
