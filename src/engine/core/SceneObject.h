#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Node.h"

namespace tansy {

/// Whether a search also finds objects that are not active in the scene.
enum class Search { ActiveOnly, All };

/// An object of the scene: a name, a node with its place, and components. Created by
/// Scene::Create, from a template or by Clone. Owned by its parent; roots are owned by the scene.
class SceneObject final : public Referable {
 public:
  ~SceneObject();

  const std::string& Name() const { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }
  const std::string& Tag() const { return tag_; }
  void SetTag(std::string tag) { tag_ = std::move(tag); }
  const std::string& Layer() const { return layer_; }
  void SetLayer(std::string layer) { layer_ = std::move(layer); }
  /// Returns the path from the root, such as "Root/a/b", for log messages.
  std::string Path() const;

  Node& GetNode() const { return *node_; }
  /// Returns the object's node as a Rect. Null if the object is not part of the interface.
  Ref<Rect> GetRect() const { return node_->isRect_ ? Ref<Rect>(node_.get()) : Ref<Rect>(); }
  /// Makes this object a part of the interface: its node gets a rectangle.
  Rect& MakeRect();
  Ref<SceneObject> Parent() const;
  void SetParent(Ref<SceneObject> parent, Keep keep = Keep::World);

  /// Whether the object itself is switched on. It is still inactive in the scene while one of its parents is
  /// off.
  bool ActiveSelf() const { return activeSelf_; }
  /// Whether the object and all its parents are switched on.
  bool ActiveInScene() const { return activeInScene_; }
  /// Switches the object on or off. Before it returns, it calls OnActivate or OnDeactivate on all components
  /// that this affects, also on the objects below.
  void SetActive(bool active);

  template <class T>
  Ref<T> Add();
  Ref<Component> Add(const ComponentType& type);
  /// Returns the first component that is a T, or null.
  template <class T>
  Ref<T> Get() const;
  /// Returns the first component that is a T. Adds one if there is none.
  template <class T>
  Ref<T> GetOrAdd();
  /// Returns all components that are a T.
  template <class T>
  std::vector<Ref<T>> GetAll() const;
  /// Returns all components in the order in which they were added, the node first.
  std::vector<Ref<Component>> All() const;

  /// Returns all components that are a T on this object and the objects below it, parents before children.
  template <class T>
  std::vector<Ref<T>> AllInChildren(Search search = Search::ActiveOnly) const;
  /// Returns the first component that is a T on this object or an object below it, or null.
  template <class T>
  Ref<T> GetInChildren(Search search = Search::ActiveOnly) const;
  /// Returns the component that is a T on this object or else on the nearest parent that has one. Null if
  /// there is none. Also searches inactive objects.
  template <class T>
  Ref<T> GetInParents() const;

  /// Returns a copy of the object and all objects below it, named "...(Clone)". Of a component's fields, only
  /// those in its MEMBERS list are copied. References between the copied objects refer to the copies, not to
  /// the originals.
  Ref<SceneObject> Clone(Ref<Node> parent = nullptr) const;
  /// Like `Clone`, but gives the copy this name.
  Ref<SceneObject> Copy(std::string name, Ref<Node> parent) const;
  /// Copies the settings, components and children of this object into one that is still being built.
  void CopyInto(SceneObject& target) const;

  /// Marks the object for destruction. From then on no search, drawing, hit test, layout
  /// or frame callback finds it, but references to it stay valid until the end of the
  /// frame. With a delay, the object is marked after this many seconds of game time.
  void Destroy(float delay = 0);
  /// Disposes the object before the function returns. References to it then read as null.
  void DestroyNow();
  /// Whether this object or one of its parents is marked for destruction or disposed.
  bool IsDestroyed() const;

  /// Keeps this root object when the next scene is loaded.
  void Persist() { persistent_ = true; }
  bool IsPersistent() const { return persistent_; }

  // Returns the components without copying the list. For loops that neither add nor destroy components.
  const std::vector<std::unique_ptr<Component>>& ComponentList() const { return components_; }
  /// Flags in which DrawList keeps what kinds of components the object has. 0 if they have to be determined
  /// anew, because a component was added or removed.
  uint16_t DrawKinds() const { return drawKinds_; }
  void KeepDrawKinds(uint16_t kinds) const { drawKinds_ = kinds; }

 private:
  friend class Scene;
  friend class Lifecycle;
  friend class Component;
  friend class Node;
  explicit SceneObject(std::string name);
  void Attach(Component& component, const ComponentType& type);

  std::string name_;
  std::string tag_;
  std::string layer_;
  std::unique_ptr<Rect> node_;
  std::vector<std::unique_ptr<Component>> components_;
  uint64_t order_;
  mutable uint16_t drawKinds_ = 0;
  bool activeSelf_ = true;
  bool activeInScene_ = false;
  /// Whether the object is still being built. Until all its fields are set, neither it nor the objects below
  /// it can become active.
  bool building_ = false;
  bool destroyed_ = false;
  bool disposed_ = false;
  bool persistent_ = false;
};

}  // namespace tansy

#include "engine/assets/AssetFields.h"
#include "engine/core/ReferenceFields.h"
#include "engine/core/SceneObject.Search.h"
