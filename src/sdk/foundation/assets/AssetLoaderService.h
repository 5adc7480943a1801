#pragma once

#include <string>
#include <unordered_map>

#include "base/RunState.h"
#include "sdk/foundation/assets/AddressableSystem.h"
#include "sdk/foundation/core/Promise.h"

namespace tansy::Osprey::Addressable {

template <class T>
using AssetPromise = Promises::PromiseRef<Asset<T>>;

/// Assets by short name (a file's name without its ending), loads that answer with
/// promises, and loads by key that are counted: the asset stays loaded until each
/// holder has called Release. Names without an asset are looked for among the
/// built-in resources, which are there before InitSystem has run.
class AssetLoaderService {
 public:
  static AssetLoaderService Instance;

  Routine InitSystem(bool isCollect);
  static void CollectedAddressableGroupSimpleName(bool isCollectSpriteAtlas);

  static Ref<SceneObject> InstantiatePrefab(const std::string& name, Ref<Node> parent, bool isUseKey = false);
  static AssetPromise<SceneObject> InstantiatePrefabAsync(const std::string& name, Ref<Node> parent,
                                                          bool isUseKey = false);
  static Ref<SceneObject> GetResourcePrefab(const std::string& assetName);
  /// With `isUseKey` a clone of the shared template, which counts as a holder of the key.
  static Ref<SceneObject> Instantiate(const std::string& name, Ref<Node> parent, bool isUseKey = false);
  static AssetPromise<SceneObject> InstantiateAsync(const std::string& name, Ref<Node> parent,
                                                    bool isUseKey = false);

  /// A template itself holds nothing; its clones do.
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

  /// The asset is given back with ReleaseAsset.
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
  /// Gives one hold back, by key or by short name. True when it was the last.
  static bool Release(const std::string& key);
  static void Release(const AssetHandle& handle) { Assets::Release(handle); }

 private:
  struct Counted {
    AssetHandle handle;
    int count = 0;
  };
  static constexpr const char* ResourceFolder = "Resources/";
  static constexpr const char* TemplateEnding = ".prefab";

  /// None for a name that no asset has.
  static const std::string* FullKey(const std::string& shortName);
  static void SetShortName(const std::string& shortName, const std::string& key);
  static void CollectSprites(const std::string& atlasKey);
  /// None also for an asset that somebody gave back by the asset itself.
  static Counted* FindCached(const std::string& key);
  static void OnEnd(const AssetHandle& handle, std::function<void(const AssetHandle&)> then);
  static Ref<SceneObject> CloneOf(Ref<SceneObject> model, const std::string& key, Ref<Node> parent);

  /// Counts only what is handed out: a key that is cached as another type gives none.
  template <class T>
  static Asset<T> Share(Counted& cached) {
    const Asset<T> asset = cached.handle->Get<T>();
    if (asset && !std::is_same_v<T, SceneObject>) ++cached.count;
    return asset;
  }
  /// Caches a load that has ended; of two at one time the first stays.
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
