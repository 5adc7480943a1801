#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Marks the figures of a template that its makers look at on their own. None of this game's bears
/// the mark.
class SkeletalAnimationPreview : public Component {};

}  // namespace tansy
