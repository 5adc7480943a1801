/*
 * Uses the largest unit that isn't zero, so an age of 26 hours is shown as one day.
 */
#include "game/profile/account/AgeText.h"

#include <algorithm>

#include "engine/assets/Texts.h"

namespace tansy {

Wording AgeText(TimeSpan age) {
  if (age.Days() > 0) return Format(Texts::Get("Obj/Cloud/Text_d"), age.Days());
  if (age.Hours() > 0) return Format(Texts::Get("Obj/Cloud/Text_h"), age.Hours());
  return Format(Texts::Get("Obj/Cloud/Text_m"), std::max(age.Minutes(), 1));
}

}  // namespace tansy
