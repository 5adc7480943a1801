/*
 * Finds assets through two maps: one leads from short names to keys, the other from keys to loaded
 * handles with a count of their users. A request by short name is first translated into a key, and
 * falls back to the built-in resources if there is none. With `isUseKey`, templates go through the
 * counted cache, where each clone adds one use and `Release` takes one away. Without it,
 * `AddressableSystem` creates the instance and nothing is counted here. `InitSystem` has to finish
 * before short names of other assets can be found.
 */
#include "sdk/foundation/assets/AssetLoaderService.h"

#include "base/Utf.h"
#include "engine/core/Engine.h"
#include "sdk/foundation/assets/SelfReleaseInstance.h"

namespace tansy::Osprey::Addressable {

AssetLoaderService AssetLoaderService::Instance;

namespace {

/// Returns the short name of an asset from its key, such as "UIPanel_Store" for
/// "Assets/templates/UIPanel_Store.prefab".
std::string ShortNameOf(const std::string& key) {
  // Without a slash, `rfind` returns `npos`, and adding 1 wraps it to 0, so the whole key is kept.
  // Only the last ending is cut off: "a/b.c.prefab" becomes "b.c".
  const std::string name = key.substr(key.rfind('/') + 1);
  return name.substr(0, name.rfind('.'));
}

}  // namespace

// --- Short names ------------------------------------------------------------------

Routine AssetLoaderService::InitSystem(bool isCollect) {
  isCollectSpriteAtlas = isCollect;
  const AssetHandle handle = Assets::Init();
  // The keys are read only after this wait, when the initialisation has ended.
  co_await handle;
  Assets::Release(handle);
  CollectedAddressableGroupSimpleName(isCollectSpriteAtlas);
}

void AssetLoaderService::CollectedAddressableGroupSimpleName(bool collectSprites) {
  addressableSimpleNameCache->clear();
  for (const std::string& key : Assets::Keys()) {
    if (!key.starts_with("Assets/") && !key.starts_with("Packages/")) continue;
    if (collectSprites && key.ends_with(".spriteatlas")) {
      // The atlas is loaded asynchronously, so the short names of its sprites can still be missing
      // when this function returns.
      CollectSprites(key);
      continue;
    }
    SetShortName(ShortNameOf(key), key);
  }
}

void AssetLoaderService::CollectSprites(const std::string& atlasKey) {
  LoadAssetAsync<SpriteAtlas>(atlasKey)->Then([atlasKey](const Asset<SpriteAtlas>& atlas) {
    for (const std::shared_ptr<const Sprite>& sprite : atlas->Copies()) {
      // A copy named "Coin(Clone)" from "Assets/Icons.spriteatlas" gets the short name "Coin" and
      // the key "Assets/Icons.spriteatlas[Coin]".
      const std::string shortName = ReplaceAll(sprite->name, "(Clone)", "");
      SetShortName(shortName, atlasKey + "[" + shortName + "]");
    }
    // `LoadAssetAsync` doesn't count users, so this load must be ended here. The names stay, as
    // they are stored as strings.
    ReleaseAsset(atlas);
  });
}

void AssetLoaderService::SetShortName(const std::string& shortName, const std::string& key) {
  std::string& known = (*addressableSimpleNameCache)[shortName];
  // A template keeps its short name against other kinds of assets: after "Assets/a/Store.prefab",
  // "Assets/b/Store.png" changes nothing. Otherwise the later key wins, also between two
  // templates. A new entry starts empty and so accepts any key.
  if (!known.ends_with(TemplateEnding) || key.ends_with(TemplateEnding)) known = key;
}

// The pointer leads into the map, so it must not be used after the short names are collected
// again.
const std::string* AssetLoaderService::FullKey(const std::string& shortName) {
  const auto found = addressableSimpleNameCache->find(shortName);
  return found == addressableSimpleNameCache->end() ? nullptr : &found->second;
}

// --- Instances --------------------------------------------------------------------

Ref<SceneObject> AssetLoaderService::InstantiatePrefab(const std::string& name, Ref<Node> parent,
                                                       bool isUseKey) {
  if (const std::string* key = FullKey(name)) return Instantiate(*key, parent, isUseKey);
  const Ref<SceneObject> model = GetResourcePrefab(name);
  return model ? model->Clone(parent) : nullptr;
}

AssetPromise<SceneObject> AssetLoaderService::InstantiatePrefabAsync(const std::string& name,
                                                                     Ref<Node> parent, bool isUseKey) {
  if (const std::string* key = FullKey(name)) return InstantiateAsync(*key, parent, isUseKey);
  // A built-in resource is loaded immediately, so this promise is already settled when the caller
  // gets it.
  const auto promise = std::make_shared<Promises::Promise<Ref<SceneObject>>>();
  if (const Ref<SceneObject> model = GetResourcePrefab(name))
    promise->Resolve(model->Clone(parent));
  else
    promise->Reject(Error("InstantiatePrefab prefab not existed!"));
  return promise;
}

Ref<SceneObject> AssetLoaderService::GetResourcePrefab(const std::string& assetName) {
  const Ref<SceneObject> model = Assets::Load<SceneObject>(ResourceFolder + assetName);
  if (model) model->SetName(assetName);
  return model;
}

Ref<SceneObject> AssetLoaderService::Instantiate(const std::string& name, Ref<Node> parent, bool isUseKey) {
  if (!isUseKey) return AddressableSystem::Instance.Instantiate(name, parent);
  if (name.empty()) return nullptr;
  // Loading a template adds no use; `CloneOf` does that once the clone exists.
  const Ref<SceneObject> model = LoadAssetFromKey<SceneObject>(name);
  return model ? CloneOf(model, name, parent) : nullptr;
}

AssetPromise<SceneObject> AssetLoaderService::InstantiateAsync(const std::string& name, Ref<Node> parent,
                                                               bool isUseKey) {
  const auto promise = std::make_shared<Promises::Promise<Ref<SceneObject>>>();
  if (name.empty()) {
    promise->Reject(Error("InstantiateAsync prefabName Empty!"));
    return promise;
  }
  // A null instance rejects the promise. With `isUseKey`, this also happens if the parent was
  // destroyed during loading.
  const auto answer = [promise, name](Ref<SceneObject> instance) {
    if (instance)
      promise->Resolve(instance);
    else
      promise->Reject(Error("InstantiateAsync prefab Find not!prefabName:" + name));
  };
  if (isUseKey) {
    LoadAssetAsyncFromKey<SceneObject>(name)->Then(
        [answer, name, parent](Ref<SceneObject> model) { answer(CloneOf(model, name, parent)); },
        [promise](const Error& error) { promise->Reject(error); });
    return promise;
  }
  Engine::Post([answer, name, parent] {
    const Ref<SceneObject> instance = AddressableSystem::Instance.Instantiate(name, parent);
    // Replaces the full key, which the instance got as its name, with the short one, such as
    // "UIPanel_Store".
    if (instance) instance->SetName(ShortNameOf(name));
    answer(instance);
  });
  return promise;
}

Ref<SceneObject> AssetLoaderService::CloneOf(Ref<SceneObject> model, const std::string& key,
                                             Ref<Node> parent) {
  // If the parent was destroyed while the template was loading, no instance is created.
  if (parent.Id() != 0 && !parent) return nullptr;
  const Ref<SceneObject> clone = model->Clone(parent);
  clone->GetOrAdd<SelfReleaseInstance>()->SetReleaseKey(key);
  // Three clones make a count of 3, so the template is unloaded at the third `Release` of its key.
  if (Counted* cached = FindCached(key)) ++cached->count;
  return clone;
}

// --- Counting users ---------------------------------------------------------------

AssetLoaderService::Counted* AssetLoaderService::FindCached(const std::string& key) {
  const auto found = addressableHandleCache->find(key);
  if (found == addressableHandleCache->end()) return nullptr;
  if (found->second.handle->IsValid()) return &found->second;
  // The count is dropped along with the dead handle, so the next load of this key starts a new
  // one.
  addressableHandleCache->erase(found);
  return nullptr;
}

// The callbacks use the handle without a null check, so something else must still own it when it
// completes.
void AssetLoaderService::OnEnd(const AssetHandle& handle, std::function<void(const AssetHandle&)> then) {
  // The handle is captured weakly: it stores the callback, so with a strong pointer, handle and callback
  // would keep each other alive forever.
  handle->Completed.Add(handle.get(), [weak = std::weak_ptr(handle),
                                       then = std::move(then)](AssetOperation&) { then(weak.lock()); });
}

bool AssetLoaderService::Release(const std::string& key) {
  // Remembers under which key the entry was found, since `key` may be a short name but the cache
  // is erased by full key.
  const std::string* fullKey = &key;
  Counted* cached = FindCached(key);
  if (!cached) {
    fullKey = FullKey(key);
    cached = fullKey ? FindCached(*fullKey) : nullptr;
  }
  // An unknown key changes nothing. A count of 2 drops to 1 and returns false; a count of 1 drops
  // to 0 and goes on to unload.
  if (!cached || --cached->count > 0) return false;
  // `cached` points into the map and is invalid after the erase, so the handle is copied first.
  const AssetHandle handle = cached->handle;
  addressableHandleCache->erase(*fullKey);
  handle->Release();
  return true;
}

}  // namespace tansy::Osprey::Addressable
