#pragma once

#include <cstdint>
#include <string>

#include "base/DateTime.h"
#include "base/OrderedMap.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The player's progress in the sign-in calendar, which gives a reward on each of seven days. If the player
/// misses a day, they continue with the next reward. The day after the seventh claim, the calendar starts
/// again. Days begin at 00:00 UTC.
///
/// The calendar can't be opened, but its record is kept on the device and in the cloud.
/// Unused while the event is switched off.
class DailySignSystem : public Singleton<DailySignSystem> {
 public:
  static constexpr const char* SaveKey_DailySign_Day = "SaveKey_DailySin_Day";
  static constexpr const char* SaveKey_DailySign_Date = "SaveKey_DailySin_Date";

  /// The number of the next reward, from 1 to 7; 8 if all rewards are claimed.
  int32_t signDay = 1;
  /// The time of the last claim.
  DateTime dailySign_Date = DateTime::Min;

  void Init();
  void LoadSignIn();
  bool IsOpen() const { return false; }
  /// Always returns false, so that the calendar doesn't open automatically.
  bool NeedAutoShow();
  /// Returns whether the calendar has not opened automatically yet. `SetIsNYOpen` saves that it has.
  bool GetIsNYOpen() const;
  void SetIsNYOpen() const;

  bool CanClaim();
  bool IsClaimedToday();
  int32_t GetCurrentSignInDay();
  void SignInNow();
  void SaveSignDay() const;

  OrderedMap<std::string, std::string> GetSaveDataToFirestore();
  void SetSaveDataFromFirestore(const OrderedMap<std::string, std::string>& record);

 private:
  void BeginAnewIfOver();

  bool isLoadData = false;
};

}  // namespace tansy
