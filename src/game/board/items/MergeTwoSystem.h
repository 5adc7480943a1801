#pragma once

#include "base/RunState.h"

namespace tansy {

/// Double energy: a tap on a container costs two energy and gives the next item of the chain.
class MergeTwoSystem {
 public:
  /// It was offered to the player, which happens once.
  static bool& UnlockDoubleEnergy() { return flags_->unlocked; }
  static bool& DoubleEnergyType() { return flags_->on; }

  static void Init();
  static void SetShowUnlockDoubleEnergy();
  static void SetDoubleEnergy(bool active);

 private:
  struct Flags {
    bool unlocked = false;
    bool on = false;
  };
  static inline RunState<Flags> flags_;
};

}  // namespace tansy
