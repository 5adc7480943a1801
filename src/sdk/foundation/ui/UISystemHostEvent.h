#pragma once

#include "sdk/foundation/assets/RoutineHost.h"

namespace tansy::Osprey::UI {

/// Runs routines that a game starts for its panels. The panel system itself uses `SystemHostEvent` instead.
/// Unused by this game.
class UISystemHostEvent : public RoutineHost<UISystemHostEvent> {};

}  // namespace tansy::Osprey::UI
