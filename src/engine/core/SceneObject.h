#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Node.h"

namespace tansy {

/// Whether a search also finds what is not active in the scene.
enum class Search { ActiveOnly, All };

/// One thing in the scene: a name, a place (its node) and components. Made by
/// Scene::Create, a template or Clone; owned by its parent, roots by the scene.
class SceneObject final : public Referable {
 public:
  ~SceneObject();

  const std::string& Name() const { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }
  const std::string& Tag() const { return tag_; }
  void SetTag(std::string tag) { tag_ = std::move(tag); }
  const std::string& Layer() const { return layer_; }
  void SetLayer(std::string layer) { layer_ = std::move(layer); }
  /// "Root/a/b", for messages.
  std::string Path() const;

  Node& GetNode() const { return *node_; }
  /// None on an object that is no part of the interface.
  Ref<Rect> GetRect() const { return node_->isRect_ ? Ref<Rect>(node_.get()) : Ref<Rect>(); }
  /// Makes this object a part of the interface: its node gets a rectangle.
  Rect& MakeRect();
  Ref<SceneObject> Parent() const;
  void SetParent(Ref<SceneObject> parent, Keep keep = Keep::World);

  /// The object's own flag, and whether it and all its parents have it set.
  bool ActiveSelf() const { return activeSelf_; }
  bool ActiveInScene() const { return activeInScene_; }
  /// Callbacks of the whole branch run inside the call.
  void SetActive(bool active);

  template <class T>
  Ref<T> Add();
  Ref<Component> Add(const ComponentType& type);
  /// The first component that is a T, or none.
  template <class T>
  Ref<T> Get() const;
  template <class T>
  Ref<T> GetOrAdd();
  template <class T>
  std::vector<Ref<T>> GetAll() const;
  /// In the order in which they were added, the node first.
  std::vector<Ref<Component>> All() const;

  /// This object and what is below it, parents before children.
  template <class T>
  std::vector<Ref<T>> AllInChildren(Search search = Search::ActiveOnly) const;
  template <class T>
  Ref<T> GetInChildren(Search search = Search::ActiveOnly) const;
  /// This object and upwards.
  template <class T>
  Ref<T> GetInParents() const;

  /// A deep copy named "...(Clone)": declared fields are copied, and references
  /// inside the branch point into the copy.
  Ref<SceneObject> Clone(Ref<Node> parent = nullptr) const;
  /// The same under a name of its own.
  Ref<SceneObject> Copy(std::string name, Ref<Node> parent) const;
  /// Adds copies of everything to an object that is still being built.
  void CopyInto(SceneObject& target) const;

  /// Marks the object: from now on no search, draw, hit, layout or callback
  /// finds it, but references still read it until the end of the frame. With a
  /// delay it stays an ordinary object for that many seconds of game time.
  void Destroy(float delay = 0);
  /// Does it all inside the call.
  void DestroyNow();
  /// Whether it, or an object above it, was marked or is gone.
  bool IsDestroyed() const;

  /// Keeps a root object when the next scene is loaded.
  void Persist() { persistent_ = true; }
  bool IsPersistent() const { return persistent_; }

  // For walks that neither add nor destroy.
  const std::vector<std::unique_ptr<Component>>& ComponentList() const { return components_; }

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
  bool activeSelf_ = true;
  bool activeInScene_ = false;
  /// The branch is being built: it joins the scene when all its fields are bound.
  bool building_ = false;
  bool destroyed_ = false;
  bool disposed_ = false;
  bool persistent_ = false;
};

}  // namespace tansy

#include "engine/assets/AssetFields.h"
#include "engine/core/ReferenceFields.h"
#include "engine/core/SceneObject.Search.h"
