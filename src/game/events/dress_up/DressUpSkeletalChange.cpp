/*
 * Shows the first object for `time` real seconds, then turns the second on before the first off,
 * leaving no gap.
 */
#include "game/events/dress_up/DressUpSkeletalChange.h"

namespace tansy {

COMPONENT(DressUpSkeletalChange)
MEMBERS_OF(DressUpSkeletalChange, startSkeletal, continueSkeletal, time)

Routine DressUpSkeletalChange::Change() {
  startSkeletal->SetActive(true);
  continueSkeletal->SetActive(false);
  co_await RealSeconds(time);
  continueSkeletal->SetActive(true);
  startSkeletal->SetActive(false);
}

}  // namespace tansy
