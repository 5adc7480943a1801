#include "sdk/foundation/bridge/KestrelSdk.h"

#include "base/Errors.h"
#include "base/Log.h"
#include "engine/core/Clock.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"
#include "sdk/foundation/services/RemoteConfigSystem.h"
#include "sdk/foundation/util/GameMessageUtil.h"

namespace tansy::Osprey {

namespace {

constexpr double LongestStartSeconds = 10;
constexpr float SecondsAfterStart = 0.5f;
constexpr int GapAfterBackAd = 2000, GapAfterOtherAds = 60'000;

}  // namespace

std::string KestrelSdk_Android::SupportAddress = "https://example.com/support";

double KestrelSdk::GetCurrentTimeInMills() {
  return static_cast<double>(Clock::Now().Ticks() - DateTime(1970, 1, 1).Ticks()) / static_cast<double>(TimeSpan::TicksPerMillisecond);
}

Routine KestrelSdk_Android::InitAsync() {
  if (std::exchange(hasInit, true)) co_return;
  const DateTime startTime = Clock::UtcNow();
  const auto hasInitSdk = std::make_shared<bool>(false);
  KestrelSdkListener::OnInitialized->Add([hasInitSdk] { *hasInitSdk = true; });
  RemoteConfig::RemoteConfigSystem::Initialize();
  KestrelSdkListener::Instance()->SetEnabled(true);
  co_await NextFrame();
  OpenNativeClass();
  GameMessageUtil::Init();
  co_await Until([hasInitSdk, startTime] { return *hasInitSdk || (Clock::UtcNow() - startTime).TotalSeconds() > LongestStartSeconds; });
  co_await Seconds(SecondsAfterStart);
}

void KestrelSdk_Android::OpenNativeClass() {
  try {
    _class = NativeClass::Open();
    if (!_class) throw UsageError("The device has no service SDK.");
    Call("onCreate");
  } catch (const Error& error) {
    _class = nullptr;
    Log::Error("KestrelSdk Init Error:::\n" + error.StackText() + "\n" + error.Message());
  }
}

NativeValue KestrelSdk_Android::Send(std::string_view method, Arguments arguments) {
  return _class ? _class->CallStatic(method, arguments) : NativeValue();
}

void KestrelSdk_Android::ShowProgressBar() {
  if (!_class) return;
  showBarDisplay = true;
  Call("showProgressBar");
}

void KestrelSdk_Android::HideProgressBar() {
  if (std::exchange(showBarDisplay, false)) Call("hideProgressBar");
}

void KestrelSdk_Android::HelpEngagement(Text, Text) {
  try {
    DisplayUrl("Contact Us", SupportAddress);
  } catch (const std::exception&) {
    // Without a browser there is no form to fill in; the game goes on.
  }
}

// --- Ads -----------------------------------------------------------------------

void KestrelSdk_Android::ShowAd(Text tag) {
  BACK_HOME_AD_TIME = KestrelSdk::GetCurrentTimeInMills();
  KestrelSdkBase::ShowAd(tag);
}

void KestrelSdk_Android::ShowAd(Text tag, FullAdType adType) {
  lastFullAdType = adType;
  BackHomeAdTimeDelta(adType == FullAdType::back ? GapAfterBackAd : GapAfterOtherAds);
  ShowAd(tag);
}

void KestrelSdk_Android::ShowRewardAd(Text tag, int rewardId) {
  BACK_HOME_AD_TIME = KestrelSdk::GetCurrentTimeInMills();
  KestrelSdkListener::ExpectReward();
  KestrelSdkBase::ShowRewardAd(tag, rewardId);
}

void KestrelSdk_Android::OnKill() {
  BACK_HOME_AD_TIME = KestrelSdk::GetCurrentTimeInMills();
  KestrelSdkBase::OnKill();
}

void KestrelSdk_Android::OnPause() {
  KestrelSdkBase::OnPause();
  if (!BACK_HOME_AD_ENABLE) return;
  const double now = KestrelSdk::GetCurrentTimeInMills();
  canShowBackHomeAd = now - BACK_HOME_AD_TIME > homeAdMinDeltaMillisecond;
  if (canShowBackHomeAd) BACK_HOME_AD_TIME = 0;
  pauseTime = now;
}

void KestrelSdk_Android::OnResume() {
  KestrelSdkBase::OnResume();
  // An ad that was asked for during the pause has set the time anew.
  if (!BACK_HOME_AD_ENABLE || !canShowBackHomeAd || BACK_HOME_AD_TIME > 0) return;
  canShowBackHomeAd = false;
  if (KestrelSdk::GetCurrentTimeInMills() - pauseTime > homeAdMinPauseMillisecond) ShowAd(BACK_HOME_ADPOS, FullAdType::back);
}

}  // namespace tansy::Osprey
