#pragma once

#include <typeindex>
#include <unordered_map>

#include "base/RunState.h"
#include "engine/core/Scene.h"

namespace tansy {

/// Remembers the scene's single component of each type, so that it is searched for only once.
class SingleObject {
 public:
  /// Searches again if the remembered component was destroyed. Returns null if there is none.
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
