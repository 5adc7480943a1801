#pragma once

#include <string>
#include <vector>

#include "base/DateTime.h"
#include "sdk/foundation/core/RewardPack.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// A gift. Its type says what it costs: "free", "ad", "ads" or "pay".
struct Cycle2Pack {
  std::string type;
  int32_t payID = 0;
  int32_t cost = 0;
  Osprey::RewardPacks::RewardPackContainer rewards;
};

/// When the gifts are available, and what they contain.
struct ActivityConfig_CycleGift2 : ActivityConfigBase {
  ActivityConfig_CycleGift2() = default;
  explicit ActivityConfig_CycleGift2(const std::string& text);

  DateTime NoticeDate, StartDate, EndDate;
  /// The player's level from which the game shows the gifts.
  int32_t OpenLevel = 0;
  /// The number of days after which the time window comes back; below 1, it never does.
  int32_t Cycle = 0;
  /// Keys of the game's texts.
  std::string title, desc;
  std::vector<Cycle2Pack> GiftPacks;

 private:
  void Read(const Json& json);
};

}  // namespace tansy
