#pragma once

#include "sdk/foundation/assets/RoutineHost.h"

namespace tansy::Osprey::UI {

/// An object for the routines of panels only. The panel system runs its own routines on `SystemHostEvent`.
/// Unused by this game.
class UISystemHostEvent : public RoutineHost<UISystemHostEvent> {};

}  // namespace tansy::Osprey::UI
