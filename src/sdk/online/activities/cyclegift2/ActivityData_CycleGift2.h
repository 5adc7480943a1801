#pragma once

#include "base/DateTime.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// How far the player has come in the ring of gifts.
class ActivityData_CycleGift2 : public ActivityDataBase {
 public:
  /// Of the pack that can be taken next.
  int32_t currentIndex = 0;
  /// Of the window that this belongs to; `DateTime::Min` before the first.
  DateTime EndDate;

  int32_t DataVersion() const override { return 2; }
  void LoadFromLocal() override;
  void SaveToLocal() override;
  static Json GetLocalDataForCloudData();
  static void SetCloudDataToLocalData(const Json& record);
};

}  // namespace tansy
