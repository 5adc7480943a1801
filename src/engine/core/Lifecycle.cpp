#include "engine/core/Lifecycle.h"

#include <algorithm>

#include "base/Errors.h"
#include "base/Guard.h"
#include "base/RunState.h"
#include "engine/core/Scene.h"
#include "engine/input/PointerEvents.h"

namespace tansy {

namespace {

constexpr uint8_t InFixedPass = 1, InFramePass = 2, InLatePass = 4, InSearches = 8, ToBegin = 16;

/// The components that get OnFixedStep, OnFrame or OnLateFrame, in order of creation. There is one `Pass` for
/// each of these three callbacks.
class Pass {
 public:
  Pass(Callback callback, uint8_t bit, void (Component::*call)(), std::string_view name)
      : callback_(callback), bit_(bit), call_(call), name_(name) {}

  struct Entry {
    uint64_t order;
    Component* component;
  };

  Callback GetCallback() const { return callback_; }
  uint8_t Bit() const { return bit_; }
  std::string_view Name() const { return name_; }

  void Enter(uint64_t order, Component& component) {
    if (!entries_.empty() && order < entries_.back().order)
      sorted_ = std::min(sorted_, entries_.size());
    else if (sorted_ == entries_.size())
      ++sorted_;
    entries_.push_back({order, &component});
  }
  void Leave() { hasLeavers_ = true; }

  /// Removes the components that no longer get the callback, sorts in the new ones, and returns all entries
  /// in order of creation.
  template <class IsGone>
  std::vector<Entry>& Prepare(const IsGone& isGone) {
    const auto earlier = [](const Entry& a, const Entry& b) { return a.order < b.order; };
    if (sorted_ < entries_.size()) {
      const auto middle = entries_.begin() + static_cast<std::ptrdiff_t>(sorted_);
      std::sort(middle, entries_.end(), earlier);
      std::inplace_merge(entries_.begin(), middle, entries_.end(), earlier);
    }
    if (hasLeavers_) std::erase_if(entries_, [&](const Entry& entry) { return isGone(*entry.component); });
    hasLeavers_ = false;
    sorted_ = entries_.size();
    return entries_;
  }
  void (Component::*Call() const)() { return call_; }

 private:
  Callback callback_;
  uint8_t bit_;
  void (Component::*call_)();
  std::string_view name_;
  std::vector<Entry> entries_;
  size_t sorted_ = 0;
  bool hasLeavers_ = false;
};

struct LifecycleState {
  uint64_t nextOrder = 1;
  Pass passes[3] = {{Callback::FixedStep, InFixedPass, &Component::OnFixedStep, "OnFixedStep"},
                    {Callback::Frame, InFramePass, &Component::OnFrame, "OnFrame"},
                    {Callback::LateFrame, InLatePass, &Component::OnLateFrame, "OnLateFrame"}};
  std::vector<Component*> toBegin;
  std::vector<Ref<SceneObject>> prototypes;
  std::vector<Ref<SceneObject>> markedObjects;
  std::vector<Ref<Component>> markedComponents;
  /// Disposed objects. DestroyMarked frees them; until then one of their callbacks may still be running.
  std::vector<std::unique_ptr<SceneObject>> deadObjects;
  std::vector<std::unique_ptr<Component>> deadComponents;
};

RunState<LifecycleState> Living;

}  // namespace

uint64_t Lifecycle::NextOrder() { return Living->nextOrder++ << 16; }

Ref<SceneObject> Lifecycle::Build(std::string name, Ref<Node> parent) {
  Node* const above = Node::ResolveParent(parent);
  auto* const object = new SceneObject(std::move(name));
  object->building_ = true;
  Node& node = object->GetNode();
  node.parent_ = above;
  node.Siblings().push_back(&node);
  node.SiblingsChanged();
  if (above && above->isRect_) object->MakeRect();
  return object;
}

Ref<SceneObject> Lifecycle::BuildPrototype(std::string name) {
  auto* const object = new SceneObject(std::move(name));
  object->building_ = true;
  Living->prototypes.push_back(object);
  return object;
}

void Lifecycle::FinishBuilding(SceneObject& object) {
  object.building_ = false;
  UpdateActive(object);
}

// --- Activity ---------------------------------------------------------------

bool Lifecycle::ShouldBeActive(const SceneObject& object, const Node* parent) {
  return object.activeSelf_ && !object.building_ && (!parent || parent->Object().activeInScene_);
}

void Lifecycle::UpdateActive(SceneObject& object) {
  const Node* const parent = object.GetNode().ParentPointer();
  if (object.activeInScene_ == ShouldBeActive(object, parent)) return;
  if (object.activeInScene_ || !object.destroyed_) SetActiveInScene(object, !object.activeInScene_);
}

void Lifecycle::SetActiveInScene(SceneObject& object, bool active) {
  // Set `activeInScene_` on `object` and all affected objects below it before the first callback runs. Also
  // collect their components first, since callbacks may add, move and destroy objects.
  std::vector<Component*> components;
  const auto collect = [&](auto& self, SceneObject& one) -> void {
    one.activeInScene_ = active;
    if (!active && one.node_->firstRoutine_) components.push_back(one.node_.get());
    for (const auto& component : one.components_) components.push_back(component.get());
    for (Node* child : one.GetNode().children_)
      if (child->Object().activeInScene_ != active &&
          (!active || ShouldBeActive(child->Object(), &one.GetNode())))
        self(self, child->Object());
  };
  collect(collect, object);

  if (active) {
    CreateAndActivate(components);
    return;
  }
  for (Component* component : components) {
    // An earlier callback may have activated the object again.
    if (component->object_->activeInScene_) continue;
    if (component->activated_) Deactivate(*component);
    if (component->firstRoutine_ && !component->object_->activeInScene_) Routines::StopAllOf(*component);
  }
}

void Lifecycle::Attach(Component& component) {
  component.disposed_ = component.object_->disposed_;
  if (component.Object().activeInScene_) CreateAndActivate({&component});
}

void Lifecycle::CreateAndActivate(const std::vector<Component*>& components) {
  const auto isWanted = [](const Component& component) {
    return component.object_->activeInScene_ && !component.destroyed_ && !component.disposed_;
  };
  for (Component* component : components) {
    if (component->created_ || !isWanted(*component)) continue;
    component->created_ = true;
    CallGuarded(*component, "OnCreate", [component] { component->OnCreate(); });
  }
  for (Component* component : components)
    if (component->enabled_ && !component->activated_ && isWanted(*component)) Activate(*component);
}

void Lifecycle::Activate(Component& component) {
  component.activated_ = true;
  component.GetNode().LayoutChanged();
  if (!component.Object().IsDestroyed()) AddToLists(component);
  CallGuarded(component, "OnActivate", [&component] { component.OnActivate(); });
}

void Lifecycle::Deactivate(Component& component) {
  component.activated_ = false;
  component.GetNode().LayoutChanged();
  RemoveFromLists(component);
  PointerEvents::CancelDrags(component);
  CallGuarded(component, "OnDeactivate", [&component] { component.OnDeactivate(); });
}

void Lifecycle::UpdateEnabled(Component& component) {
  if (!component.created_ || component.destroyed_ || component.disposed_) return;
  const bool shouldBeActive = component.enabled_ && component.object_->activeInScene_;
  if (shouldBeActive == component.activated_) return;
  if (shouldBeActive)
    Activate(component);
  else
    Deactivate(component);
}

void Lifecycle::AddToLists(Component& component) {
  ComponentType& type = const_cast<ComponentType&>(component.Type());
  if (!(component.listed_ & InSearches)) {
    component.listed_ |= InSearches;
    component.activeIndex_ = static_cast<uint32_t>(type.active.size());
    type.active.push_back(&component);
  }
  if (type.Has(Callback::Begin) && !component.begun_) {
    if (component.listed_ & ToBegin) return;
    component.listed_ |= ToBegin;
    Living->toBegin.push_back(&component);
    return;
  }
  component.begun_ = true;
  component.stepped_ = true;
  for (Pass& pass : Living->passes) {
    if (!type.Has(pass.GetCallback()) || component.listed_ & pass.Bit()) continue;
    component.listed_ |= pass.Bit();
    pass.Enter(component.order_, component);
  }
}

void Lifecycle::RemoveFromLists(Component& component) {
  if (component.listed_ & InSearches) {
    std::vector<Component*>& active = const_cast<ComponentType&>(component.Type()).active;
    component.listed_ &= static_cast<uint8_t>(~InSearches);
    active[component.activeIndex_] = active.back();
    active[component.activeIndex_]->activeIndex_ = component.activeIndex_;
    active.pop_back();
  }
  if (!component.stepped_) return;
  component.stepped_ = false;
  for (Pass& pass : Living->passes)
    if (component.listed_ & pass.Bit()) pass.Leave();
}

void Lifecycle::ListBranch(SceneObject& object, bool listed) {
  VisitBranch(object, Search::All, [listed](const SceneObject& one) {
    for (const auto& component : one.components_)
      if (component->activated_ && !component->destroyed_)
        listed ? AddToLists(*component) : RemoveFromLists(*component);
    return true;
  });
}

// --- Passes -----------------------------------------------------------------

void Lifecycle::RunBegins(bool lateOnly) {
  std::vector<Component*>& waiting = Living->toBegin;
  // OnBegin may create more components. They are appended to the list and begin in this loop, too.
  for (size_t i = 0; i < waiting.size(); ++i) {
    Component* const component = waiting[i];
    if (!component || (lateOnly && !component->Type().Has(Callback::LateFrame))) continue;
    waiting[i] = nullptr;
    component->listed_ &= static_cast<uint8_t>(~ToBegin);
    if (!(component->listed_ & InSearches)) continue;
    component->begun_ = true;
    CallGuarded(*component, "OnBegin", [component] { component->OnBegin(); });
    if (component->listed_ & InSearches) AddToLists(*component);
  }
  std::erase(waiting, nullptr);
}

bool Lifecycle::HasLeft(Component& component, uint8_t pass) {
  if (!component.stepped_) component.listed_ &= static_cast<uint8_t>(~pass);
  return !component.stepped_;
}

void Lifecycle::RunPass(size_t index) {
  Pass& pass = Living->passes[index];
  std::vector<Pass::Entry>& entries =
      pass.Prepare([&pass](Component& one) { return HasLeft(one, pass.Bit()); });
  const size_t count = entries.size();
  void (Component::*const call)() = pass.Call();
  size_t i = 0;
  while (i < count) {
    // One `try` around the loop is cheaper than one for each component. After an error, the loop starts again
    // at the next component.
    try {
      for (; i < count; ++i) {
        // Load the components ahead of their turn. They are scattered in memory, so that waiting for them
        // would take most of the time.
        __builtin_prefetch(entries[std::min(i + 12, count - 1)].component);
        if (entries[i].component->stepped_) (entries[i].component->*call)();
      }
    } catch (...) {
      ReportException(*entries[i].component, pass.Name());
      ++i;
    }
  }
}

void Lifecycle::RunFixedSteps() {
  RunBegins(false);
  RunPass(0);
}

void Lifecycle::RunFrame() {
  RunBegins(false);
  RunPass(1);
}

void Lifecycle::RunLateFrame() {
  RunBegins(true);
  RunPass(2);
}

std::vector<Ref<Component>> Lifecycle::ActiveWith(Callback callback) {
  std::vector<Component*> components;
  for (const ComponentType* type : ComponentType::All())
    if (type->Has(callback)) components.insert(components.end(), type->active.begin(), type->active.end());
  Scene::SortByCreation(components);
  return {components.begin(), components.end()};
}

void Lifecycle::ReportException(const Component& component, std::string_view callback) {
  ReportError("[" + component.Type().fullName + "." + std::string(callback) + "] " +
              component.Object().Path());
}

// --- Destruction --------------------------------------------------------------

namespace {

/// Returns the object `branch` and all objects below it, parents before children.
std::vector<SceneObject*> ObjectsOf(const SceneObject& branch) {
  std::vector<SceneObject*> objects;
  VisitBranch(branch, Search::All, [&objects](const SceneObject& one) {
    objects.push_back(const_cast<SceneObject*>(&one));
    return true;
  });
  return objects;
}

}  // namespace

void Lifecycle::Detach(SceneObject& object) {
  ListBranch(object, false);
  object.destroyed_ = true;
  Node& node = object.GetNode();
  std::erase(node.Siblings(), &node);
  node.SiblingsChanged();
}

void Lifecycle::MarkDestroyed(SceneObject& object) {
  if (object.destroyed_ || object.disposed_) return;
  Detach(object);
  Living->markedObjects.push_back(object);
  // Collect the components before stopping their routines. Stopping a routine destroys its local variables,
  // and their destructors may add, move or destroy objects.
  std::vector<Component*> hosts;
  VisitBranch(object, Search::All, [&hosts](const SceneObject& one) {
    if (one.node_->firstRoutine_) hosts.push_back(one.node_.get());
    for (const auto& component : one.components_)
      if (component->firstRoutine_) hosts.push_back(component.get());
    return true;
  });
  for (Component* host : hosts) Routines::StopAllOf(*host);
  PointerEvents::CancelDrags(object);
}

void Lifecycle::MarkDestroyed(Component& component) {
  if (&component == component.object_->node_.get())
    throw UsageError("An object keeps its node as long as it lives.");
  if (component.destroyed_ || component.disposed_) return;
  component.destroyed_ = true;
  RemoveFromLists(component);
  if (component.firstRoutine_) Routines::StopAllOf(component);
  Living->markedComponents.push_back(component);
  PointerEvents::CancelDrags(component);
}

void Lifecycle::DisposeComponent(Component& component) {
  if (component.activated_) Deactivate(component);
  // OnDeactivate may have disposed the component.
  if (component.disposed_) return;
  component.disposed_ = true;
  if (component.firstRoutine_) Routines::StopAllOf(component);
  if (component.created_) CallGuarded(component, "OnDispose", [&component] { component.OnDispose(); });
}

void Lifecycle::EndBranch(SceneObject& object) {
  if (!object.destroyed_) Detach(object);
  if (object.activeInScene_) SetActiveInScene(object, false);

  const auto isHeld = [&object](const SceneObject& one) {
    const SceneObject* up = &one;
    while (up != &object && !up->destroyed_ && up->node_->parent_) up = &up->node_->parent_->Object();
    return up == &object;
  };
  // Callbacks may add objects below `object` and remove them. So collect the objects again until all are
  // disposed.
  for (bool called = true; called;) {
    called = false;
    for (SceneObject* one : ObjectsOf(object)) {
      if (one->disposed_ || !isHeld(*one)) continue;
      called = one->disposed_ = true;
      DisposeComponent(*one->node_);
      for (size_t i = 0; i < one->components_.size(); ++i) DisposeComponent(*one->components_[i]);
    }
  }
}

void Lifecycle::FreeLater(SceneObject& object) {
  if (!object.IsAlive()) return;
  for (SceneObject* one : ObjectsOf(object)) {
    one->InvalidateReferences();
    one->node_->InvalidateReferences();
    for (const auto& component : one->components_) component->InvalidateReferences();
    Living->deadObjects.emplace_back(one);
  }
}

void Lifecycle::Dispose(SceneObject& object) {
  // If `disposed_` is true, a function further up the call stack is already disposing the object. It also
  // calls `FreeLater`.
  if (object.disposed_) return;
  EndBranch(object);
  FreeLater(object);
}

void Lifecycle::Remove(Component& component) {
  DisposeComponent(component);
  component.InvalidateReferences();
  auto& siblings = component.object_->components_;
  const auto place = std::find_if(siblings.begin(), siblings.end(),
                                  [&component](const auto& one) { return one.get() == &component; });
  Living->deadComponents.push_back(std::move(*place));
  siblings.erase(place);
  component.object_->drawKinds_ = 0;
}

void Lifecycle::DestroyMarked() {
  LifecycleState& state = *Living;
  // Callbacks may mark more objects for destruction. Dispose those in
  // this call, too: they may still refer to a parent that is freed below.
  while (!state.markedObjects.empty() || !state.markedComponents.empty()) {
    for (size_t i = 0; i < state.markedObjects.size(); ++i)
      if (const Ref<SceneObject> object = state.markedObjects[i]) Dispose(*object);
    state.markedObjects.clear();
    for (size_t i = 0; i < state.markedComponents.size(); ++i)
      if (const Ref<Component> component = state.markedComponents[i]) Remove(*component);
    state.markedComponents.clear();
  }
  if (state.deadObjects.empty() && state.deadComponents.empty()) return;

  // Remove the components from the lists for the callbacks of each frame before they are freed below.
  for (Pass& pass : state.passes) pass.Prepare([&pass](Component& one) { return HasLeft(one, pass.Bit()); });
  std::erase_if(state.toBegin, [](const Component* c) { return !c || !c->IsAlive(); });
  std::vector<std::unique_ptr<SceneObject>> objects = std::exchange(state.deadObjects, {});
  std::vector<std::unique_ptr<Component>> components = std::exchange(state.deadComponents, {});
}

void Lifecycle::DisposeScene(bool persistentToo) {
  // When the engine quits, repeat the disposal, because callbacks may create new objects during it. The
  // number of rounds is limited, in case a callback does so each time.
  for (int round = persistentToo ? 8 : 1; round > 0; --round) {
    if (persistentToo) DestroyMarked();
    const std::vector<Ref<SceneObject>> roots = Scene::Roots();
    // OnDispose may still use objects below other roots. So call it for the objects of all roots first. Only
    // then call `FreeLater`, which makes the references to them null.
    for (const Ref<SceneObject>& root : roots)
      if (root && !root->Parent() && (persistentToo || !root->IsPersistent())) EndBranch(*root);
    for (const Ref<SceneObject>& root : roots) {
      if (!root || !root->disposed_) continue;
      // Callbacks of objects below other roots may have added new objects below this root. Dispose them, too.
      EndBranch(*root);
      FreeLater(*root);
    }
  }
  if (persistentToo)
    for (const Ref<SceneObject>& prototype : std::exchange(Living->prototypes, {})) Dispose(*prototype);
  DestroyMarked();
}

}  // namespace tansy
