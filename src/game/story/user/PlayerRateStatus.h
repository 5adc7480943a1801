#pragma once

#include "base/Members.h"

namespace tansy {

/// How often and when the player was asked to rate the game. Unused by this game.
struct PlayerRateStatus {
  int32_t Times = 0;
  bool TriggerOnAnyTaskFinished = false;
  bool NeedPopUpBox = false;

  MEMBERS(PlayerRateStatus, (Times, As("playerRateTimes")), (TriggerOnAnyTaskFinished, As("triggerOnTask")),
          (NeedPopUpBox, As("needPopUpBox")))
  void Reset() { *this = {}; }
};

}  // namespace tansy
