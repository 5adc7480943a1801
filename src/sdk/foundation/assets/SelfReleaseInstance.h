#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy::Osprey::Addressable {

enum class SelfReleaseType { None = 0, ReleaseInstance = 1, ReleaseKey = 2 };

/// Stands on every instance that the SDK made, and gives the asset back when the
/// instance is destroyed.
class SelfReleaseInstance : public Component {
 public:
  void SetReleaseInstance();
  void SetReleaseKey(std::string key);
  /// False for nothing to give back, so a second call does nothing.
  virtual bool Release();

  void OnDispose() override { Release(); }

 private:
  std::string key;
  SelfReleaseType releaseType = SelfReleaseType::None;
};

}  // namespace tansy::Osprey::Addressable
