#include "engine/audio/Audio.h"

namespace tansy {
void Audio::Advance(float) {}
}  // namespace tansy
