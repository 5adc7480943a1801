/*
 * Looks up the text once at creation, then rewrites it in late frames from the base class's cached
 * figures.
 */
#include "toolkit/devtools/FPSCounter.h"

#include "base/Format.h"

namespace tansy {

COMPONENT(FPSCounter)

void FPSCounter::OnCreate() {
  OneFrameRateMeter::OnCreate();
  _fps = Get<Text>();
}

void FPSCounter::OnLateFrame() {
  if (_fps)
    _fps->SetText(
        Format("Avg: {0:f2}    Max: {1:f2}   Min: {2:f2}", CacheAverageFPS(), CacheMaxFPS(), CacheMinFPS()));
}

}  // namespace tansy
