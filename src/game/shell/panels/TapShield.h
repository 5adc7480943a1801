#pragma once

#include "engine/core/Component.h"
#include "engine/routines/Routine.h"

namespace tansy {

/// An invisible shield around the place of the last touch, which catches taps. A player who taps quickly hits
/// this place again and again. Taps elsewhere are deliberate, and count at once. The shield is part of
/// `GameCoreUI`, and raised by `UISystem::IgnoreTapsBriefly`.
class TapShield : public Component {
 public:
  /// Catches taps until the player hasn't tapped for `pause` seconds.
  void Raise(double pause);

  /// Ends when the player hasn't touched the screen for `pause` seconds, but after `longest` seconds at the
  /// latest. Ignores fingers that were there before the newest touch, since a thumb may rest on the screen.
  static Routine UntilTapsEnd(double pause, double longest);

 private:
  Routine CatchTaps();

  double pause_ = 0;
  RoutineHandle catching_;
};

}  // namespace tansy
