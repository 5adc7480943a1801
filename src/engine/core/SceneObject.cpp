/*
 * Implements scene objects: their node, place in the hierarchy, components, destruction and
 * copies. Changes of state that affect other objects or call components are handed to Lifecycle,
 * after the fields it needs have been set here. A copy is made in two passes: `CopyInto` first
 * duplicates the whole branch and notes which copy belongs to which original, then corrects the
 * references between them.
 */
#include "engine/core/SceneObject.h"

#include <unordered_map>

#include "engine/core/Lifecycle.h"
#include "engine/core/Scene.h"
#include "engine/routines/Calls.h"

namespace tansy {

// The node is allocated as a Rect from the start, so `MakeRect` only has to switch a flag, and
// pointers to the node stay valid. The node shares the object's order number.
SceneObject::SceneObject(std::string name)
    : name_(std::move(name)), node_(new Rect()), order_(Lifecycle::NextOrder()) {
  node_->object_ = this;
  node_->type_ = &TypeOf<Node>();
  node_->order_ = order_;
}

SceneObject::~SceneObject() = default;

std::string SceneObject::Path() const {
  const Ref<SceneObject> parent = Parent();
  return parent ? parent->Path() + "/" + name_ : name_;
}

Rect& SceneObject::MakeRect() {
  if (!node_->isRect_) {
    // Read before the flag changes and set again afterwards, so that the node keeps its position
    // as a rectangle. A second call changes nothing.
    const Vec3 position = node_->LocalPosition();
    node_->isRect_ = true;
    node_->SetLocalPosition(position);
  }
  return *node_;
}

Ref<SceneObject> SceneObject::Parent() const {
  const Node* const parent = node_->ParentPointer();
  return parent ? Ref<SceneObject>(parent->Object()) : Ref<SceneObject>();
}

void SceneObject::SetParent(Ref<SceneObject> parent, Keep keep) {
  node_->SetParent(parent.Id() ? Ref<Node>(parent->GetNode()) : Ref<Node>(), keep);
}

void SceneObject::SetActive(bool active) {
  if (activeSelf_ == active) return;
  // Only the object's own flag is set here. It has to be in place before `UpdateActive`, which is
  // given nothing but the object.
  activeSelf_ = active;
  node_->SiblingsChanged();
  Lifecycle::UpdateActive(*this);
}

Ref<Component> SceneObject::Add(const ComponentType& type) {
  // Checked before the list changes, so a failed call leaves the object as it was.
  if (!type.make) throw ArgumentError(type.fullName + " can't be added to an object.");
  components_.emplace_back(type.make());
  Component& component = *components_.back();
  Attach(component, type);
  return component;
}

// Expects the component to be the last entry of `components_` already. Its order is one above that
// of the entry before it, or above the object's own for the first: an object with order 1000 gets
// components 1001, 1002 and so on.
void SceneObject::Attach(Component& component, const ComponentType& type) {
  component.object_ = this;
  component.type_ = &type;
  component.order_ = 1 + (components_.size() > 1 ? components_[components_.size() - 2]->order_ : order_);
  // Makes DrawList determine the kinds of components anew.
  drawKinds_ = 0;
  Lifecycle::Attach(component);
}

std::vector<Ref<Component>> SceneObject::All() const {
  std::vector<Ref<Component>> all{Ref<Component>(*node_)};
  for (const auto& component : components_)
    if (!component->destroyed_) all.push_back(*component);
  return all;
}

void SceneObject::Destroy(float delay) {
  if (delay <= 0) {
    Lifecycle::MarkDestroyed(*this);
    return;
  }
  // The repeated call has no delay, so it takes the branch above.
  Calls::Later(*node_, delay, [object = Ref<SceneObject>(this)] { object->Destroy(); });
}

void SceneObject::DestroyNow() { Lifecycle::Dispose(*this); }

// Walks up the parents, so it doesn't depend on the objects below a destroyed one being marked
// themselves.
bool SceneObject::IsDestroyed() const {
  for (const Node* node = node_.get(); node; node = node->ParentPointer())
    if (node->Object().destroyed_) return true;
  return false;
}

// --- Copies ------------------------------------------------------------------

namespace {

/// Corrects the references in the copy of an object and its children. A reference to one of the originals is
/// changed to refer to its copy.
class CopyLinks : public ReferenceVisitor {
 public:
  void Note(const Referable& original, Referable& copy) { copies_[original.ReferenceId()] = &copy; }
  Referable* Replace(const Referable& target) override {
    // Null means that the target is not part of the copied branch.
    const auto found = copies_.find(target.ReferenceId());
    return found == copies_.end() ? nullptr : found->second;
  }

 private:
  std::unordered_map<uint64_t, Referable*> copies_;
};

}  // namespace

Ref<SceneObject> SceneObject::Clone(Ref<Node> parent) const { return Copy(name_ + "(Clone)", parent); }

Ref<SceneObject> SceneObject::Copy(std::string name, Ref<Node> parent) const {
  // Until `FinishBuilding`, the copy can't become active, so no component is activated with half
  // of its fields copied.
  const Ref<SceneObject> made = Lifecycle::Build(std::move(name), parent);
  CopyInto(*made);
  Lifecycle::FinishBuilding(*made);
  return made;
}

void SceneObject::CopyInto(SceneObject& target) const {
  CopyLinks links;
  std::vector<std::pair<Component*, const MemberList*>> copied;
  const auto copy = [&](auto& self, const SceneObject& from, SceneObject& to) -> void {
    links.Note(from, to);
    links.Note(*from.node_, *to.node_);
    to.tag_ = from.tag_;
    to.layer_ = from.layer_;
    to.activeSelf_ = from.activeSelf_;
    to.node_->CopyPlace(*from.node_);
    for (const auto& component : from.components_) {
      // `Add` would throw for a type without `make`.
      if (component->destroyed_ || !component->type_->make) continue;
      const Ref<Component> made = to.Add(*component->type_);
      made->enabled_ = component->enabled_;
      // Noted even if the type has no members, since other components may refer to this one.
      links.Note(*component, *made);
      if (!component->type_->members) continue;
      const MemberList& members = component->type_->members();
      CopyMembers(made->type_->record(*made), component->type_->record(*component), members);
      copied.emplace_back(made.Get(), &members);
    }
    for (const Node* child : from.node_->ChildList()) {
      // If the copy was created as a child of its original, skip it here, so that it does not copy itself.
      if (&child->Object() == &target) continue;
      const Ref<SceneObject> made = Lifecycle::Build(child->Object().name_, *to.node_);
      self(self, child->Object(), *made);
      Lifecycle::FinishBuilding(*made);
    }
  };
  copy(copy, *this, target);
  // Runs only when the whole branch exists, because a field may refer to an object that is copied
  // later than its owner.
  for (const auto& [component, members] : copied)
    VisitMemberReferences(component->type_->record(*component), *members, links);
}

}  // namespace tansy
