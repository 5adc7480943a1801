#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// The loaded scene: its root objects, and searches through all objects.
class Scene {
 public:
  /// Creates an active object. Without a parent, it becomes a root. If the parent is part of the interface,
  /// the new object is, too.
  static Ref<SceneObject> Create(std::string name, Ref<Node> parent = nullptr);

  /// Returns the root objects in the order of the hierarchy, without those marked for destruction.
  static std::vector<Ref<SceneObject>> Roots();

  /// Returns an active object by its name, or by its path from the root, such as "Root/a/b".
  /// With a leading "/", a single name finds only a root. Null if there is none.
  static Ref<SceneObject> Find(std::string_view path);
  /// Returns the oldest active component that is a T, or null.
  template <class T>
  static Ref<T> FindFirst();
  /// Returns all active components that are a T, in order of creation.
  template <class T>
  static std::vector<Ref<T>> FindAll();

  /// Describes the field at this memory address for log messages, such as "btn_Buy of UIPanel_Shop on
  /// Canvas/Shop". Returns an empty string if the address lies in no component of the scene.
  static std::string FieldAt(const void* address);

  /// Returns the key of the loaded scene. Empty before the first scene.
  static const std::string& Current();
  /// Replaces the scene at the start of the next frame: disposes all objects that are not persistent, then
  /// builds the scene's template. If there is no scene with this key, logs an error and keeps the current
  /// scene.
  static void Load(std::string key);
  static bool IsLoading();
  /// Raised after a scene was loaded, with the keys of the previous scene and the new one.
  static Multicast<const std::string&, const std::string&>& Changed();

 private:
  friend class DrawList;
  friend class Lifecycle;
  friend class Node;
  static std::vector<Node*>& RootNodes();
  static void SortByCreation(std::vector<Component*>& components);
};

template <class T>
std::vector<Ref<T>> Scene::FindAll() {
  std::vector<Component*> active;
  for (const ComponentType* type : ComponentType::All())
    if (!type->active.empty() && IsA<T>(*type->active.front()))
      active.insert(active.end(), type->active.begin(), type->active.end());
  SortByCreation(active);
  std::vector<Ref<T>> found;
  found.reserve(active.size());
  for (Component* component : active) found.push_back(Ref<T>(CastTo<T>(component)));
  return found;
}

template <class T>
Ref<T> Scene::FindFirst() {
  const std::vector<Ref<T>> all = FindAll<T>();
  return all.empty() ? Ref<T>() : all.front();
}

}  // namespace tansy
