#pragma once

namespace tansy {

/// The kinds of ticks that the phone can give.
enum class HapticTypes { Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact };

/// The door to the phone's vibration. It is switched off in this game.
class VibrateSystem {
 public:
  static void Haptic(HapticTypes /*hapticType*/) {}
  static void SetHapticsActive(bool /*active*/) {}
};

}  // namespace tansy
