#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A mark for templates, which none of this game bears.
class BP_BuyAllItem : public Component {};

}  // namespace tansy
