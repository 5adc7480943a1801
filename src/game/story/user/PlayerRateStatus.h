#pragma once

#include "base/Members.h"

namespace tansy {

/// When the player was asked to rate the game. Lives for one run. Nothing in this game notes it here.
struct PlayerRateStatus {
  int32_t Times = 0;
  bool TriggerOnAnyTaskFinished = false;
  bool NeedPopUpBox = false;

  MEMBERS(PlayerRateStatus, (Times, As("playerRateTimes")), (TriggerOnAnyTaskFinished, As("triggerOnTask")),
          (NeedPopUpBox, As("needPopUpBox")))
  void Reset() { *this = {}; }
};

}  // namespace tansy
