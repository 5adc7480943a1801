/*
 * Registers the component that takes its id from its object's name.
 */
#include "game/map/objects/MapIndicatorObject.h"

namespace tansy {

COMPONENT(MapIndicatorObject)

}  // namespace tansy
