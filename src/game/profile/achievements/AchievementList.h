#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/text/Wording.h"

namespace tansy {

/// An achievement with the texts and the progress that the player sees.
struct AchievementEntry {
  /// Id in the phone's games service.
  std::string id;
  std::string icon;
  /// `text` names the thing that is counted, such as "Coins earned". `line` also contains the required count,
  /// such as "Coins earned: 1000".
  Wording text, line;
  int32_t done = 0;
  int32_t whole = 1;
  bool isEarned = false;
};

/// Lists all achievements of the game: those in the table, and the achievement for changing the skin of an
/// object in town for the first time.
class AchievementList {
 public:
  static std::vector<AchievementEntry> All();
};

}  // namespace tansy
