#pragma once

#include <functional>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

/// Collects the components of one type from an object and its descendants. Unused by this game.
class SceneObjectExtension {
 public:
  template <class T>
  using Filter = std::function<bool(Ref<T>)>;

  /// Searches `object` and its descendants for components of type T, and adds the first one on each object to
  /// `result`. `addFilter` decides whether a component is added. `descendFilter` decides whether the children
  /// of an object are searched, too. Its argument is the object's component, or null if the object has none.
  /// If `includeSelf` is false, `object` itself is left out.
  template <class T>
  static void GetComponentsInChildrenByRecursion(Ref<SceneObject> object, std::vector<Ref<T>>& result,
                                                 bool includeSelf, const Filter<T>& addFilter = nullptr,
                                                 const Filter<T>& descendFilter = nullptr) {
    if (!object) return;
    if (includeSelf) {
      const Ref<T> component = object->Get<T>();
      if (component && (!addFilter || addFilter(component))) result.push_back(component);
      if (descendFilter && !descendFilter(component)) return;
    }
    for (const Ref<Node>& child : object->GetNode().Children())
      if (child)
        GetComponentsInChildrenByRecursion<T>(child->Object(), result, true, addFilter, descendFilter);
  }
};

}  // namespace tansy
