/*
 * Starts the bridge to the native service SDK, passes calls to it, and decides whether an ad
 * follows a pause. `InitAsync` or `Init`, whichever comes first, adds the listeners and then opens
 * the native class. From then on, the base class's functions reach the SDK through `Send`, which
 * returns an empty value while no class is open. The ad functions, `OnPause` and `OnResume` share
 * `BACK_HOME_AD_TIME`, which is both a time and a marker.
 */
#include "sdk/foundation/bridge/KestrelSdk.h"

#include "base/Errors.h"
#include "base/Log.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"
#include "sdk/foundation/services/RemoteConfigSystem.h"
#include "sdk/foundation/util/GameMessageUtil.h"

namespace tansy::Osprey {

namespace {

constexpr double LongestStartSeconds = 10;
constexpr float SecondsAfterStart = 0.5f;
constexpr int GapAfterBackAd = 2000, GapAfterOtherAds = 60'000;

}  // namespace

std::string KestrelSdk_Android::SupportAddress;

double KestrelSdk::GetCurrentTimeInMills() {
  return static_cast<double>(Clock::Now().Ticks() - DateTime(1970, 1, 1).Ticks()) /
         static_cast<double>(TimeSpan::TicksPerMillisecond);
}

Routine KestrelSdk_Android::InitAsync() {
  if (std::exchange(hasInit, true)) co_return;
  const double startTime = Clock::RealTime();
  // The flag is shared with the handler, because the SDK may answer after the time limit, when
  // this routine and its local variables are gone.
  const auto hasInitSdk = std::make_shared<bool>(false);
  KestrelSdkListener::OnInitialized->Add(this, [hasInitSdk] { *hasInitSdk = true; });
  BeginStart();
  co_await NextFrame();
  OpenNativeClass();
  // The condition is stored in a variable, because GCC 12 destroys the captures of a lambda twice if the
  // lambda stands within a co_await.
  const std::function<bool()> isOver = [hasInitSdk, startTime] {
    // The time limit lets the game start even if the SDK never reports that it is ready.
    return *hasInitSdk || Clock::RealTime() - startTime > LongestStartSeconds;
  };
  co_await Until(isOver);
  co_await Seconds(SecondsAfterStart);
}

void KestrelSdk_Android::Init(std::function<void()> done) {
  // `done` is also called at once if `InitAsync` has started but is still waiting for the SDK.
  if (std::exchange(hasInit, true)) {
    if (done) done();
    return;
  }
  BeginStart();
  OpenNativeClass();
  After(SecondsAfterStart * 1000, [done = std::move(done)] {
    if (done) done();
  });
}

void KestrelSdk_Android::BeginStart() {
  // All listeners are added before the SDK can send its first message.
  GameMessageUtil::Init();
  RemoteConfig::RemoteConfigSystem::Initialize();
  KestrelSdkListener::Instance()->SetEnabled(true);
}

void KestrelSdk_Android::OpenNativeClass() {
  // Set even if opening fails, so that `Send` warns about the store only before the first attempt.
  wasOpened_ = true;
  try {
    _class = NativeClass::Open();
    if (!_class) throw UsageError("The device has no service SDK.");
    // This call goes through `Send`, so `_class` must already be set. If it throws, the class is
    // dropped again and later calls have no effect.
    Call("onCreate");
  } catch (const std::exception& error) {
    _class = nullptr;
    const auto* const known = dynamic_cast<const Error*>(&error);
    Log::Error("KestrelSdk Init Error:::\n" + (known ? known->StackText() : "") + "\n" + error.what());
  }
}

NativeValue KestrelSdk_Android::Send(std::string_view method, Arguments arguments) {
  if (_class) return _class->CallStatic(method, arguments);
  if (!wasOpened_ && method.starts_with("mm"))
    Log::Warning("[KestrelSdk] " + std::string(method) + " " +
                 TextOf(arguments.size() ? *arguments.begin() : NativeValue()) +
                 ": the store can't be read or written before the bridge has started.");
  // Error reports are written to the log if there is no SDK.
  if (method == "logError") Log::Error(std::get<std::string>(*arguments.begin()));
  return {};
}

void KestrelSdk_Android::ShowProgressBar() {
  // Without a class the flag stays false, so `HideProgressBar` sends nothing either.
  if (!_class) return;
  showBarDisplay = true;
  Call("showProgressBar");
}

void KestrelSdk_Android::HideProgressBar() {
  if (std::exchange(showBarDisplay, false)) Call("hideProgressBar");
}

void KestrelSdk_Android::HelpEngagement(Text, Text) {
  if (SupportAddress.empty()) return;
  try {
    DisplayUrl("Contact Us", SupportAddress);
  } catch (const std::exception&) {
    // If no browser can be opened, the player doesn't see the contact form, but the game continues.
  }
}

// --- Ads -----------------------------------------------------------------------

void KestrelSdk_Android::ShowAd(Text tag) {
  BACK_HOME_AD_TIME = KestrelSdk::GetCurrentTimeInMills();
  KestrelSdkBase::ShowAd(tag);
}

void KestrelSdk_Android::ShowAd(Text tag, FullAdType adType) {
  lastFullAdType = adType;
  // The gap applies to the next pause. After an ad of type `back`, a pause 3000 ms later may be
  // followed by another ad, as 3000 > 2000; after other types it may not, as 3000 < 60,000.
  BackHomeAdTimeDelta(adType == FullAdType::back ? GapAfterBackAd : GapAfterOtherAds);
  ShowAd(tag);
}

void KestrelSdk_Android::ShowRewardAd(Text tag, int rewardId) {
  BACK_HOME_AD_TIME = KestrelSdk::GetCurrentTimeInMills();
  KestrelSdkBase::ShowRewardAd(tag, rewardId);
}

void KestrelSdk_Android::OnKill() {
  // A time above 0 also keeps `OnResume` from showing an ad.
  BACK_HOME_AD_TIME = KestrelSdk::GetCurrentTimeInMills();
  KestrelSdkBase::OnKill();
}

void KestrelSdk_Android::OnPause() {
  KestrelSdkBase::OnPause();
  if (!BACK_HOME_AD_ENABLE) return;
  const double now = KestrelSdk::GetCurrentTimeInMills();
  // If no ad was requested yet, the time is 0 and the difference is huge, so an ad may follow.
  canShowBackHomeAd = now - BACK_HOME_AD_TIME > homeAdMinDeltaMillisecond;
  if (canShowBackHomeAd) BACK_HOME_AD_TIME = 0;
  pauseTime = now;
}

void KestrelSdk_Android::OnResume() {
  KestrelSdkBase::OnResume();
  // Show no ad if another ad was requested during the pause. `BACK_HOME_AD_TIME` is above 0 in this case.
  if (!BACK_HOME_AD_ENABLE || !canShowBackHomeAd || BACK_HOME_AD_TIME > 0) return;
  canShowBackHomeAd = false;
  // After a shorter pause no ad is shown, and the time stays 0, so the next pause qualifies again.
  if (KestrelSdk::GetCurrentTimeInMills() - pauseTime > homeAdMinPauseMillisecond)
    ShowAd(BACK_HOME_ADPOS, FullAdType::back);
}

}  // namespace tansy::Osprey
