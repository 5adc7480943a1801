#pragma once

#include "base/Log.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy::Osprey {

/// Base class of the service SDK's components with a single instance. `Instance` searches the scene for the
/// component; `GetInstance` also creates it if there is none.
template <class T>
class Singleton : public Component {
 public:
  static bool Exists() { return Instance().Exists(); }
  static Ref<T> Instance() {
    if (!*instance) *instance = Scene::FindFirst<T>();
    return *instance;
  }
  /// Returns the component, which is created if there is none. Returns nullptr while the game quits, and if
  /// the component was destroyed without `Dispose`.
  static Ref<T> GetInstance() {
    if (*applicationIsQuitting) return {};
    if (!*instance && Scene::FindAll<T>().size() > 1)
      Log::Error(
          "[Singleton] Something went really wrong - there should never be more than 1 singleton! Reopening "
          "the scene might fix it.");
    return FindTheOne(*instance,
                      {.objectName = "(singleton) " + FullTypeName<T>(), .answersWhileQuitting = false});
  }

  /// Destroys the component with its object. The next call of `GetInstance` creates a new one.
  virtual void Dispose() {
    manualDestroy = true;
    Object().DestroyNow();
    *instance = nullptr;
  }
  void OnDispose() override {
    if (!std::exchange(manualDestroy, false)) *applicationIsQuitting = true;
  }

 protected:
  static inline RunState<Ref<T>> instance;

 private:
  static inline RunState<bool> applicationIsQuitting;
  bool manualDestroy = false;
};

/// Base class of services with a single instance that are not components. Unused by this game.
template <class T>
class SingletonClass {
 protected:
  static inline RunState<std::shared_ptr<T>> instance;
};

}  // namespace tansy::Osprey
