/*
 * Decides whether the popup for returning players may appear, and opens it. `CheckCanShow` waits a
 * moment, then asks `CanShowResumePromotion`, which compares saved times with the configured
 * delays. `ShowResumePromotionUI` saves the time of showing, from which the next interval is
 * measured.
 */
#include "sdk/online/promotion/CrossPromotionSystem.h"

#include "engine/assets/Assets.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

// The keys under which times are saved, in Unix milliseconds by the device's clock.
constexpr const char* FirstEnterKey = "ResumePromotion_FirstEnter";
constexpr const char* LastPauseKey = "ResumePromotion_LastPause";
constexpr const char* LastShowKey = "ResumePromotion_LastShow";

void NoteNow(const char* key) { SaveUtils::SetLong(key, TimerSystem::UtcNow().UnixMilliseconds()); }

// The limit is inclusive: for a time saved at 10:00:00 and 30 seconds, the result is true from
// 10:00:30 on.
bool HasPassed(const char* key, int32_t seconds) {
  return DateTime::FromUnixMilliseconds(SaveUtils::GetLong(key)).AddSeconds(seconds) <= TimerSystem::UtcNow();
}

}  // namespace

Routine CrossPromotionSystem::CheckCanShow() {
  co_await NextFrame();
  co_await Seconds(0.1f);
  if (!IsShowingResumePromotion() && CanShowResumePromotion()) ShowResumePromotionUI();
}

bool CrossPromotionSystem::CanShowResumePromotion() const {
  const ResumePromotionInfo& rules = _crossPromotionInfo.resume_promotion;
  if (!initSuccess_ || !rules.show) return false;
  // The first check just starts the clock for `freshman_delay`, and refuses the popup even if that
  // delay is 0.
  if (!SaveUtils::HasKey(FirstEnterKey)) {
    NoteNow(FirstEnterKey);
    return false;
  }
  return HasPassed(FirstEnterKey, rules.freshman_delay) && HasPassed(LastPauseKey, rules.pause_delay) &&
         HasPassed(LastShowKey, rules.interval) && !GetShowResumePromotionAppInfo().empty();
}

void CrossPromotionSystem::ShowResumePromotionUI() {
  popup_ = Assets::Instantiate(GetUIPath() + "PloverUI_ResumePromotion");
  // If the panel couldn't be created, no time is saved, so the interval doesn't start.
  if (popup_) NoteNow(LastShowKey);
}

}  // namespace tansy
