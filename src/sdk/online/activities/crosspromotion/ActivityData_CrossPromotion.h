#pragma once

#include <string>

#include "base/DateTime.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// The game that is currently promoted to the player.
class ActivityData_CrossPromotion : public ActivityDataBase {
 public:
  /// `DateTime::Min` when there is no promotion.
  DateTime EndDate;
  std::string PackageID;
  /// Whether the reward for installing the game was claimed.
  bool Claimed = false;

  int32_t DataVersion() const override { return 1; }
  /// A promotion whose reward was claimed is over.
  void LoadFromLocal() override;
  void SaveToLocal() override;
  static Json GetLocalDataForCloudData();
  static void SetCloudDataToLocalData(const Json& record);
};

}  // namespace tansy
