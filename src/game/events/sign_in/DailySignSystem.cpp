/*
 * Keeps the number of the next reward and the date of the last claim, and saves both on the
 * device. The claim methods and the cloud methods call Init first, which loads the record once.
 * Whether a claim is possible depends on the UTC day of the server's time. SignInNow itself checks
 * nothing, so a caller has to ask CanClaim before it.
 */
#include "game/events/sign_in/DailySignSystem.h"

#include "base/Numbers.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

constexpr const char* PopUpKey = "DailyIsNYOpen";
constexpr int32_t Days = 7;

DateTime Today() { return TimerSystem::ServerUtcNow().UtcDate(); }

}  // namespace

void DailySignSystem::Init() {
  if (!isLoadData) LoadSignIn();
}

void DailySignSystem::LoadSignIn() {
  isLoadData = true;
  signDay = SaveUtils::GetInt(SaveKey_DailySign_Day, 1);
  dailySign_Date = DateTime::Min;
  // Without a readable date the saved day is worth nothing either, so the calendar starts at day
  // 1.
  if (!DateTime::TryParse(SaveUtils::GetString(SaveKey_DailySign_Date), ZoneIfNone::Utc, dailySign_Date)) {
    signDay = 1;
    SaveSignDay();
  }
  BeginAnewIfOver();
}

void DailySignSystem::BeginAnewIfOver() {
  // After the seventh claim signDay is 8. For the rest of that UTC day the date equals today and
  // the 8 stays; on the next day both tests fail and the count returns to 1.
  if (signDay <= Days || dailySign_Date.UtcDate() >= Today()) return;
  signDay = 1;
  SaveSignDay();
}

bool DailySignSystem::NeedAutoShow() {
  Init();
  return false;
}

bool DailySignSystem::GetIsNYOpen() const { return SaveUtils::GetBool(PopUpKey, true); }
void DailySignSystem::SetIsNYOpen() const { SaveUtils::SetBool(PopUpKey, false); }

bool DailySignSystem::CanClaim() {
  Init();
  BeginAnewIfOver();
  return dailySign_Date.UtcDate() < Today();
}

bool DailySignSystem::IsClaimedToday() {
  Init();
  BeginAnewIfOver();
  return dailySign_Date.UtcDate() == Today();
}

int32_t DailySignSystem::GetCurrentSignInDay() {
  Init();
  return signDay;
}

void DailySignSystem::SignInNow() {
  Init();
  // From here on signDay names the next reward, so a caller who needs the claimed day must read it
  // before.
  ++signDay;
  dailySign_Date = TimerSystem::ServerUtcNow();
  SaveSignDay();
}

void DailySignSystem::SaveSignDay() const {
  SaveUtils::SetString(SaveKey_DailySign_Date, dailySign_Date.UtcDate().GeneralTextWithoutOffset());
  SaveUtils::SetInt(SaveKey_DailySign_Day, signDay);
}

OrderedMap<std::string, std::string> DailySignSystem::GetSaveDataToFirestore() {
  Init();
  return {{SaveKey_DailySign_Date, dailySign_Date.UtcDate().GeneralTextWithoutOffset()},
          {SaveKey_DailySign_Day, std::to_string(signDay)}};
}

void DailySignSystem::SetSaveDataFromFirestore(const OrderedMap<std::string, std::string>& record) {
  // Load first, so that a field that the record lacks keeps its local value and a later Init can't
  // overwrite what is restored here.
  Init();
  if (const std::string* const date = record.Find(SaveKey_DailySign_Date))
    DateTime::TryParse(*date, ZoneIfNone::Utc, dailySign_Date);
  if (const std::string* const day = record.Find(SaveKey_DailySign_Day)) TryParseInt32(*day, signDay);
  SaveSignDay();
}

}  // namespace tansy
