#include "engine/assets/Assets.h"

namespace tansy {
void Assets::Begin() {}
void Assets::BuildScene(const std::string&) {}
}  // namespace tansy
