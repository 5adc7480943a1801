#pragma once

#include <string>

#include "base/DateTime.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// The current promotion: which game is promoted to the player, until when, and whether they have claimed the
/// reward.
class ActivityData_CrossPromotion : public ActivityDataBase {
 public:
  /// The end of the promotion; `DateTime::Min` if there is none.
  DateTime EndDate;
  std::string PackageID;
  /// Whether the reward for installing the game was claimed.
  bool Claimed = false;

  int32_t DataVersion() const override { return 1; }
  /// Loads the saved promotion. If its reward was claimed, the promotion counts as ended.
  void LoadFromLocal() override;
  void SaveToLocal() override;
  static Json GetLocalDataForCloudData();
  static void SetCloudDataToLocalData(const Json& record);
};

}  // namespace tansy
