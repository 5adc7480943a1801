#pragma once

#include "sdk/foundation/assets/RoutineHost.h"

namespace tansy::Osprey {

namespace Common {

/// Runs routines for systems that are not components themselves, such as panels, clock, pictures from the web
/// and sounds.
class SystemHostEvent : public RoutineHost<SystemHostEvent> {};

}  // namespace Common

using Common::SystemHostEvent;

}  // namespace tansy::Osprey
