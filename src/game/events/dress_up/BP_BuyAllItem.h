#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A component without fields or behaviour, which only marks an object in a template. Unused by this game.
class BP_BuyAllItem : public Component {};

}  // namespace tansy
