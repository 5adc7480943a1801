#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

/// Creates, activates, steps and destroys scene objects, and calls the callbacks
/// of their components. If a callback throws, the error is logged and everything
/// else goes on. Not for game code, which uses SceneObject and Scene.
class Lifecycle {
 public:
  /// Creates an object that stays inactive until Finish, so that all its fields are set before its first
  /// callback.
  static Ref<SceneObject> Build(std::string name, Ref<Node> parent);
  static void FinishBuilding(SceneObject& object);
  /// Creates an object that never becomes active and only serves as a source of copies. It lives until the
  /// engine quits.
  static Ref<SceneObject> BuildPrototype(std::string name);

  static void RunFixedSteps();
  static void RunFrame();
  static void RunLateFrame();
  /// Calls `call` for each active component whose type overrides `callback`, in
  /// order of creation. `name` is the name of the callback for log messages.
  template <class Call>
  static void CallAll(Callback callback, std::string_view name, const Call& call) {
    for (const Ref<Component>& component : ActiveWith(callback))
      if (component) CallGuarded(*component, name, [&] { call(*component); });
  }
  template <class Call>
  static void CallGuarded(const Component& component, std::string_view callback, const Call& call) {
    try {
      call();
    } catch (...) {
      ReportException(component, callback);
    }
  }
  static void ReportException(const Component& component, std::string_view callback);
  static uint64_t OrderOf(const Component& component) { return component.order_; }

  /// Disposes everything marked for destruction since the last call,
  /// then frees the memory of all disposed objects and components.
  static void DestroyMarked();
  /// Disposes the root objects; the persistent ones only if `persistentToo` is true.
  static void DisposeScene(bool persistentToo);

 private:
  friend class Component;
  friend class Node;
  friend class Scene;
  friend class SceneObject;

  static uint64_t NextOrder();
  static std::vector<Ref<Component>> ActiveWith(Callback callback);

  /// Updates whether `object` and the objects below it are active in the scene. Must be called after `object`
  /// got another parent or was switched on or off. Calls OnActivate or OnDeactivate on the affected
  /// components.
  static void UpdateActive(SceneObject& object);
  static bool ShouldBeActive(const SceneObject& object, const Node* parent);
  static void SetActiveInScene(SceneObject& object, bool active);
  static void Attach(Component& component);
  static void UpdateEnabled(Component& component);

  /// Removes `object` from its parent's children. Also removes it and all objects below it from the lists for
  /// searches and for the callbacks of each frame.
  static void Detach(SceneObject& object);
  static void MarkDestroyed(SceneObject& object);
  static void MarkDestroyed(Component& component);
  static void Dispose(SceneObject& object);
  /// Calls OnDeactivate and OnDispose for the components of `object` and of all objects below it. An object
  /// that one of these callbacks moves to a parent elsewhere stays alive, unless OnDispose was already called
  /// for it.
  static void EndBranch(SceneObject& object);
  /// Makes all references to `object` and the objects below it read as null, and queues these objects to be
  /// freed.
  static void FreeLater(SceneObject& object);

  static void CreateAndActivate(const std::vector<Component*>& components);
  static void Activate(Component& component);
  static void Deactivate(Component& component);
  /// Adds the component to the lists for searches and for the callbacks of each frame, such as OnFrame.
  static void AddToLists(Component& component);
  /// Removes the component from the lists for searches and for the callbacks of each frame, such as OnFrame.
  static void RemoveFromLists(Component& component);
  static void ListBranch(SceneObject& object, bool listed);
  static void RunBegins(bool lateOnly);
  static void RunPass(size_t index);
  /// Returns whether the component no longer gets the callbacks of each frame, such as OnFrame. If so, clears
  /// the bit `pass` in `listed_`. The caller then removes the component from the list that this bit stands
  /// for.
  static bool HasLeft(Component& component, uint8_t pass);
  static void DisposeComponent(Component& component);
  static void Remove(Component& component);
};

}  // namespace tansy
