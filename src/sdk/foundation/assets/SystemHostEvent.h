#pragma once

#include "sdk/foundation/assets/RoutineHost.h"

namespace tansy::Osprey {

namespace Common {

/// Runs routines for systems that are not components, such as the system that shows the panels. Components
/// also use it for routines that must continue while the component is inactive. A routine that is a member
/// function of the component still ends when the component is destroyed; a static one continues.
class SystemHostEvent : public RoutineHost<SystemHostEvent> {};

}  // namespace Common

using Common::SystemHostEvent;

}  // namespace tansy::Osprey
