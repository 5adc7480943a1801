#pragma once

#include <string>
#include <vector>

#include "base/DateTime.h"
#include "sdk/foundation/core/RewardPack.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// One pack of the ring. Its type says what it costs: "free", "ad", "ads" or "pay".
struct Cycle2Pack {
  std::string type;
  int32_t payID = 0;
  int32_t cost = 0;
  Osprey::RewardPacks::RewardPackContainer rewards;
};

/// When a ring of gifts is there, and what is in it.
struct ActivityConfig_CycleGift2 : ActivityConfigBase {
  ActivityConfig_CycleGift2() = default;
  explicit ActivityConfig_CycleGift2(const std::string& text);

  DateTime NoticeDate, StartDate, EndDate;
  /// The player's level from which the game shows it.
  int32_t OpenLevel = 0;
  /// In days; below 1 it never comes back.
  int32_t Cycle = 0;
  /// Terms of the game's texts.
  std::string title, desc;
  std::vector<Cycle2Pack> GiftPacks;

 private:
  void Read(const Json& json);
};

}  // namespace tansy
