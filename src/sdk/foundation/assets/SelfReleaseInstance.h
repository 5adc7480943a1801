#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy::Osprey::Addressable {

enum class SelfReleaseType { None = 0, ReleaseInstance = 1, ReleaseKey = 2 };

/// Releases the asset from which its object was created, when the object is destroyed. `AddressableSystem`
/// and `AssetLoaderService` add this component to the instances that they create.
class SelfReleaseInstance : public Component {
 public:
  void SetReleaseInstance();
  void SetReleaseKey(std::string key);
  /// Releases the asset. Returns false if there is nothing to release, or if it was released before.
  virtual bool Release();

  void OnDispose() override { Release(); }

 private:
  std::string key;
  SelfReleaseType releaseType = SelfReleaseType::None;
};

}  // namespace tansy::Osprey::Addressable
