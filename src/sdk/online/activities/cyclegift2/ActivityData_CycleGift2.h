#pragma once

#include "base/DateTime.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// The player's progress in the current time window.
class ActivityData_CycleGift2 : public ActivityDataBase {
 public:
  /// The index of the gift that can be taken next.
  int32_t currentIndex = 0;
  /// The end of the time window; `DateTime::Min` if there was none yet.
  DateTime EndDate;

  int32_t DataVersion() const override { return 2; }
  void LoadFromLocal() override;
  void SaveToLocal() override;
  static void SetCloudDataToLocalData(const Json& record);
};

}  // namespace tansy
