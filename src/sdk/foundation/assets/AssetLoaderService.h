#pragma once

#include <string>
#include <unordered_map>

#include "base/RunState.h"
#include "sdk/foundation/assets/AddressableSystem.h"
#include "sdk/foundation/core/Promise.h"

namespace tansy::Osprey::Addressable {

template <class T>
using AssetPromise = Promises::PromiseRef<Asset<T>>;

/// Loads assets by key or by short name, which is the file's name without its extension, and returns
/// promises. Loads by key are counted: an asset stays loaded until each holder has called `Release`. A name
/// that no asset has is looked up among the built-in resources, which are available even before `InitSystem`
/// has run.
class AssetLoaderService {
 public:
  static AssetLoaderService Instance;

  Routine InitSystem(bool isCollect);
  static void CollectedAddressableGroupSimpleName(bool isCollectSpriteAtlas);

  static Ref<SceneObject> InstantiatePrefab(const std::string& name, Ref<Node> parent, bool isUseKey = false);
  static AssetPromise<SceneObject> InstantiatePrefabAsync(const std::string& name, Ref<Node> parent,
                                                          bool isUseKey = false);
  static Ref<SceneObject> GetResourcePrefab(const std::string& assetName);
  /// With `isUseKey`, clones the shared template and counts the clone as a holder of the key.
  static Ref<SceneObject> Instantiate(const std::string& name, Ref<Node> parent, bool isUseKey = false);
  static AssetPromise<SceneObject> InstantiateAsync(const std::string& name, Ref<Node> parent,
                                                    bool isUseKey = false);

  /// Counts the caller as a holder of the key, except for templates, which are held by their clones.
  template <class T>
  static Asset<T> LoadAssetFromKey(const std::string& key) {
    if (Counted* cached = FindCached(key)) return Share<T>(*cached);
    const AssetHandle handle = Assets::Open<T>(key);
    return Keep<T>(key, handle);
  }
  template <class T>
  static AssetPromise<T> LoadAssetAsyncFromKey(const std::string& key) {
    const auto promise = std::make_shared<Promises::Promise<Asset<T>>>();
    if (Counted* cached = FindCached(key)) {
      promise->Resolve(Share<T>(*cached));
      return promise;
    }
    OnEnd(Assets::OpenLater<T>(key), [promise, key](const AssetHandle& handle) {
      const Asset<T> asset = Keep<T>(key, handle);
      if (asset)
        promise->Resolve(asset);
      else
        promise->Reject(Error("No asset of this type has the key " + key + "."));
    });
    return promise;
  }

  /// The caller gives the asset back with `ReleaseAsset`.
  template <class T>
  static AssetPromise<T> LoadAssetAsync(const std::string& assetName) {
    const auto promise = std::make_shared<Promises::Promise<Asset<T>>>();
    OnEnd(Assets::OpenLater<T>(assetName), [promise](const AssetHandle& handle) {
      if (const Asset<T> asset = handle->Get<T>()) {
        promise->Resolve(asset);
        return;
      }
      promise->Reject(Error("LoadAssetAsync AsyncOperationHandle Status or result error!"));
      handle->Release();
    });
    return promise;
  }
  template <class T>
  static AssetPromise<T> LoadFromResource(const std::string& resourceName) {
    const auto promise = std::make_shared<Promises::Promise<Asset<T>>>();
    if (const Asset<T> asset = Assets::Load<T>(ResourceFolder + resourceName))
      promise->Resolve(asset);
    else
      promise->Reject(Error("LoadFromResource sprite not existed!"));
    return promise;
  }
  static AssetPromise<TextAsset> GetTextAssetAsync(const std::string& assetName) {
    return LoadByShortName<TextAsset>(assetName);
  }
  template <class T>
  static AssetPromise<T> GetScriptObjectAsync(const std::string& scriptName) {
    return LoadByShortName<T>(scriptName);
  }

  template <class T>
  static void ReleaseAsset(const std::shared_ptr<T>& obj) {
    if (obj) Assets::ReleaseAsset(obj);
  }
  /// Removes one holder, by key or by short name. Returns true if it was the last one, which unloads the
  /// asset.
  static bool Release(const std::string& key);
  static void Release(const AssetHandle& handle) { Assets::Release(handle); }

 private:
  struct Counted {
    AssetHandle handle;
    int count = 0;
  };
  static constexpr const char* ResourceFolder = "Resources/";
  static constexpr const char* TemplateEnding = ".prefab";

  /// Returns nullptr if no asset has this short name.
  static const std::string* FullKey(const std::string& shortName);
  static void SetShortName(const std::string& shortName, const std::string& key);
  static void CollectSprites(const std::string& atlasKey);
  /// Returns nullptr also if the asset was given back with `ReleaseAsset` instead of by its key.
  static Counted* FindCached(const std::string& key);
  static void OnEnd(const AssetHandle& handle, std::function<void(const AssetHandle&)> then);
  static Ref<SceneObject> CloneOf(Ref<SceneObject> model, const std::string& key, Ref<Node> parent);

  /// Returns the cached asset and counts the caller as a holder. If the key was cached as another type,
  /// returns nullptr and counts nothing.
  template <class T>
  static Asset<T> Share(Counted& cached) {
    const Asset<T> asset = cached.handle->Get<T>();
    if (asset && !std::is_same_v<T, SceneObject>) ++cached.count;
    return asset;
  }
  /// Caches a load that has ended. If the key was cached meanwhile, keeps the first load and releases this
  /// one.
  template <class T>
  static Asset<T> Keep(const std::string& key, const AssetHandle& handle) {
    constexpr int holds = std::is_same_v<T, SceneObject> ? 0 : 1;
    const Asset<T> asset = handle->Get<T>();
    Counted* const cached = asset ? FindCached(key) : nullptr;
    if (cached) cached->count += holds;
    if (asset && !cached)
      (*addressableHandleCache)[key] = {handle, holds};
    else
      handle->Release();
    return asset;
  }
  template <class T>
  static AssetPromise<T> LoadByShortName(const std::string& name) {
    const std::string* key = FullKey(name);
    return key ? LoadAssetAsync<T>(*key) : LoadFromResource<T>(name);
  }

  static inline RunState<std::unordered_map<std::string, std::string>> addressableSimpleNameCache;
  static inline bool isCollectSpriteAtlas = true;
  static inline RunState<std::unordered_map<std::string, Counted>> addressableHandleCache;
};

}  // namespace tansy::Osprey::Addressable
