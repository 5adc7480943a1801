#pragma once

#include <string>
#include <string_view>

#include "base/RunState.h"
#include "base/TypeName.h"
#include "engine/core/Engine.h"
#include "engine/core/Scene.h"

namespace tansy {

/// How a class finds its one component. The classes that do so differ in these
/// rules alone.
struct SingletonRules {
  /// Looks through the scene before it makes one.
  bool searches = true;
  /// The object that is made for it, kept across scene loads; empty makes none.
  std::string_view objectName;
  /// Once the game quits nothing is made any more: the known one is still given
  /// out, or none.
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

/// The game's base for scene components of which there is one: found in the
/// scene or made, on an object named after the type, when first asked for.
template <class T>
class SceneSingleton : public Component {
 public:
  static Ref<T> Instance() { return FindTheOne(*_instance, {true, TypeName<T>(), true}); }

 private:
  static inline RunState<Ref<T>> _instance;
};

}  // namespace tansy
