#pragma once

#include "engine/ui/Text.h"
#include "toolkit/devtools/FrameRateMeter.h"

namespace tansy {

/// Shows the recent frame rates in the text on its object. No template of this game has one.
class FPSCounter : public OneFrameRateMeter<FPSCounter> {
 public:
  void OnCreate() override;
  void OnLateFrame() override;

 private:
  Ref<Text> _fps;
};

}  // namespace tansy
