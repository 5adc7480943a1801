/*
 * Holds the five flags of a counter request, all off by default. The shorter constructors pass
 * their values on to the one with five arguments.
 */
#pragma once

#include <string>

#include "base/Members.h"

namespace tansy {

/// Which counters the older top bar shows, and which of them have a plus button.
struct UserInfoParams {
  bool showHeart = false;
  bool showHeartPlus = false;
  bool showGold = false;
  bool showGoldPlus = false;
  bool showStar = false;

  UserInfoParams() = default;
  UserInfoParams(bool heart, bool heartPlus, bool gold, bool goldPlus, bool star)
      : showHeart(heart), showHeartPlus(heartPlus), showGold(gold), showGoldPlus(goldPlus), showStar(star) {}
  explicit UserInfoParams(bool setAll) : UserInfoParams(setAll, setAll) {}
  // For example, `(true, false)` shows all three counters without plus buttons.
  UserInfoParams(bool setAllView, bool setAllViewPlus)
      : UserInfoParams(setAllView, setAllViewPlus, setAllView, setAllViewPlus, setAllView) {}

  // Plus flags don't count, since they show no counter by themselves.
  bool IsActive() const { return showHeart || showGold || showStar; }
  std::string ToString() const;

  MEMBERS(UserInfoParams, showHeart, showHeartPlus, showGold, showGoldPlus, showStar)
};

}  // namespace tansy
