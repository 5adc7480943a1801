#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/text/Wording.h"

namespace tansy {

/// An achievement as the player reads it.
struct AchievementEntry {
  /// As the phone's games service knows it.
  std::string id;
  std::string icon;
  /// What counts, and the same with how much of it: "Coins earned: 1000".
  Wording text, line;
  int32_t done = 0;
  int32_t whole = 1;
  bool isEarned = false;
};

/// All achievements that there are: those of the table, and the first look that is changed in town.
class AchievementList {
 public:
  static std::vector<AchievementEntry> All();
};

}  // namespace tansy
