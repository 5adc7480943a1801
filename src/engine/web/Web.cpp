#include "engine/web/Web.h"

namespace tansy {
void Web::Poll() {}
}  // namespace tansy
