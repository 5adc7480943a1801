#pragma once

#include <cstdint>

#include "base/RunState.h"

namespace tansy {

/// Double energy: a tap on a container costs two energy and gives the next item of the chain. The player can
/// switch it on and off for the whole game from `UnlockDoubleEnergyLevel` on.
class MergeTwoSystem {
 public:
  /// The first player level at which double energy is available.
  static constexpr int32_t UnlockDoubleEnergyLevel = 11;

  static bool& HasInitSuccess() { return flags_->hasLoaded; }
  /// Whether double energy was offered to the player, which happens once.
  static bool& UnlockDoubleEnergy() { return flags_->unlocked; }
  static bool& DoubleEnergyType() { return flags_->on; }

  /// Called once the player's data is loaded.
  static void Init();
  static void LoadData_DoubleEnergy();
  static void SetShowUnlockDoubleEnergy();
  static void SetDoubleEnergy(bool active);

 private:
  struct Flags {
    bool hasLoaded = false;
    bool unlocked = false;
    bool on = false;
  };
  static inline RunState<Flags> flags_;
};

}  // namespace tansy
