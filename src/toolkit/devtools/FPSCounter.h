#pragma once

#include "engine/ui/Text.h"
#include "toolkit/devtools/FrameRateMeter.h"

namespace tansy {

/// Shows the average, highest and lowest recent frame rate in the text on its object. Unused by this game.
class FPSCounter : public OneFrameRateMeter<FPSCounter> {
 public:
  void OnCreate() override;
  void OnLateFrame() override;

 private:
  Ref<Text> _fps;
};

}  // namespace tansy
