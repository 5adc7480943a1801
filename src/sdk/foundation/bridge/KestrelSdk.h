#pragma once

#include <functional>

#include "base/RunState.h"
#include "sdk/foundation/bridge/KestrelSdkBase.h"

namespace tansy::Osprey {

/// The bridge to the service SDK of this device.
class KestrelSdk_Android : public KestrelSdkBase {
 public:
  Routine InitAsync() override;
  /// Starts the bridge without waiting for the SDK, and calls `done` half a second later. If the bridge was
  /// already started, calls `done` immediately.
  void Init(std::function<void()> done = nullptr);

  void ShowProgressBar() override;
  /// Hides the progress bar if it is shown.
  void HideProgressBar() override;

  void ShowAd(Text tag) override;
  void ShowAd(Text tag, FullAdType adType) override;
  void ShowRewardAd(Text tag, int rewardId) override;
  void BackHomeAdTimeDelta(int minAdTimeDelta) override { homeAdMinDeltaMillisecond = minAdTimeDelta; }
  void OnPause() override;
  void OnResume() override;
  void OnKill() override;
  void HelpEngagement(Text uid, Text userInfoJson) override;
  std::string GetFirebaseUserId() override { return TryAsk("getFirebaseUserId", std::string()); }
  std::string GetProviderLinkedDisplayName(Text providerId) override {
    return TryAsk("getProviderLinkedDisplayName", std::string(), providerId);
  }

  /// The URL of the support contact form; empty if there is none.
  static std::string SupportAddress;

 protected:
  NativeValue Send(std::string_view method, Arguments arguments) override;

  // The ad after a pause: a full-screen ad when the player comes back to the game, unless another ad was
  // requested shortly before. This game leaves it switched off. Times are in milliseconds.
  static constexpr const char* BACK_HOME_ADPOS = "custom";
  /// Only a pause that is longer than this is followed by an ad.
  static constexpr int homeAdMinPauseMillisecond = 1000;
  bool BACK_HOME_AD_ENABLE = false;
  /// When an ad was last requested. If an ad may follow the pause, `OnPause` sets this time to 0, so that
  /// `OnResume` notices whether another ad was requested during the pause.
  double BACK_HOME_AD_TIME = 0;
  /// Whether an ad may follow the pause, because the last ad was requested long enough before it.
  bool canShowBackHomeAd = false;
  /// An ad may only follow the pause if the last ad was requested longer than this before the pause.
  int homeAdMinDeltaMillisecond = 1000;
  FullAdType lastFullAdType = FullAdType::none;
  double pauseTime = 0;

 private:
  void BeginStart();
  void OpenNativeClass();

  /// The SDK's native class, which receives all calls to the SDK. If it isn't open yet or couldn't be opened,
  /// it is nullptr, and the calls have no effect.
  std::shared_ptr<NativeClass> _class;
  bool wasOpened_ = false;

  bool showBarDisplay = false;
};

/// Gives access to the bridge to the service SDK. Each game session has one bridge.
class KestrelSdk {
 public:
  using FullAdType = Osprey::FullAdType;
  using LocalPushType = Osprey::LocalPushType;
  using AdEventType = Osprey::AdEventType;
  using NetworkStatus = Osprey::NetworkStatus;
  using GoogleEventType = Osprey::GoogleEventType;
  using SnsEventType = Osprey::SnsEventType;

  static KestrelSdkBase& Instance() { return *_instance; }
  /// Returns the milliseconds since 1 January 1970, by the device's clock in local time.
  static double GetCurrentTimeInMills();

 private:
  static inline RunState<KestrelSdk_Android> _instance;
};

}  // namespace tansy::Osprey
