#pragma once

#include "sdk/foundation/assets/RoutineHost.h"

namespace tansy::Osprey {

namespace Common {

/// The host of all systems: panels, clock, pictures from the web, sounds.
class SystemHostEvent : public RoutineHost<SystemHostEvent> {};

}  // namespace Common

using Common::SystemHostEvent;

}  // namespace tansy::Osprey
