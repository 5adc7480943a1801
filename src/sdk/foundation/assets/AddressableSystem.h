#pragma once

#include <functional>
#include <string>

#include "engine/assets/Assets.h"

namespace tansy::Osprey::Addressable {

/// Loads and instantiates by key. Handles belong to the caller; instances give
/// themselves back when they are destroyed.
class AddressableSystem {
 public:
  static AddressableSystem Instance;

  bool ContainsKey(const std::string& key) const { return Assets::Has(key); }
  /// Answers in a later frame.
  void ContainsKeyAsync(std::string key, std::function<void(bool)> result) const;

  /// Done, with the callback called, when this returns.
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
  /// Replaces the scene. The callback only hears of success.
  AssetHandle LoadSceneAsync(const std::string& assetName, std::function<void()> callback = nullptr) const;

  /// No handle for an empty name. The callback only hears of success.
  AssetHandle InstantiateAsync(const std::string& name, Ref<Node> parent,
                               std::function<void(Ref<SceneObject>)> cb = nullptr) const;
  /// Named exactly as the key. None for an empty or unknown name.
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
