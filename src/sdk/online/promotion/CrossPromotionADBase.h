#pragma once

#include "base/RunState.h"

namespace tansy {

/// Shows the player the other games of the house, when the phone's services say so. A game
/// derives one class from it, which knows how.
template <class T>
class CrossPromotionADBase {
 public:
  static T& Instance() { return *instance_; }

  /// Fetches what there is to show. Without an address of the service that is nothing.
  void InitSystem() {}

 private:
  static inline RunState<T> instance_;
};

}  // namespace tansy
