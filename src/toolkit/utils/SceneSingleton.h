#pragma once

#include <string>
#include <string_view>

#include "base/RunState.h"
#include "base/TypeName.h"
#include "engine/core/Engine.h"
#include "engine/core/Scene.h"

namespace tansy {

/// The rules for finding the single instance of a component class.
struct SingletonRules {
  /// Whether the scene is searched before a component is created.
  bool searches = true;
  /// The name of the new object on which the component is created if it is missing. That object survives a
  /// change of scene. If the name is empty, no component is created.
  std::string_view objectName;
  /// Whether a component that was found before is still returned while the game quits. During that time, no
  /// component is searched for or created.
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

/// Base class for components with a single instance. On first use, the instance is searched for in the scene.
/// If there is none, it is created on a new object that is named after the type.
template <class T>
class SceneSingleton : public Component {
 public:
  static Ref<T> Instance() { return FindTheOne(*_instance, {.objectName = TypeName<T>()}); }

 private:
  static inline RunState<Ref<T>> _instance;
};

}  // namespace tansy
