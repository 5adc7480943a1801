#pragma once

#include "toolkit/devtools/FrameRateMeter.h"

namespace tansy {

/// Measures frame rates and raises `EVENT_RECORD_FINISH` when a recording ends. Handlers receive the
/// recording's name and can still read its results.
class FPSHelper : public OneFrameRateMeter<FPSHelper> {
 public:
  static constexpr const char* EVENT_RECORD_FINISH = "FPSHelper_event_record_finish";

 protected:
  void OnRecordFinished(const std::string& eventType) override;
};

}  // namespace tansy
