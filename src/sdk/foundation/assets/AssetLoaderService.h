#pragma once

#include <string>
#include <unordered_map>

#include "base/RunState.h"
#include "sdk/foundation/assets/AddressableSystem.h"
#include "sdk/foundation/core/Promise.h"

namespace tansy::Osprey::Addressable {

template <class T>
using AssetPromise = Promises::PromiseRef<Asset<T>>;

/// Loads assets by their keys, such as "Assets/templates/UIPanel_Store.prefab", or by their short names, such
/// as "UIPanel_Store". Before `InitSystem` has run, only built-in resources have short names.
class AssetLoaderService {
 public:
  static AssetLoaderService Instance;

  /// Prepares the short names of all assets. If `isCollect` is true, the sprites in atlases get short names,
  /// too, but the atlases themselves don't.
  Routine InitSystem(bool isCollect);
  static void CollectedAddressableGroupSimpleName(bool isCollectSpriteAtlas);

  /// Creates an instance of a template by its short name, which can also be the name of a built-in resource.
  /// `isUseKey` is explained at `Instantiate`.
  static Ref<SceneObject> InstantiatePrefab(const std::string& name, Ref<Node> parent, bool isUseKey = false);
  static AssetPromise<SceneObject> InstantiatePrefabAsync(const std::string& name, Ref<Node> parent,
                                                          bool isUseKey = false);
  static Ref<SceneObject> GetResourcePrefab(const std::string& assetName);
  /// Creates an instance of a template by its key. If `isUseKey` is true, the template is loaded only once,
  /// and stays loaded until the last of its instances is destroyed.
  static Ref<SceneObject> Instantiate(const std::string& name, Ref<Node> parent, bool isUseKey = false);
  static AssetPromise<SceneObject> InstantiateAsync(const std::string& name, Ref<Node> parent,
                                                    bool isUseKey = false);

  /// Loads an asset by its key. It stays loaded until each caller has called `Release`. Don't call `Release`
  /// for a template, which stays loaded until its last instance is destroyed.
  template <class T>
  static Asset<T> LoadAssetFromKey(const std::string& key) {
    if (Counted* cached = FindCached(key)) return AcquireCached<T>(*cached);
    const AssetHandle handle = Assets::Open<T>(key);
    return AddToCache<T>(key, handle);
  }
  template <class T>
  static AssetPromise<T> LoadAssetAsyncFromKey(const std::string& key) {
    const auto promise = std::make_shared<Promises::Promise<Asset<T>>>();
    if (Counted* cached = FindCached(key)) {
      promise->Resolve(AcquireCached<T>(*cached));
      return promise;
    }
    OnEnd(Assets::OpenLater<T>(key), [promise, key](const AssetHandle& handle) {
      const Asset<T> asset = AddToCache<T>(key, handle);
      if (asset)
        promise->Resolve(asset);
      else
        promise->Reject(Error("No asset of this type has the key " + key + "."));
    });
    return promise;
  }

  /// Loads an asset without counting its users. The caller must release it with `ReleaseAsset`.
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
  /// Unused by this game.
  template <class T>
  static AssetPromise<T> GetScriptObjectAsync(const std::string& scriptName) {
    return LoadByShortName<T>(scriptName);
  }

  template <class T>
  static void ReleaseAsset(const std::shared_ptr<T>& obj) {
    if (obj) Assets::ReleaseAsset(obj);
  }
  /// Ends one use of an asset, given by its key or short name. Returns true if it was the last use, and the
  /// asset was unloaded.
  static bool Release(const std::string& key);
  static void Release(const AssetHandle& handle) { Assets::Release(handle); }

 private:
  struct Counted {
    AssetHandle handle;
    int count = 0;
  };
  static constexpr const char* ResourceFolder = "Resources/";
  static constexpr const char* TemplateEnding = ".prefab";

  /// Returns the key of the asset with this short name, or nullptr if there is none.
  static const std::string* FullKey(const std::string& shortName);
  static void SetShortName(const std::string& shortName, const std::string& key);
  static void CollectSprites(const std::string& atlasKey);
  /// Returns the cached asset with this key, or nullptr. Removes an asset from the cache if it was unloaded
  /// with `ReleaseAsset`.
  static Counted* FindCached(const std::string& key);
  static void OnEnd(const AssetHandle& handle, std::function<void(const AssetHandle&)> then);
  static Ref<SceneObject> CloneOf(Ref<SceneObject> model, const std::string& key, Ref<Node> parent);

  /// Returns the cached asset, and counts the caller as a user. If the cached asset has another type, returns
  /// nullptr and counts nothing.
  template <class T>
  static Asset<T> AcquireCached(Counted& cached) {
    const Asset<T> asset = cached.handle->Get<T>();
    if (asset && !std::is_same_v<T, SceneObject>) ++cached.count;
    return asset;
  }
  /// Caches a newly loaded asset. If the same key was cached by another request in the meantime, that asset
  /// stays in the cache and the new handle is released.
  template <class T>
  static Asset<T> AddToCache(const std::string& key, const AssetHandle& handle) {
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
