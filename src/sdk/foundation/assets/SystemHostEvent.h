#pragma once

#include "sdk/foundation/assets/RoutineHost.h"

namespace tansy::Osprey {

namespace Common {

/// The object that runs the routines of all systems: panels, clock, pictures from the web, sounds.
class SystemHostEvent : public RoutineHost<SystemHostEvent> {};

}  // namespace Common

using Common::SystemHostEvent;

}  // namespace tansy::Osprey
