#pragma once

#include <string>
#include <string_view>

#include "base/RunState.h"
#include "base/TypeName.h"
#include "engine/core/Engine.h"
#include "engine/core/Scene.h"

namespace tansy {

/// The rules by which a class finds its single component. Classes with a single
/// component differ only in these rules.
struct SingletonRules {
  /// Whether the scene is searched before a component is created.
  bool searches = true;
  /// The name of the object that is created for the component and survives a
  /// change of scene. If empty, nothing is created.
  std::string_view objectName;
  /// Whether the known component is still returned while the game quits;
  /// otherwise null is. Nothing is created then in either case.
  bool answersWhileQuitting = true;
};

template <class T>
Ref<T> FindTheOne(Ref<T>& known, const SingletonRules& rules) {
  if (Engine::IsQuitting()) return rules.answersWhileQuitting ? known : Ref<T>();
  if (!known && rules.searches) known = Scene::FindFirst<T>();
  if (!known && !rules.objectName.empty()) {
    const Ref<SceneObject> object = Scene::Create(std::string(rules.objectName));
    object->Persist();
    known = object->Add<T>();
  }
  return known;
}

/// Base class for scene components with a single instance. On first use, it is
/// found in the scene or created on an object that is named after the type.
template <class T>
class SceneSingleton : public Component {
 public:
  static Ref<T> Instance() { return FindTheOne(*_instance, {true, TypeName<T>(), true}); }

 private:
  static inline RunState<Ref<T>> _instance;
};

}  // namespace tansy
