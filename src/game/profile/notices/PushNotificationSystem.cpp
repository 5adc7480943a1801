#include "game/profile/notices/PushNotificationSystem.h"

#include <algorithm>
#include <array>
#include <set>

#include "base/Format.h"
#include "base/Random.h"
#include "engine/assets/Texts.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

struct Notice {
  const char* key;
  const char* title;
  /// Key of the notification's translated text. If the key contains "{0}", the text has several variants.
  /// "{0}" is then replaced by a random number from 1 to `texts`.
  const char* text;
  int texts;
  int (*seconds)();
};
const std::array Notices = {
    Notice{PushNotificationSystem::key_EnergyFull, "Obj/push/energy/title", "Obj/push/energy/desc", 1,
           [] { return Currencies::ReturnRecoveryEnergyTime(); }},
    Notice{PushNotificationSystem::key_ChargeOver, "Obj/push/cooldown/title", "Obj/push/cooldown/desc{0}", 2,
           [] { return MergeLevelManager::Instance().ReturnCurrentChargeOverTime(); }},
    Notice{PushNotificationSystem::key_OpenBox, "Obj/push/box/title", "Obj/Notice/BoxOpen/Text{0}", 2,
           [] { return MergeLevelManager::Instance().ReturnCurrentBoxOpenTime(); }},
};

}  // namespace

void PushNotificationSystem::InitSystem() {
  LoadData();
  // The planned notifications, sorted by time. The loop below counts those that the phone has already shown.
  // It needs this order, because `pushCountToday` starts at 0 again with each new day.
  std::set<std::pair<DateTime, std::string>> planned;
  for (const auto& [key, time] : pushDataDic) planned.emplace(time, key);
  for (const auto& [time, key] : planned) {
    if (time <= TimerSystem::UtcNow()) {
      BeginDay(time);
      ++pushCountToday;
    }
    Osprey::KestrelSdk::Instance().CancelLocalNotification(key);
  }
  pushDataDic.Clear();
}

void PushNotificationSystem::LoadData() {
  isLoaded_ = true;
  pushCountToday = SaveUtils::GetInt(Consts::SaveKey_Push_Count);
  DateTime::TryParse(SaveUtils::GetString(Consts::SaveKey_Push_CurTime), ZoneIfNone::Utc, curTime);
  const CustomJSONObject planned =
      CustomJSON::Deserialize(SaveUtils::GetString(Consts::SaveKey_Push_KeyList), true);
  for (const auto& [key, value] : planned.Entries()) {
    DateTime time;
    if (DateTime::TryParse(value.ToString(), ZoneIfNone::Utc, time)) pushDataDic.Set(key, time);
  }
}

void PushNotificationSystem::PushNotification() {
  // If the player leaves the game while it is still starting, the saved data isn't loaded yet. Load it now.
  if (!isLoaded_) InitSystem();
  // If this function is called again before the player has returned to the game, the notifications of the
  // previous call are still planned. Cancel them, since all notifications are planned again below.
  for (const auto& [key, time] : pushDataDic) Osprey::KestrelSdk::Instance().CancelLocalNotification(key);
  pushDataDic.Clear();
  FindAllCanPush();
  leftPushCount = ReturnLeftPushCount();
  RefreshNeedPushData();
  TryPush();
  SaveData();
}

void PushNotificationSystem::FindAllCanPush() {
  allDic.Clear();
  for (const Notice& notice : Notices)
    if (const int seconds = notice.seconds(); seconds > 0)
      allDic.Set(notice.key, TimerSystem::UtcNow().AddSeconds(seconds));
}

int PushNotificationSystem::ReturnLeftPushCount() const {
  const bool isToday = curTime.UtcDate() == TimerSystem::UtcNow().UtcDate();
  return isToday ? maxPushCount - pushCountToday : maxPushCount;
}

void PushNotificationSystem::RefreshNeedPushData() {
  OrderedMap<std::string, DateTime> candidates = allDic;
  const bool isTooMany = static_cast<int>(allDic.Count()) > leftPushCount;
  while (static_cast<int>(pushDataDic.Count()) < leftPushCount && !candidates.Empty()) {
    const auto [key, time] = candidates.EntryAt(isTooMany ? Random::Index(candidates.Count()) : 0);
    pushDataDic.Set(key, time);
    candidates.Remove(key);
  }
}

void PushNotificationSystem::TryPush() {
  for (const Notice& notice : Notices) {
    const DateTime* const time = pushDataDic.Find(notice.key);
    if (!time) continue;
    const std::string text = Format(notice.text, Random::Int(1, notice.texts));
    const auto seconds = static_cast<int>((*time - TimerSystem::UtcNow()).TotalSeconds());
    Osprey::KestrelSdk::Instance().PushLocalNotification(notice.key, Texts::Get(notice.title),
                                                         Texts::Get(text), seconds, /*interval=*/0,
                                                         /*useSound=*/false, "", "");
  }
}

void PushNotificationSystem::BeginDay(const DateTime& day) {
  if (curTime.UtcDate() == day.UtcDate()) return;
  curTime = day;
  pushCountToday = 0;
}

void PushNotificationSystem::SaveData() {
  BeginDay(TimerSystem::UtcNow());
  CustomJSONObject planned = CustomJSONObject::CreateDict();
  for (const auto& [key, time] : pushDataDic) planned.Add(key, time.GeneralText());
  SaveUtils::SetInt(Consts::SaveKey_Push_Count, pushCountToday);
  SaveUtils::SetString(Consts::SaveKey_Push_CurTime, curTime.GeneralText());
  SaveUtils::SetString(Consts::SaveKey_Push_KeyList, CustomJSON::Serialize(planned, false));
}

}  // namespace tansy
