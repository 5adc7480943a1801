#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/OrderedMap.h"
#include "engine/text/Wording.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// Gifts from the remote configuration. Each gift is available for some days, and may become available again
/// later. Only one gift is offered at a time: the first that is available and that the player hasn't taken
/// yet.
class PushGiftManager : public Singleton<PushGiftManager> {
 public:
  struct PushGiftStruct {
    DateTime startTime, endTime;
    /// Days after which the gift becomes available again; 0 for never.
    int32_t loopDay = 0;
    std::string saveId;
    std::vector<MergeRewardItem> rewardList;

    friend bool operator==(const PushGiftStruct&, const PushGiftStruct&) = default;
  };

  /// The gifts that the player has taken: the end of each gift's period, by the gift's id.
  OrderedMap<std::string, DateTime> hasBuyDic;
  /// Whether a gift is on offer. If so, it is `curPushGift`.
  bool hasGift = false;
  PushGiftStruct curPushGift;
  bool isOpen_Config = false;
  /// The lowest player level at which gifts are offered.
  int32_t openLv = 3;
  std::vector<PushGiftStruct> totalPushGiftList;

  /// Called once, at the start of the game.
  void InitPushGift();
  void LoadRemoteConfig();
  void LoadData();
  void SaveData() const;

  /// Chooses the gift to offer. Called at the start of the game, after a level-up, and when a gift was taken.
  /// If a gift ends between these calls, it stays on offer until the next call.
  void CheckCurPushGift(int32_t playerLevel);
  /// Removes gifts from `hasBuyDic` when their period has ended, because they may become available again.
  void ScreenHasByList();
  /// Returns the remaining time of the gift as text; empty if no gift is on offer.
  Wording GetPushGiftLeftTime() const;
  /// Called when the player has taken the offered gift.
  void BuyCurPushGift();

  // These functions do nothing, because gifts aren't saved in the cloud.
  OrderedMap<std::string, std::string> GetSaveDataToFirestore() const { return {}; }
  void SetSaveDataFromFirestore(const OrderedMap<std::string, std::string>& /*record*/) {}
};

}  // namespace tansy
