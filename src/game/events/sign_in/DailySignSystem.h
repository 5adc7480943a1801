#pragma once

#include <cstdint>
#include <string>

#include "base/DateTime.h"
#include "base/OrderedMap.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// How far the player is in the calendar that pays for seven days. A missed day costs nothing; a day
/// after the seventh claim it begins anew. Days are those of UTC.
///
/// The calendar isn't open: nothing leads to its panel. What the player has claimed is kept.
class DailySignSystem : public Singleton<DailySignSystem> {
 public:
  static constexpr const char* SaveKey_DailySign_Day = "SaveKey_DailySin_Day";
  static constexpr const char* SaveKey_DailySign_Date = "SaveKey_DailySin_Date";

  /// The day that the next claim pays; 8 after the last.
  int32_t signDay = 1;
  /// The last claim.
  DateTime dailySign_Date = DateTime::Min;

  void Init();
  void LoadSignIn();
  bool IsOpen() const { return false; }
  bool NeedAutoShow();
  // Whether the calendar may come by itself.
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
