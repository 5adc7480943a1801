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
  /// The end of the time window; `DateTime::Min` if there was none yet.
  DateTime EndDate;

  bool HasBegun() const { return EndDate != DateTime::Min; }
  MEMBERS(CycleGift2Progress, currentIndex, EndDate)
};

/// The player's progress in the current time window. The progress in other windows is kept, too, in case the
/// device's clock is set back.
class ActivityData_CycleGift2 : public ActivityDataBase, public CycleGift2Progress {
 public:
  std::vector<CycleGift2Progress> otherWindows;

  int32_t DataVersion() const override { return 2; }
  void LoadFromLocal() override;
  void SaveToLocal() override;
  static void SetCloudDataToLocalData(const Json& record);
};

}  // namespace tansy
