#pragma once

#include <string>

#include "base/DateTime.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// Which game is promoted to the player now.
class ActivityData_CrossPromotion : public ActivityDataBase {
 public:
  /// `DateTime::Min` when there is no promotion.
  DateTime EndDate;
  std::string PackageID;
  /// The reward for installing it was taken.
  bool Claimed = false;

  int32_t DataVersion() const override { return 1; }
  /// A promotion whose reward was taken is over.
  void LoadFromLocal() override;
  void SaveToLocal() override;
  static Json GetLocalDataForCloudData();
  static void SetCloudDataToLocalData(const Json& record);
};

}  // namespace tansy
