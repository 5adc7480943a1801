#pragma once

#include <typeindex>
#include <unordered_map>

#include "base/RunState.h"
#include "engine/core/Scene.h"

namespace tansy {

/// Finds the single component of a type in the scene, and remembers it for the next call.
class SingleObject {
 public:
  /// Returns the component, or null if there is none. If the remembered component was destroyed, searches
  /// again.
  template <class T>
  static Ref<T> Get() {
    Ref<Component>& known = (*_objects)[typeid(T)];
    if (!known) known = Scene::FindFirst<T>();
    return known ? Ref<T>(static_cast<T&>(*known)) : Ref<T>();
  }

 private:
  static inline RunState<std::unordered_map<std::type_index, Ref<Component>>> _objects;
};

}  // namespace tansy
