#pragma once

#include <cstdint>

#include "base/RunState.h"

namespace tansy {

/// Double energy: while it is on, a tap on a generator of the category `container` costs 2 energy instead of
/// 1 and gives an item that is one step higher in its chain. The switch applies to all boards. Available from
/// the player level `UnlockDoubleEnergyLevel`.
class MergeTwoSystem {
 public:
  /// The first player level at which double energy is available.
  static constexpr int32_t UnlockDoubleEnergyLevel = 11;

  static bool& HasInitSuccess() { return flags_->hasLoaded; }
  /// Whether the player has already seen the offer to switch on double energy, which appears only once.
  static bool& UnlockDoubleEnergy() { return flags_->unlocked; }
  static bool& DoubleEnergyType() { return flags_->on; }

  /// Loads whether double energy is on and whether the player has seen the offer for it. Called at the start
  /// and after a restore from the cloud, when the player's level has been loaded.
  static void Init();
  static void LoadData_DoubleEnergy();
  /// Saves that the player has seen the offer to switch on double energy.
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
