/*
 * Defines the marker component, which adds no behavior of its own.
 */
#include "game/shell/assets/SkeletalAnimationPreview.h"

namespace tansy {

COMPONENT(SkeletalAnimationPreview)

}  // namespace tansy
