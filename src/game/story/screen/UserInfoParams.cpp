/*
 * Writes the five flags as one line of text, in the order in which they are declared.
 */
#include "game/story/screen/UserInfoParams.h"

#include "base/Format.h"

namespace tansy {

std::string UserInfoParams::ToString() const {
  return Format(
      "[UserInfoParams]showHeart = {0}, showHeartPlus = {1}, showGold = {2}, showGoldPlus = {3}, showStar = "
      "{4}",
      showHeart, showHeartPlus, showGold, showGoldPlus, showStar);
}

}  // namespace tansy
