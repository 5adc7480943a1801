#pragma once

#include "toolkit/devtools/FrameRateMeter.h"

namespace tansy {

/// Tells whoever listens on the event bus that a recording of frame rates has ended.
/// The handler gets the recording's name and can still read its figures.
class FPSHelper : public OneFrameRateMeter<FPSHelper> {
 public:
  static constexpr const char* EVENT_RECORD_FINISH = "FPSHelper_event_record_finish";

 protected:
  void OnRecordFinished(const std::string& eventType) override;
};

}  // namespace tansy
