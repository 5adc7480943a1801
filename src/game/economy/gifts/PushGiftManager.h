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

/// Gifts from the live configuration. Each is available for some days, and may come back later. One gift is
/// offered at a time: the first that is available and that the player hasn't taken yet.
class PushGiftManager : public Singleton<PushGiftManager> {
 public:
  struct PushGiftStruct {
    DateTime startTime, endTime;
    /// Days after which the gift comes back; 0 for never.
    int32_t loopDay = 0;
    std::string saveId;
    std::vector<MergeRewardItem> rewardList;

    friend bool operator==(const PushGiftStruct&, const PushGiftStruct&) = default;
  };

  /// End times of the gifts that the player has taken, by their ids.
  OrderedMap<std::string, DateTime> hasBuyDic;
  /// Whether a gift is offered. If so, `curPushGift` is that gift.
  bool hasGift = false;
  PushGiftStruct curPushGift;
  bool isOpen_Config = false;
  /// The player's lowest level at which gifts are offered.
  int32_t openLv = 3;
  std::vector<PushGiftStruct> totalPushGiftList;

  /// Called once, at the start.
  void InitPushGift();
  void LoadRemoteConfig();
  void LoadData();
  void SaveData() const;

  /// Chooses the gift to offer. Called at the start, at each new level, and when a gift was taken. A gift
  /// that ends in between stays on offer until the next call.
  void CheckCurPushGift(int32_t playerLevel);
  /// Forgets the taken gifts that have ended, because they may come back.
  void ScreenHasByList();
  /// Returns the remaining time; empty if no gift is offered.
  Wording GetPushGiftLeftTime() const;
  /// Called when the player has taken the offered gift.
  void BuyCurPushGift();

  /// These functions do nothing, because gifts aren't saved in the cloud.
  OrderedMap<std::string, std::string> GetSaveDataToFirestore() const { return {}; }
  void SetSaveDataFromFirestore(const OrderedMap<std::string, std::string>& /*record*/) {}
};

}  // namespace tansy
