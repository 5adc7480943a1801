#pragma once

namespace tansy {

/// The kinds of vibration that a phone offers.
enum class HapticTypes { Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact };

/// The interface to the phone's vibration. It does nothing, since vibration is switched off in this game.
class VibrateSystem {
 public:
  static void Haptic(HapticTypes /*hapticType*/) {}
  static void SetHapticsActive(bool /*active*/) {}
};

}  // namespace tansy
