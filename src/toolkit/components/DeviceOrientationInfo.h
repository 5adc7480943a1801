#pragma once

#include "base/Delegate.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Tells listeners when the screen changes between upright and landscape.
/// Created on first use. Unused by this game.
class DeviceOrientationInfo : public SceneSingleton<DeviceOrientationInfo> {
 public:
  static Ref<DeviceOrientationInfo> instance() { return Instance(); }

  bool isLandscape() const { return _isLandscape; }
  /// An event whose argument is true if the screen is now in landscape.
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
