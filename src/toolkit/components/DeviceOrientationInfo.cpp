/*
 * Compares the shape of the screen with the stored orientation in every frame, and reports a
 * difference once.
 */
#include "toolkit/components/DeviceOrientationInfo.h"

#include "engine/core/Screen.h"

namespace tansy {

COMPONENT(DeviceOrientationInfo)
MEMBERS_OF(DeviceOrientationInfo)

bool DeviceOrientationInfo::IsScreenLying() { return Screen::Width() > Screen::Height(); }

void DeviceOrientationInfo::OnFrame() {
  if (IsScreenLying() == _isLandscape) return;
  // Updated before the event, so that listeners who call `isLandscape` get the new value.
  _isLandscape = !_isLandscape;
  orientationChanged.Raise(_isLandscape);
}

}  // namespace tansy
