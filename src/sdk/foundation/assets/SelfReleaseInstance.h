#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy::Osprey::Addressable {

enum class SelfReleaseType { None = 0, ReleaseInstance = 1, ReleaseKey = 2 };

/// Releases the template of an instance when the instance is destroyed, if it was created with `isUseKey`
/// (see `AssetLoaderService::Instantiate`). `AddressableSystem` and `AssetLoaderService` add this component
/// to the instances that they create, except those of built-in resources.
class SelfReleaseInstance : public Component {
 public:
  void SetReleaseInstance();
  void SetReleaseKey(std::string key);
  /// Releases the template if the instance was created with `isUseKey`. Otherwise, destroys the instance.
  /// Returns false if this was already done.
  virtual bool Release();

  void OnDispose() override { Release(); }

 private:
  std::string key;
  SelfReleaseType releaseType = SelfReleaseType::None;
};

}  // namespace tansy::Osprey::Addressable
