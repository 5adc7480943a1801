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

/// Gifts that the live configuration offers for some days, and again some days later. One is on
/// show at a time: the first that is there now and was not taken yet.
class PushGiftManager : public Singleton<PushGiftManager> {
 public:
  struct PushGiftStruct {
    DateTime startTime, endTime;
    /// An ended gift comes back so many days later; 0 for never.
    int32_t loopDay = 0;
    std::string saveId;
    std::vector<MergeRewardItem> rewardList;

    friend bool operator==(const PushGiftStruct&, const PushGiftStruct&) = default;
  };

  /// The ends of the gifts that were taken, by their ids.
  OrderedMap<std::string, DateTime> hasBuyDic;
  /// One is on show, and which.
  bool hasGift = false;
  PushGiftStruct curPushGift;
  bool isOpen_Config = false;
  /// The level from which on there are gifts.
  int32_t openLv = 3;
  std::vector<PushGiftStruct> totalPushGiftList;

  /// Once, at the start.
  void InitPushGift();
  void LoadRemoteConfig();
  void LoadData();
  void SaveData() const;

  /// Chooses anew, at the start, with each level and when a gift was taken. A gift that ends
  /// meanwhile stays on show until then.
  void CheckCurPushGift(int32_t playerLevel);
  /// Forgets the taken gifts that have ended: they may come back.
  void ScreenHasByList();
  /// Empty when none is on show.
  Wording GetPushGiftLeftTime() const;
  /// The gift on show was taken.
  void BuyCurPushGift();

  /// Gifts stay on the phone.
  OrderedMap<std::string, std::string> GetSaveDataToFirestore() const { return {}; }
  void SetSaveDataFromFirestore(const OrderedMap<std::string, std::string>& /*record*/) {}
};

}  // namespace tansy
