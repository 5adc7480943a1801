#pragma once

#include "toolkit/utils/SceneSingleton.h"

namespace tansy::Osprey {

/// The base of the objects on which systems that are no components run their
/// routines. Each is made when first asked for, is named after its type and stays
/// across scene loads. Once it was disposed there is no other.
template <class T>
class RoutineHost : public Component {
 public:
  static Ref<T> Instance() {
    if (*_isApplicationQuit) return *_instance;
    return FindTheOne(*_instance, {false, std::string(TypeName<T>()), true});
  }

  void OnDispose() override { *_isApplicationQuit = true; }

 private:
  static inline RunState<Ref<T>> _instance;
  static inline RunState<bool> _isApplicationQuit;
};

}  // namespace tansy::Osprey
