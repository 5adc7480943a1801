#pragma once

#include "toolkit/utils/SceneSingleton.h"

namespace tansy::Osprey {

/// Base class of components that run routines for systems which are not components themselves. The component
/// is created on first use, on an object that is named after its type and survives scene loads. After it was
/// disposed, no new one is created.
template <class T>
class RoutineHost : public Component {
 public:
  static Ref<T> Instance() {
    if (*_isApplicationQuit) return *_instance;
    return FindTheOne(*_instance, {.searches = false, .objectName = TypeName<T>()});
  }

  void OnDispose() override { *_isApplicationQuit = true; }

 private:
  static inline RunState<Ref<T>> _instance;
  static inline RunState<bool> _isApplicationQuit;
};

}  // namespace tansy::Osprey
