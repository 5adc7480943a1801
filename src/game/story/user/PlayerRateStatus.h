#pragma once

#include "base/Members.h"

namespace tansy {

/// The state of the request to rate the game, such as how often it was shown. Unused by this game.
struct PlayerRateStatus {
  int32_t Times = 0;
  bool TriggerOnAnyTaskFinished = false;
  bool NeedPopUpBox = false;

  MEMBERS(PlayerRateStatus, (Times, As("playerRateTimes")), (TriggerOnAnyTaskFinished, As("triggerOnTask")),
          (NeedPopUpBox, As("needPopUpBox")))
  void Reset() { *this = {}; }
};

}  // namespace tansy
