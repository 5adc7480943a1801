#pragma once

#include <string>
#include <vector>

#include "base/RunState.h"
#include "sdk/online/activities/cyclegift2/ActivityConfig_CycleGift2.h"
#include "sdk/online/activities/cyclegift2/ActivityData_CycleGift2.h"

namespace tansy {

/// A ring of gifts, taken one after another inside a window that comes back every few days. Who
/// shows them grants them, and then says here that one was taken.
class Activity_CycleGift2 : public ActivityBase {
 public:
  static Activity_CycleGift2& Instance() { return *instance_; }

  /// What the game shows.
  struct CycleGift2PackInfo {
    DateTime noticeDate, startDate, endDate;
    std::string title, desc;
    int32_t currentIndex = 0;
    std::vector<Cycle2Pack> cycleGiftPacks;
  };

  ActivityConfig_CycleGift2 ActivityConfig;
  ActivityData_CycleGift2 ActivityData;

  void InitActivity(const std::string& config) override;
  /// From its notice to its end.
  bool HasCycleGift() const;
  const CycleGift2PackInfo& GetCurrentInfo() const { return _cycleGiftPackInfo; }
  bool CanBuy(int32_t index) const;
  /// False, and nothing happens, for any pack but the next one.
  bool ClaimReward(int32_t index);

 private:
  void ResetActivity();
  void RefreshInfo();
  void RefreshTimer();

  CycleGift2PackInfo _cycleGiftPackInfo;

  static inline RunState<Activity_CycleGift2> instance_;
};

}  // namespace tansy
