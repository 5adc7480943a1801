/*
 * Adds only the component definition; all behavior comes from `RoutineHost`.
 */
#include "sdk/foundation/ui/UISystemHostEvent.h"

namespace tansy::Osprey::UI {

COMPONENT(UISystemHostEvent)

}  // namespace tansy::Osprey::UI
