#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Marks a template whose skeletal animations can be previewed separately. Unused by this game.
class SkeletalAnimationPreview : public Component {};

}  // namespace tansy
