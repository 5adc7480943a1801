/*
 * Answers typed component requests by testing the stored components against T. `IsA` decides and
 * remembers the answer, `CastTo` turns it into a pointer, and `Get` and `GetAll` apply that to one
 * object's list, passing over destroyed components. The searches below an object run through
 * `VisitBranch`, while `GetInParents` climbs the node's parent pointers.
 */
#pragma once

// The typed searches of SceneObject and Component. Part of SceneObject.h, which
// includes this file.

#include "engine/core/SceneObject.h"

namespace tansy {

/// Whether the component is a T. The result is cached for each component type.
template <class T>
bool IsA(const Component& component) {
  enum : uint8_t { Unknown, No, Yes };
  // One table for each T, indexed by the component type's number, so the dynamic_cast runs once
  // per pair of types. This relies on all components with the same index having the same C++
  // class.
  static std::vector<uint8_t> answers;
  const uint32_t index = component.Type().index;
  // Grows with room to spare: index 70 on an empty table gives 134 entries, the new ones all
  // Unknown.
  if (index >= answers.size()) answers.resize(index + 64, Unknown);
  if (answers[index] == Unknown) answers[index] = dynamic_cast<const T*>(&component) ? Yes : No;
  return answers[index] == Yes;
}

template <class T>
T* CastTo(Component* component) {
  // A T outside the Component hierarchy, such as a second base class, can only be reached by
  // dynamic_cast.
  if constexpr (std::is_same_v<T, Component>)
    return component;
  else if constexpr (std::is_base_of_v<Component, T>)
    return IsA<T>(*component) ? static_cast<T*>(component) : nullptr;
  else
    return IsA<T>(*component) ? dynamic_cast<T*>(component) : nullptr;
}

template <class T>
Ref<T> SceneObject::Get() const {
  // The node is not in `components_`, so Node and Rect are answered separately.
  if constexpr (std::is_same_v<T, Node>)
    return Ref<T>(*node_);
  else if constexpr (std::is_same_v<T, Rect>)
    return GetRect();
  else {
    for (const auto& component : components_)
      if (!component->destroyed_)
        if (T* found = CastTo<T>(component.get())) return Ref<T>(found);
    return {};
  }
}

template <class T>
Ref<T> SceneObject::Add() {
  auto component = std::unique_ptr<T>(new T());
  T& added = *component;
  components_.push_back(std::move(component));
  // Must follow the push_back, because `Attach` takes the component's order from its position at
  // the end of the list.
  Attach(added, TypeOf<T>());
  return Ref<T>(added);
}

template <class T>
Ref<T> SceneObject::GetOrAdd() {
  const Ref<T> present = Get<T>();
  return present ? present : Add<T>();
}

template <class T>
std::vector<Ref<T>> SceneObject::GetAll() const {
  std::vector<Ref<T>> found;
  for (const auto& component : components_)
    if (!component->destroyed_)
      if (T* match = CastTo<T>(component.get())) found.push_back(Ref<T>(match));
  return found;
}

/// Calls `visit` for `object` and all objects below it, parents before children, until `visit` returns false.
/// Returns false if `visit` did.
template <class Visitor>
bool VisitBranch(const SceneObject& object, Search search, const Visitor& visit) {
  // Returning true skips only this branch; the search goes on with the siblings.
  if (search == Search::ActiveOnly && !object.ActiveInScene()) return true;
  if (!visit(object)) return false;
  for (const Node* child : object.GetNode().ChildList())
    if (!VisitBranch(child->Object(), search, visit)) return false;
  return true;
}

template <class T>
std::vector<Ref<T>> SceneObject::AllInChildren(Search search) const {
  std::vector<Ref<T>> found;
  VisitBranch(*this, search, [&found](const SceneObject& object) {
    // `GetAll` looks only through `components_` and would miss the node.
    if constexpr (std::is_base_of_v<Node, T>) {
      if (const Ref<T> node = object.Get<T>()) found.push_back(node);
    } else {
      for (const Ref<T>& component : object.GetAll<T>()) found.push_back(component);
    }
    return true;
  });
  return found;
}

template <class T>
Ref<T> SceneObject::GetInChildren(Search search) const {
  Ref<T> found;
  VisitBranch(*this, search, [&found](const SceneObject& object) {
    found = object.Get<T>();
    return !found;
  });
  return found;
}

template <class T>
Ref<T> SceneObject::GetInParents() const {
  for (const Node* node = node_.get(); node; node = node->ParentPointer())
    if (const Ref<T> found = node->Object().Get<T>()) return found;
  return {};
}

template <class T>
Ref<T> Component::Get() const {
  return Object().Get<T>();
}
template <class T>
Ref<T> Component::GetOrAdd() const {
  return Object().GetOrAdd<T>();
}

}  // namespace tansy
