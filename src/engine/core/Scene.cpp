/*
 * Holds the root nodes and the key of the current scene, finds active objects by name or path, and
 * replaces one scene with another. The state lives in `Stage`, and `Node` edits its list of roots
 * directly when an object gains or loses a parent. A load is only requested by `Load`; the
 * exchange itself runs later as a posted task.
 */
#include "engine/core/Scene.h"

#include <algorithm>

#include "base/Log.h"
#include "base/RunState.h"
#include "engine/assets/Assets.h"
#include "engine/core/Engine.h"
#include "engine/core/Lifecycle.h"

namespace tansy {

namespace {

struct SceneState {
  std::vector<Node*> roots;
  std::string current;
  bool loading = false;
  Multicast<const std::string&, const std::string&> changed;
};

RunState<SceneState> Stage;

}  // namespace

// This is the live list, so a loop over it must not add, move or destroy roots. `Roots` returns a
// copy for that.
std::vector<Node*>& Scene::RootNodes() { return Stage->roots; }

Ref<SceneObject> Scene::Create(std::string name, Ref<Node> parent) {
  const Ref<SceneObject> object = Lifecycle::Build(std::move(name), parent);
  Lifecycle::FinishBuilding(*object);
  return object;
}

std::vector<Ref<SceneObject>> Scene::Roots() {
  std::vector<Ref<SceneObject>> roots;
  for (const Node* node : Stage->roots) roots.push_back(node->Object());
  return roots;
}

namespace {

// Searches depth first and checks an object before its children. An inactive object ends the
// search of its branch.
Ref<SceneObject> FindActiveByName(const Node& node, std::string_view name) {
  const SceneObject& object = node.Object();
  if (!object.ActiveInScene()) return {};
  if (object.Name() == name) return const_cast<SceneObject*>(&object);
  for (const Node* child : node.ChildList())
    if (const Ref<SceneObject> found = FindActiveByName(*child, name)) return found;
  return {};
}

// Tries every active node that matches the first name, so "a/b" is found even if only the second
// "a" has a "b".
Ref<SceneObject> FindActiveByPath(const std::vector<Node*>& nodes, std::string_view path) {
  const size_t end = std::min(path.find('/'), path.size());
  for (const Node* node : nodes) {
    if (node->Object().Name() != path.substr(0, end) || !node->Object().ActiveInScene()) continue;
    if (end == path.size()) return node->Object();
    if (const Ref<SceneObject> found = FindActiveByPath(node->ChildList(), path.substr(end + 1)))
      return found;
  }
  return {};
}

}  // namespace

// "/a" finds only a root, "a" an object at any depth, and "a/b" starts at the roots even without
// the leading slash.
Ref<SceneObject> Scene::Find(std::string_view path) {
  const bool fromRoot = path.starts_with('/');
  if (fromRoot) path.remove_prefix(1);
  if (path.empty()) return {};
  if (fromRoot || path.find('/') != std::string_view::npos) return FindActiveByPath(Stage->roots, path);
  for (const Node* root : Stage->roots)
    if (const Ref<SceneObject> found = FindActiveByName(*root, path)) return found;
  return {};
}

void Scene::SortByCreation(std::vector<Component*>& components) {
  std::sort(components.begin(), components.end(), [](const Component* a, const Component* b) {
    return Lifecycle::OrderOf(*a) < Lifecycle::OrderOf(*b);
  });
}

std::string Scene::FieldAt(const void* address) {
  if (!Stage.Exists()) return "";
  std::string field;
  const auto look = [&](const SceneObject& object) {
    for (const auto& component : object.ComponentList()) {
      const ComponentType& type = component->Type();
      const char* const begin = static_cast<const char*>(type.record(*component));
      // The end is exclusive: a record of 40 bytes covers offsets 0 to 39.
      if (address < begin || address >= begin + type.size) continue;
      // This text stays if the type lists no members or the address is not the start of one.
      field = "a field";
      if (type.members)
        for (const Member& member : type.members())
          if (member.Of(begin) == address) field = member.name;
      field += " of " + type.fullName + " on " + object.Path();
      // Returning false stops the visit, and the loop over the roots below as well.
      return false;
    }
    return true;
  };
  for (const Node* root : Stage->roots)
    if (!VisitBranch(root->Object(), Search::All, look)) break;
  return field;
}

const std::string& Scene::Current() { return Stage->current; }
bool Scene::IsLoading() { return Stage->loading; }
Multicast<const std::string&, const std::string&>& Scene::Changed() { return Stage->changed; }

void Scene::Load(std::string key) {
  Stage->loading = true;
  Engine::Post([key = std::move(key)] {
    // Keep the current scene if the new one does not exist.
    if (!Assets::Has(key)) {
      Stage->loading = false;
      Log::Error("[Scene.Load] There is no scene " + key + ".");
      return;
    }
    // Set the new key before disposing, so callbacks that run during disposal already see it in
    // `Current`.
    const std::string previous = std::exchange(Stage->current, key);
    // Persistent roots survive the change of scene.
    Lifecycle::DisposeScene(false);
    Stage->loading = false;
    Assets::BuildScene(key);
    // Raised after the build, so that listeners can find the new scene's objects.
    Stage->changed.Raise(previous, key);
  });
}

}  // namespace tansy
