#pragma once

#include "sdk/foundation/assets/RoutineHost.h"

namespace tansy::Osprey::UI {

/// Runs routines for panels. The panel system uses `SystemHostEvent` for its own routines.
/// Unused by this game.
class UISystemHostEvent : public RoutineHost<UISystemHostEvent> {};

}  // namespace tansy::Osprey::UI
