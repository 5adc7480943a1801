#pragma once

#include "base/Delegate.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Tells when the picture turns between upright and lying. Made when first asked for. Only
/// `TransformInfo` asks.
class DeviceOrientationInfo : public SceneSingleton<DeviceOrientationInfo> {
 public:
  static Ref<DeviceOrientationInfo> instance() { return Instance(); }

  bool isLandscape() const { return _isLandscape; }
  /// True for a picture that lies now.
  using OrientationChangedEvent = Multicast<bool>;
  OrientationChangedEvent orientationChanged;

  void OnCreate() override { _isLandscape = IsScreenLying(); }
  void OnFrame() override;
  void OnDispose() override { orientationChanged.Clear(); }

  HAS_MEMBERS(DeviceOrientationInfo)

 private:
  static bool IsScreenLying();

  bool _isLandscape = false;
};

}  // namespace tansy
