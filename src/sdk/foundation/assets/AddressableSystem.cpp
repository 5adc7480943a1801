/*
 * Passes requests by key on to `Assets`. Both ways of instantiating a template reject an empty
 * name, and attach a `SelfReleaseInstance` to each object they create.
 */
#include "sdk/foundation/assets/AddressableSystem.h"

#include "engine/core/Engine.h"
#include "sdk/foundation/assets/SelfReleaseInstance.h"

namespace tansy::Osprey::Addressable {

AddressableSystem AddressableSystem::Instance;

void AddressableSystem::ContainsKeyAsync(std::string key, std::function<void(bool)> result) const {
  // The key and the callback are moved into the posted function, because this function's
  // parameters no longer exist when it runs.
  Engine::Post([key = std::move(key), result = std::move(result)] {
    if (result) result(Assets::Has(key));
  });
}

AssetHandle AddressableSystem::LoadSceneAsync(const std::string& assetName,
                                              std::function<void()> callback) const {
  return Assets::LoadScene(assetName, std::move(callback));
}

AssetHandle AddressableSystem::InstantiateAsync(const std::string& name, Ref<Node> parent,
                                                std::function<void(Ref<SceneObject>)> cb) const {
  // For an empty name, `cb` is never called; the null handle is the only sign of failure.
  if (name.empty()) return nullptr;
  return Assets::InstantiateLater(name, parent, [cb = std::move(cb)](Ref<SceneObject> instance) {
    // The component is set up before `cb` runs, so the callback receives a finished instance.
    instance->GetOrAdd<SelfReleaseInstance>()->SetReleaseInstance();
    if (cb) cb(instance);
  });
}

Ref<SceneObject> AddressableSystem::Instantiate(const std::string& name, Ref<Node> parent) const {
  if (name.empty()) return nullptr;
  const Ref<SceneObject> instance = Assets::Instantiate(name, parent);
  if (instance) instance->GetOrAdd<SelfReleaseInstance>()->SetReleaseInstance();
  return instance;
}

}  // namespace tansy::Osprey::Addressable
