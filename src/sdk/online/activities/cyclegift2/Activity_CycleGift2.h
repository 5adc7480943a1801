#pragma once

#include <string>
#include <vector>

#include "base/RunState.h"
#include "sdk/online/activities/cyclegift2/ActivityConfig_CycleGift2.h"
#include "sdk/online/activities/cyclegift2/ActivityData_CycleGift2.h"

namespace tansy {

/// A series of gifts that the player takes one after the other. After the last gift, the series begins again.
/// It is available during a time window, which is repeated every few days. The next window can begin as soon
/// as one has ended. The caller of `ClaimReward` grants the gift.
class Activity_CycleGift2 : public ActivityBase {
 public:
  static Activity_CycleGift2& Instance() { return *instance_; }

  struct CycleGift2PackInfo {
    DateTime noticeDate, startDate, endDate;
    std::string title, desc;
    int32_t currentIndex = 0;
    std::vector<Cycle2Pack> cycleGiftPacks;
  };

  ActivityConfig_CycleGift2 ActivityConfig;
  ActivityData_CycleGift2 ActivityData;

  void InitActivity(const std::string& config) override;
  /// Returns whether the gifts are announced or available: from the announcement of a time window to its end.
  bool HasCycleGift() const;
  const CycleGift2PackInfo& GetCurrentInfo() const { return _cycleGiftPackInfo; }
  bool CanBuy(int32_t index) const;
  /// Marks a gift as taken. Returns false and does nothing if `index` is not that of the next gift.
  bool ClaimReward(int32_t index);

 private:
  void ResetActivity();
  void RefreshInfo();
  void RefreshTimer();

  CycleGift2PackInfo _cycleGiftPackInfo;

  static inline RunState<Activity_CycleGift2> instance_;
};

}  // namespace tansy
