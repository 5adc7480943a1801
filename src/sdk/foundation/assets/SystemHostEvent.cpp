/*
 * Registers the component, whose behavior comes from `RoutineHost`.
 */
#include "sdk/foundation/assets/SystemHostEvent.h"

namespace tansy::Osprey::Common {

COMPONENT(SystemHostEvent)

}  // namespace tansy::Osprey::Common
