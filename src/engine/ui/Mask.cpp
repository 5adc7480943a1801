#include "engine/ui/Mask.h"

namespace tansy {

COMPONENT(Mask)

}  // namespace tansy
