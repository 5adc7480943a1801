#pragma once

#include <cstdint>

#include "base/RunState.h"

namespace tansy {

/// Double energy: a tap on a container costs two energy and gives the next item of the chain.
/// One switch for the whole game, which the player gets at a certain level.
class MergeTwoSystem {
 public:
  /// The first level at which it is offered.
  static constexpr int32_t UnlockDoubleEnergyLevel = 11;

  static bool& HasInitSuccess() { return flags_->hasLoaded; }
  /// It was offered to the player, which happens once.
  static bool& UnlockDoubleEnergy() { return flags_->unlocked; }
  static bool& DoubleEnergyType() { return flags_->on; }

  /// Once the player is loaded.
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
