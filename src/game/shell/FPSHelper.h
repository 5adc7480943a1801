#pragma once

#include "toolkit/devtools/FrameRateMeter.h"

namespace tansy {

/// Records the frame rate of the game over a period of time. When a recording ends, raises
/// `EVENT_RECORD_FINISH` with the name of the recording. Handlers of the event can still read the measured
/// frame rates. Unused by this game.
class FPSHelper : public OneFrameRateMeter<FPSHelper> {
 public:
  static constexpr const char* EVENT_RECORD_FINISH = "FPSHelper_event_record_finish";

 protected:
  void OnRecordFinished(const std::string& eventType) override;
};

}  // namespace tansy
