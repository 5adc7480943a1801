#pragma once

#include "sdk/foundation/assets/RoutineHost.h"

namespace tansy::Osprey::UI {

/// A host for the routines of panels alone. The panel system runs its own on
/// SystemHostEvent.
class UISystemHostEvent : public RoutineHost<UISystemHostEvent> {};

}  // namespace tansy::Osprey::UI
