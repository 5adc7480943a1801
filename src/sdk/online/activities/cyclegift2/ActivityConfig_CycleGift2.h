#pragma once

#include <string>
#include <vector>

#include "base/DateTime.h"
#include "sdk/foundation/core/RewardPack.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// A gift. `type` says how the player gets it: for free ("free"), or for watching a video ("ad" or "ads").
/// Gifts of the type "pay" are also free in this game.
struct Cycle2Pack {
  std::string type;
  int32_t payID = 0;
  int32_t cost = 0;
  Osprey::RewardPacks::RewardPackContainer rewards;
};

/// The configuration of the gifts: when they are available, and what they contain.
struct ActivityConfig_CycleGift2 : ActivityConfigBase {
  ActivityConfig_CycleGift2() = default;
  explicit ActivityConfig_CycleGift2(const std::string& text);

  DateTime NoticeDate, StartDate, EndDate;
  /// The lowest level of the player at which the game shows the gifts.
  int32_t OpenLevel = 0;
  /// The time window is repeated after this many days. If below 1, it is not repeated.
  int32_t Cycle = 0;
  /// The keys of the title and the description in the game's texts.
  std::string title, desc;
  std::vector<Cycle2Pack> GiftPacks;

 private:
  void Read(const Json& json);
};

}  // namespace tansy
