#pragma once

#include "base/RunState.h"

namespace tansy {

/// Base class for plain objects with a single instance, which is created on first use.
template <class T>
class Singleton {
 public:
  static T& Instance() { return *_instance; }

 private:
  static inline RunState<T> _instance;
};

}  // namespace tansy
