#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A marker for templates. Unused by this game.
class BP_BuyAllItem : public Component {};

}  // namespace tansy
