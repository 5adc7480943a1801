#include "sdk/foundation/assets/SystemHostEvent.h"

#include "toolkit/utils/SceneSingleton.h"

namespace tansy::Osprey {

Ref<SystemHostEvent> SystemHostEvent::Instance() { return FindTheOne(*_instance, {false, "SystemHostEvent", true}); }

}  // namespace tansy::Osprey
