#include "game/shell/services/AdManager.h"

#include <memory>
#include <utility>

#include "engine/assets/Texts.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/Terms.h"
#include "game/shell/popups/TextTipSystem.h"
#include "game/shell/tools/ExtensionTool.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/RemoteConfigSystem.h"

namespace tansy {

using Osprey::AdEventType;
using Osprey::KestrelSdk;
using Osprey::KestrelSdkListener;
using Osprey::RemoteConfig::RemoteConfigSystem;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

constexpr const char* RemainKey = Consts::SaveKey_DiscountRemainADTimes;
constexpr const char* StartKey = Consts::SaveKey_DiscountRefreshLastDate;
constexpr const char* TodayKey = Consts::AD_TodayTimes;
constexpr const char* TotalKey = Consts::AD_TotalTimes;
constexpr int32_t UsualBudget = 25;

/// Returns a saved time. If it is in the future, because the device's clock was wrong when the time was
/// saved, saves and returns the current time instead. Without this correction, the player would have to wait
/// too long for new videos.
DateTime ReadMoment(const std::string& key) {
  const DateTime moment = DateTime::FromUtcTicks(SaveUtils::GetLong(key)), now = TimerSystem::ServerUtcNow();
  if (moment <= now) return moment;
  SaveUtils::SetLong(key, now.UtcTicks());
  return now;
}

void Tip(Vec3 position, const char* term) {
  TextTipSystem::Instance().ShowTip(position, Texts::Get(term), TextTipColorType::Yellow);
}

}  // namespace

struct AdManager::Request {
  ADTag tag;
  std::function<void()> completion;
  std::string watchKey;
  /// Whether the ad is a rewarded video. If false, the ad doesn't count against the limit of videos, and the
  /// music isn't paused.
  bool isVideo = true;
  /// Whether the reward was given. Needed because the SDK may report the same reward several times, and also
  /// reports later ads to this listener.
  bool isPaid = false;
};

// --- Showing ads -------------------------------------------------------------------------

void AdManager::PlayAd(Vec3 buttonWorldPos, ADTag tag, std::function<void()> completion,
                       const std::string& watchKey) {
  if (!CanShowAD_Normal()) return Tip(buttonWorldPos, Terms::NoVideo);
  auto& sdk = KestrelSdk::Instance();
  if (!sdk.HasRewardAd()) return Tip(buttonWorldPos, "Obj/Eliminate/NoAD/Text");
  HandleAdEvents({.tag = tag, .completion = std::move(completion), .watchKey = watchKey});
  sdk.ShowRewardAd(EnumText(tag), 1);
}

void AdManager::PlayFullAd(ADTag tag) { KestrelSdk::Instance().ShowAd(EnumText(tag)); }

void AdManager::PlayInterstitial(ADTag tag, std::function<void()> completion, const std::string& watchKey) {
  auto& sdk = KestrelSdk::Instance();
  if (!sdk.HasRewardedInterstitial()) return;
  HandleAdEvents({.tag = tag, .completion = std::move(completion), .watchKey = watchKey, .isVideo = false});
  sdk.ShowRewardedInterstitial(EnumText(tag), 0);
}

void AdManager::HandleAdEvents(Request request) {
  if (*completedCB) KestrelSdkListener::OnAdEvent->Remove(*completedCB);
  const auto asked = std::make_shared<Request>(std::move(request));
  *completedCB = {asked.get(),
                  [asked](AdEventType type, int /*rewardId*/, const std::string& tag, int /*kind*/) {
                    if (type == AdEventType::RewardAdShowFinished) return OnWatched(*asked, tag);
                    if (!asked->isVideo) return;
                    if (type == AdEventType::RewardAdShown || type == AdEventType::AdShown)
                      AudioManager::Instance()->pauseBGM();
                    else if (type == AdEventType::RewardAdClosed || type == AdEventType::AdClosed)
                      AudioManager::Instance()->resumeBGM();
                  }};
  KestrelSdkListener::OnAdEvent->Add(*completedCB);
}

void AdManager::OnWatched(Request& request, const std::string& tag) {
  // The place in the game for which the watched ad was requested. If the SDK reports no place or an unknown
  // one, assume that the ad belongs to `request`.
  ADTag place = ADTag::Default;
  const bool isElsewhere = TryParseEnum(tag, place) && place != ADTag::Default && place != request.tag;
  if (isElsewhere || std::exchange(request.isPaid, true)) return;
  if (request.isVideo) MinusAdTimes();
  SaveADData(request.watchKey);
  if (const auto completion = std::exchange(request.completion, nullptr)) completion();
}

// --- How many videos are left -----------------------------------------------------------------

bool AdManager::CanShowAD_Normal() {
  if (!std::exchange(*hasLoadData, true)) LoadBudget();
  DateTime& start = *refreshLastDateTime;
  if (start.AddHours(1) <= TimerSystem::ServerUtcNow()) {
    const int32_t budget = RemoteConfigSystem::GetRemoteConfig_Int("reward_ads_times");
    start = DateTime::Min;
    *remainDiscountADTimes = budget > 0 ? budget : UsualBudget;
    SaveBudget();
  }
  return *remainDiscountADTimes > 0;
}

void AdManager::MinusAdTimes() {
  --*remainDiscountADTimes;
  if (*refreshLastDateTime == DateTime::Min) *refreshLastDateTime = TimerSystem::ServerUtcNow();
  SaveBudget();
}

void AdManager::LoadBudget() {
  *refreshLastDateTime = ReadMoment(StartKey);
  *remainDiscountADTimes = SaveUtils::GetInt(RemainKey);
}

void AdManager::SaveBudget() {
  if (*refreshLastDateTime == DateTime::Min)
    SaveUtils::DeleteKey(StartKey);
  else
    SaveUtils::SetLong(StartKey, refreshLastDateTime->UtcTicks());
  SaveUtils::SetInt(RemainKey, *remainDiscountADTimes);
}

// --- Counts of watched videos -------------------------------------------------------------------

bool AdManager::TryGetADtWatchData(const std::string& watchKey, DateTime& lastWatchDate, int32_t& todayTimes,
                                   int32_t& totalTimes) {
  LoadADData(watchKey);
  const ADData* data = adDataDict->Find(watchKey);
  const ADData found = data ? *data : ADData();
  lastWatchDate = found.lastWatchDate;
  totalTimes = found.totalWatchTimes;
  todayTimes = ExtensionTool::IsDateBeforeToday(found.lastWatchDate, TimerSystem::ServerUtcNow())
                   ? 0
                   : found.todayWatchTimes;
  return data;
}

void AdManager::LoadADData(const std::string& watchKey) {
  if (watchKey.empty() || adDataDict->Find(watchKey)) return;
  (*adDataDict)[watchKey] = {.adKey = watchKey,
                             .lastWatchDate = ReadMoment(watchKey),
                             .todayWatchTimes = SaveUtils::GetInt(TodayKey + watchKey),
                             .totalWatchTimes = SaveUtils::GetInt(TotalKey + watchKey)};
}

void AdManager::SaveADData(const std::string& watchKey) {
  if (watchKey.empty()) return;
  LoadADData(watchKey);
  ADData& data = (*adDataDict)[watchKey];
  const DateTime now = TimerSystem::ServerUtcNow();
  if (ExtensionTool::IsDateBeforeToday(data.lastWatchDate, now)) data.todayWatchTimes = 0;
  ++data.todayWatchTimes;
  ++data.totalWatchTimes;
  data.lastWatchDate = now;
  SaveUtils::SetLong(watchKey, now.UtcTicks());
  SaveUtils::SetInt(TodayKey + watchKey, data.todayWatchTimes);
  SaveUtils::SetInt(TotalKey + watchKey, data.totalWatchTimes);
}

}  // namespace tansy
