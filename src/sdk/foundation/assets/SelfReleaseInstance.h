#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy::Osprey::Addressable {

enum class SelfReleaseType { None = 0, ReleaseInstance = 1, ReleaseKey = 2 };

/// A component of every instance that the service SDK creates. Releases the asset when the instance is
/// destroyed.
class SelfReleaseInstance : public Component {
 public:
  void SetReleaseInstance();
  void SetReleaseKey(std::string key);
  /// Returns false if there is nothing to release, as on a second call.
  virtual bool Release();

  void OnDispose() override { Release(); }

 private:
  std::string key;
  SelfReleaseType releaseType = SelfReleaseType::None;
};

}  // namespace tansy::Osprey::Addressable
