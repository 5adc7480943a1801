#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

/// Calls the components' callbacks, each under its guard: who is created, active,
/// visited by a pass, marked for destruction and finally gone. The engine's own;
/// game code uses SceneObject and Scene.
class Lifecycle {
 public:
  /// A new object that stays outside the scene until Finish: all its fields are
  /// bound before the first callback.
  static Ref<SceneObject> Build(std::string name, Ref<Node> parent);
  static void Finish(SceneObject& object);
  /// An object that never joins the scene and only serves for being copied. Lives
  /// until the run ends.
  static Ref<SceneObject> BuildPrototype(std::string name);

  static void RunFixedSteps();
  static void RunFrame();
  static void RunLateFrame();
  /// Calls a callback that only some types have, on all active components that do.
  template <class Call>
  static void Tell(Callback callback, std::string_view name, const Call& call) {
    for (const Ref<Component>& component : ActiveWith(callback))
      if (component) Guard(*component, name, [&] { call(*component); });
  }
  template <class Call>
  static void Guard(const Component& component, std::string_view callback, const Call& call) {
    try {
      call();
    } catch (...) {
      Report(component, callback);
    }
  }
  static void Report(const Component& component, std::string_view callback);
  static uint64_t OrderOf(const Component& component) { return component.order_; }

  /// Ends what was marked since the last call, and frees the memory of all that is gone.
  static void DestroyMarked();
  /// Disposes every root, or those that do not persist.
  static void DisposeScene(bool persistentToo);

 private:
  friend class Component;
  friend class Node;
  friend class Scene;
  friend class SceneObject;

  static uint64_t NextOrder();
  static std::vector<Ref<Component>> ActiveWith(Callback callback);

  /// The object's place in the hierarchy changed, or its own flag: brings the
  /// branch's activity in line, and calls what has to be called.
  static void UpdateActive(SceneObject& object);
  static bool ShouldBeActive(const SceneObject& object, const Node* parent);
  static void Switch(SceneObject& object, bool active);
  static void Attach(Component& component);
  static void UpdateEnabled(Component& component);

  /// From now on no list leads to the branch: no search, pass or walk finds it.
  static void Detach(SceneObject& object);
  static void Mark(SceneObject& object);
  static void Mark(Component& component);
  static void Dispose(SceneObject& object);
  /// Calls what ends the components of the branch. What a callback takes out of it before
  /// its own turn lives on.
  static void EndBranch(SceneObject& object);
  /// From now on no reference finds the branch.
  static void Bury(SceneObject& object);

  static void CreateAndActivate(const std::vector<Component*>& components);
  static void Activate(Component& component);
  static void Deactivate(Component& component);
  /// Passes and searches find the component, or do so no more.
  static void List(Component& component);
  static void Unlist(Component& component);
  static void ListBranch(SceneObject& object, bool listed);
  static void RunBegins(bool lateOnly);
  static void RunPass(size_t index);
  /// Whether the component is visited no more; the pass then forgets it.
  static bool HasLeft(Component& component, uint8_t pass);
  static void DisposeComponent(Component& component);
  static void Remove(Component& component);
};

}  // namespace tansy
