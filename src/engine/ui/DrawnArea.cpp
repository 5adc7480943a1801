/*
 * Registers DrawnArea as a component, with its area as member.
 */
#include "engine/ui/DrawnArea.h"

namespace tansy {

COMPONENT(DrawnArea)
MEMBERS_OF(DrawnArea, area_)

}  // namespace tansy
