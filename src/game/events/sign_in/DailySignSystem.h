#pragma once

#include <cstdint>
#include <string>

#include "base/DateTime.h"
#include "base/OrderedMap.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The player's progress in the sign-in calendar, which gives rewards for seven days. Missed days cost
/// nothing. The day after the seventh claim, the calendar starts again. Days begin at 00:00 UTC.
///
/// The calendar can't be opened, but its record is kept, here and in the cloud. Unused by this game.
class DailySignSystem : public Singleton<DailySignSystem> {
 public:
  static constexpr const char* SaveKey_DailySign_Day = "SaveKey_DailySin_Day";
  static constexpr const char* SaveKey_DailySign_Date = "SaveKey_DailySin_Date";

  /// The day whose reward comes with the next claim; 8 after the last claim.
  int32_t signDay = 1;
  /// The time of the last claim.
  DateTime dailySign_Date = DateTime::Min;

  void Init();
  void LoadSignIn();
  bool IsOpen() const { return false; }
  bool NeedAutoShow();
  // Whether the calendar may open by itself.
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
  /// The date of the last claim, ignoring claims that a wrong clock has dated in the future.
  DateTime LastClaimDate() const;
  void BeginAnewIfOver();

  bool isLoadData = false;
  /// The claim before `dailySign_Date`. It counts if the clock was ahead at the last one.
  DateTime claimBefore_ = DateTime::Min;
};

}  // namespace tansy
