/*
 * Makes Mask a component and lists showGraphic_ as its member.
 */
#include "engine/ui/Mask.h"

namespace tansy {

COMPONENT(Mask)
MEMBERS_OF(Mask, showGraphic_)

}  // namespace tansy
