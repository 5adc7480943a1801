#pragma once

#include <functional>
#include <string>

#include "engine/assets/Assets.h"

namespace tansy::Osprey::Addressable {

/// Loads assets and instantiates templates by key. A returned handle keeps its asset loaded until it is
/// released.
class AddressableSystem {
 public:
  static AddressableSystem Instance;

  bool ContainsKey(const std::string& key) const { return Assets::Has(key); }
  /// Checks in a later frame whether the key exists, and calls `result` with the answer. Unused by this game.
  void ContainsKeyAsync(std::string key, std::function<void(bool)> result) const;

  /// Loads an asset immediately. One of the callbacks is called before this function returns.
  template <class T>
  AssetHandle LoadAsset(const std::string& assetName, std::function<void(const Asset<T>&)> successCB,
                        std::function<void()> failCB = nullptr) const {
    AssetHandle handle = Assets::Open<T>(assetName);
    Answer<T>(handle->Get<T>(), successCB, failCB);
    return handle;
  }
  template <class T>
  AssetHandle LoadAssetAsync(const std::string& assetName, std::function<void(const Asset<T>&)> successCB,
                             std::function<void()> failCB = nullptr) const {
    return Assets::OpenLater<T>(
        assetName, [successCB = std::move(successCB), failCB = std::move(failCB)](const Asset<T>& asset) {
          Answer<T>(asset, successCB, failCB);
        });
  }
  /// Loads a scene, which replaces the current one. `callback` is only called on success.
  AssetHandle LoadSceneAsync(const std::string& assetName, std::function<void()> callback = nullptr) const;

  /// Instantiates a template in a later frame. Returns nullptr if the name is empty. `cb` is only called on
  /// success. Releasing the handle destroys the instance.
  AssetHandle InstantiateAsync(const std::string& name, Ref<Node> parent,
                               std::function<void(Ref<SceneObject>)> cb = nullptr) const;
  /// Creates an instance of a template immediately, and gives it the template's key as its name. Returns
  /// nullptr if the key is empty or unknown.
  Ref<SceneObject> Instantiate(const std::string& name, Ref<Node> parent = nullptr) const;

  void Release(const AssetHandle& handle) const { Assets::Release(handle); }

 private:
  template <class T>
  static void Answer(const Asset<T>& asset, const std::function<void(const Asset<T>&)>& successCB,
                     const std::function<void()>& failCB) {
    if (asset && successCB) successCB(asset);
    if (!asset && failCB) failCB();
  }
};

}  // namespace tansy::Osprey::Addressable
