#pragma once

#include <vector>

#include "base/DateTime.h"
#include "base/Members.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// How far the player has come in the ring of gifts in one of its windows.
struct CycleGift2Progress {
  /// Of the pack that can be taken next.
  int32_t currentIndex = 0;
  /// End of the window; `DateTime::Min` before the first.
  DateTime EndDate;

  bool HasBegun() const { return EndDate != DateTime::Min; }
  MEMBERS(CycleGift2Progress, currentIndex, EndDate)
};

/// The progress in the present window, and in those that the player has left.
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
