#include "game/shell/assets/AssetSystem.h"

#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(SelfReleaseInstance)

namespace {

Ref<Node> PoolRoot() { return UISystem::Instance().poolRootTran; }

/// Returns whether the object is destroyed or marked for destruction. A marked object can still be read until
/// the end of the frame.
bool IsGone(const Ref<SceneObject>& object) { return !object || object->IsDestroyed(); }

}  // namespace

Ref<SceneObject> AssetSystem::Instantiate(const std::string& name, Ref<Node> parent, Vec3 localPosition,
                                          Vec3 localAngles, Vec3 localScale) const {
  const Ref<SceneObject> object = Instantiate(name, parent);
  if (!object) return {};
  Node& node = object->GetNode();
  node.SetLocalPosition(localPosition);
  node.SetLocalEuler(localAngles);
  node.SetLocalScale(localScale);
  return object;
}

void AssetSystem::DestorySceneObject(const std::string& /*name*/, Ref<SceneObject> object) const {
  if (!object) return;
  object->SetActive(false);
  object->Destroy();
}

Ref<SceneObject> AssetSystem::SpawnUI(const std::string& key, Ref<Node> parent) {
  std::vector<Ref<SceneObject>>& pool = sceneObjectPoolDict[key];
  // Remove destroyed objects from the end of the pool, so that its last entry can be reused.
  while (!pool.empty() && IsGone(pool.back())) pool.pop_back();
  Ref<SceneObject> object;
  if (pool.empty()) {
    object = Instantiate(key, parent);
    if (!object) return {};
  } else {
    object = pool.back();
    pool.pop_back();
    object->GetNode().SetParent(parent, Keep::Local);
  }
  object->SetActive(true);
  return object;
}

void AssetSystem::UnspawnUI(const std::string& key, Ref<SceneObject> object, int cap) {
  if (IsGone(object)) return;
  object->SetActive(false);
  if (cap <= 0 || key.empty()) return object->Destroy();
  std::vector<Ref<SceneObject>>& pool = sceneObjectPoolDict[key];
  if (pool.size() >= static_cast<size_t>(cap)) return object->Destroy();
  object->GetNode().SetParent(PoolRoot(), Keep::Local);
  pool.push_back(object);
}

void AssetSystem::PrewarmUI(const std::string& key, int count) {
  const int missing = count - static_cast<int>(sceneObjectPoolDict[key].size());
  for (int i = 0; i < missing; ++i) UnspawnUI(key, Instantiate(key, PoolRoot()), count);
}

}  // namespace tansy
