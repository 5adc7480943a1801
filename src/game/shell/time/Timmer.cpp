/*
 * Keeps a UTC and a local timestamp, read from the device at creation and around pauses and
 * advanced by frame times in between.
 */
#include "game/shell/time/Timmer.h"

#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"
#include "toolkit/utils/TimeUtil.h"

namespace tansy {

COMPONENT(Timmer)

void Timmer::OnCreate() {
  if (state_->instance) return Object().Destroy();
  state_->instance = this;
  state_->gameForegroundTime = 0;
  Object().Persist();
  ReadClocks();
}

void Timmer::ReadClocks() {
  const DateTime now = Clock::Now();
  state_->localTimeStamp = TimeUtil::GetUTCTimestamp(now);
  // An offset of 120 minutes puts the local stamp 7200 seconds ahead of the UTC one.
  state_->localTimeStampLocal = state_->localTimeStamp + now.OffsetMinutes() * 60;
}

void Timmer::OnFrame() {
  // Reads the clocks again, because this frame's duration may not match the length of the pause.
  if (std::exchange(_firstFrameAfterPause, false)) {
    ReadClocks();
  } else {
    state_->localTimeStamp += static_cast<double>(Clock::UnscaledDt());
    state_->localTimeStampLocal += static_cast<double>(Clock::UnscaledDt());
  }
  state_->gameForegroundTime += Clock::Dt();
}

void Timmer::OnAppPause(bool paused) {
  _firstFrameAfterPause = true;
  if (!paused) ReadClocks();
}

}  // namespace tansy
