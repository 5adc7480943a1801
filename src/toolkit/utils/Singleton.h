#pragma once

#include "base/RunState.h"

namespace tansy {

/// The game's base for plain objects of which there is one, made when first asked for.
template <class T>
class Singleton {
 public:
  static T& Instance() { return *_instance; }

 private:
  static inline RunState<T> _instance;
};

}  // namespace tansy
