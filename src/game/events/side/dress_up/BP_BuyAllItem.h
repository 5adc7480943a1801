#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A mark for templates.
class BP_BuyAllItem : public Component {};

}  // namespace tansy
