#pragma once

#include <functional>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

/// Collects components where the caller decides which branches are looked through. Nothing in this
/// game calls it.
class SceneObjectExtension {
 public:
  template <class T>
  using Filter = std::function<bool(Ref<T>)>;

  /// Adds the first T of each object, parents before children. Only what `addFilter` accepts,
  /// and nothing below an object whose component, or none, `descendFilter` refuses. Without
  /// `includeSelf` the first object is neither added nor asked about.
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
