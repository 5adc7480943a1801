#include "engine/ui/Interface.h"

namespace tansy {
void Interface::Animate(float) {}
void Interface::Arrange() {}
void Interface::Draw() {}
}  // namespace tansy
