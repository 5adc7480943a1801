#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Marks a template for tools that preview skeletal animations. Unused by this game.
class SkeletalAnimationPreview : public Component {};

}  // namespace tansy
