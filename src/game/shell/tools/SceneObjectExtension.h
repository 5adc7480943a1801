#pragma once

#include <functional>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

/// Collects components from a branch of the scene. The caller's filters decide which objects are searched.
/// Unused by this game.
class SceneObjectExtension {
 public:
  template <class T>
  using Filter = std::function<bool(Ref<T>)>;

  /// Adds the first T of each object, parents before children, if `addFilter` accepts it. The children of an
  /// object are skipped if `descendFilter` rejects its T, which may be null. Without `includeSelf`, neither
  /// filter is called for the first object.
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
