#pragma once

#include "toolkit/components/CameraFitter.h"

namespace tansy {

/// Fits its camera to the screen, and then raises the event `CAMERA_ADAPTOR_SIZE_CHANGED` with the camera as
/// its argument. Unused by this game.
class CameraAdapter : public CameraFitter {
 public:
  static constexpr const char* CAMERA_ADAPTOR_SIZE_CHANGED = "CAMERA_ADAPTOR_SIZE_CHANGED";

 protected:
  void OnFitted(Ref<Camera> camera) override;
};

}  // namespace tansy
