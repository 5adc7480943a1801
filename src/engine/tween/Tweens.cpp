#include "engine/tween/Tweens.h"

namespace tansy {
void Tweens::Advance(float, float) {}
}  // namespace tansy
