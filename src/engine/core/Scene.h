#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// The loaded scene: the root objects, and the searches through all objects.
class Scene {
 public:
  /// A new active object; a root without a parent, a part of the interface
  /// below an interface object.
  static Ref<SceneObject> Create(std::string name, Ref<Node> parent = nullptr);

  /// In order, without those marked for destruction.
  static std::vector<Ref<SceneObject>> Roots();

  /// An active object by name or by "Root/a/b" path; a leading "/" is allowed.
  static Ref<SceneObject> Find(std::string_view path);
  /// Active components in order of creation.
  template <class T>
  static Ref<T> FindFirst();
  template <class T>
  static std::vector<Ref<T>> FindAll();

  /// "btn_Buy of UIPanel_Shop on Canvas/Shop", for messages; empty for an address that
  /// lies in no component.
  static std::string FieldAt(const void* address);

  /// The key of the loaded scene; empty before the first.
  static const std::string& Current();
  /// Replaces the scene in a later frame: everything that is not persistent is
  /// disposed, then the scene's template is built.
  static void Load(std::string key);
  static bool IsLoading();
  /// Raised with the keys of the scene before and the new one.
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
