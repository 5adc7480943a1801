/*
 * Binds the SDK's cross-promotion base to this game without adding behaviour.
 */
#pragma once

#include "sdk/online/promotion/CrossPromotionADBase.h"

namespace tansy {

class CrossPromotionADSystem : public CrossPromotionADBase<CrossPromotionADSystem> {};

}  // namespace tansy
