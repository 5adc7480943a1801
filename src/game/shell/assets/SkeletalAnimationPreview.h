#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Marks the figures of a template that can be previewed on their own. Unused by this game.
class SkeletalAnimationPreview : public Component {};

}  // namespace tansy
