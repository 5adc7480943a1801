#pragma once

#include <vector>

#include "base/DateTime.h"
#include "base/Members.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// The player's progress during one time window.
struct CycleGift2Progress {
  /// The index of the gift that can be taken next.
  int32_t currentIndex = 0;
  /// The end of the window; `DateTime::Min` before the first one.
  DateTime EndDate;

  bool HasBegun() const { return EndDate != DateTime::Min; }
  MEMBERS(CycleGift2Progress, currentIndex, EndDate)
};

/// The progress in the current window. Progress in other windows is kept, in case the clock comes back to
/// them.
class ActivityData_CycleGift2 : public ActivityDataBase, public CycleGift2Progress {
 public:
  std::vector<CycleGift2Progress> otherWindows;

  int32_t DataVersion() const override { return 2; }
  void LoadFromLocal() override;
  void SaveToLocal() override;
  static Json GetLocalDataForCloudData();
  static void SetCloudDataToLocalData(const Json& record);
};

}  // namespace tansy
