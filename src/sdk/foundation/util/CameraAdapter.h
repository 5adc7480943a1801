#pragma once

#include "toolkit/components/CameraFitter.h"

namespace tansy {

/// Tells whoever listens on the event bus that its camera was fitted to the screen.
/// The handler gets the camera. No camera of this game has one.
class CameraAdapter : public CameraFitter {
 public:
  static constexpr const char* CAMERA_ADAPTOR_SIZE_CHANGED = "CAMERA_ADAPTOR_SIZE_CHANGED";

 protected:
  void OnFitted(Ref<Camera> camera) override;
};

}  // namespace tansy
