/*
 * Each frame, passes the native progress state on to the cover at once and to the sign after a
 * delay.
 */
#include "game/profile/cloud/UI_ProgressSign.h"

#include "device/NativeSdk.h"
#include "engine/core/Clock.h"

namespace tansy {

COMPONENT(UI_ProgressSign)
MEMBERS_OF(UI_ProgressSign, Cover, Sign)

void UI_ProgressSign::OnFrame() {
  constexpr double SecondsUntilSign = 0.5;
  const bool isShown = NativeSdk::Get()->IsProgressShown();
  // Keeps moving while idle, so the delay starts afresh each time: progress from 10.0 shows the
  // sign after 10.5.
  if (!isShown) shownSince_ = Clock::RealTime();
  Cover->Object().SetActive(isShown);
  Sign->Object().SetActive(Clock::RealTime() > shownSince_ + SecondsUntilSign);
}

}  // namespace tansy
