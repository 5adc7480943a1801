#pragma once

#include "base/RunState.h"

namespace tansy::Osprey::InAppMessage {

/// Messages of the operators that open by themselves while the game runs. A game derives one
/// class from it, which shows them.
template <class T>
class InAppMessageSystemBase {
 public:
  static T& Instance() { return *instance_; }

  /// From here on messages are received. Nobody sends any yet.
  void InitSystem() {}

 private:
  static inline RunState<T> instance_;
};

}  // namespace tansy::Osprey::InAppMessage
