#pragma once

#include <deque>
#include <string>

#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/core/Component.h"
#include "sdk/foundation/bridge/KestrelSdkTypes.h"

namespace tansy::Osprey {

/// Receives the messages of the phone's service SDK, and raises one of the events below for each. The SDK
/// sends its messages to the scene object "KestrelSdkListener", each with the name of a method and one text.
/// If an event has no handler, the message is lost. Only in-app messages and deep links are stored. Also
/// tells the SDK when the app is paused, resumed and closed.
class KestrelSdkListener : public Component {
 public:
  /// Returns the listener in the scene, or creates one that survives scene loads.
  static Ref<KestrelSdkListener> Instance();

  template <class... Arguments>
  using Event = RunState<Multicast<Arguments...>>;
  using TextEvent = Event<const std::string&>;

  /// Raised when something happens to an ad. Arguments: what happened; the reward's id, or -1 without a
  /// reward; the tag of the ad's placement; the kind of ad (1 full-screen, 2 rewarded video, 3 banner, 4
  /// icon, 5 native, -1 unknown). May be raised twice for one reward. The handler must grant the reward only
  /// once.
  static inline Event<AdEventType, int, const std::string&, int> OnAdEvent;
  static void ClearOnAdEvent() { OnAdEvent->Clear(); }
  static inline TextEvent OnAdLoaded;
  static inline Event<> OnResumeAdEvent;

  static inline Event<> OnInitialized, OnRemoteConfigPrepared, OnPauseGameMusic, OnResumeGameMusic,
      OnCrossPromotionDisplayed, OnGameCenterLoginFailureEvent;
  static inline TextEvent OnGameMessage;
  static inline TextEvent OnFirestoreConnected, OnFirestoreConnectError, OnFirestoreUnlinked,
      OnFirestoreUnlinkedError, OnFirestoreReadData, OnFirestoreReadFail, OnFirestoreUpdateSuccess,
      OnFirestoreUpdateFail, OnFirestoreSetSuccess, OnFirestoreSetFail, OnFirestoreLinkError,
      OnFirestoreMergeSuccess, OnFirestoreMergeFail, OnFirestoreSnapshot;
  static inline TextEvent OnCloudFunctionResult, OnCloudFunctionFailed;
  static inline TextEvent OnChatMessage, OnChatMessageChanged, OnChatMessageRemoved;
  static inline TextEvent OnSignInSuccess, OnSignInFailed, OnReceiveIdCardVerifiedResult,
      OnReceiveServerExtra, OnReceiveNotificationData, OnSavedGameRead, OnSaveGameSuccess, OnShareSuccess,
      OnInAppMessageEvent, OnGetMoreGames, OnLoadingPromotion, OnOfferwallAdCredited, OnInvitedPlayerData,
      SignInAppleSuccess, SignInAppleFailure, OnLoginAppleSuccess, OnLoginAppleFailed,
      OnGameCenterLoginSuccessEvent;
  static inline TextEvent OnInAppMessageDisplayed, OnDeepLinkReceived;

  static inline Event<NetworkStatus> OnNetworkChangedEvent;
  /// Raised with a server's response that the SDK passes on. Arguments: a code from the SDK; whether the
  /// request succeeded; the text of the response. Unused by this game.
  static inline Event<int, bool, const std::string&> OnReceiveServerResult;
  static inline Event<bool, int, const std::string&> OnCacheUrlResult;
  /// Raised with the result of a request for a leaderboard. Arguments: whether a score was submitted (true)
  /// or a list was loaded (false); whether the request succeeded; the leaderboard's tag; the loaded data.
  static inline Event<bool, bool, const std::string&, const std::string&> OnLeaderBoardEvent;
  static inline Event<SnsEventType, int> OnSNSEvent;
  static inline Event<GoogleEventType> OnSilentLoginGoogleEvent, OnLogoutGoogleEvent;
  static inline Event<GoogleEventType, const std::string&> OnLoginGoogleEvent, OnUpdateLeaderBoardEvent,
      OnUpdateAchievementEvent;

  /// In-app messages that arrived while `OnInAppMessageDisplayed` had no handler, oldest first. The code that
  /// adds a handler must take them out and handle them.
  static inline RunState<std::deque<std::string>> inAppMessageDisplayed_DelayDisplay;
  /// The last deep link (a link that has opened the game) that arrived while `OnDeepLinkReceived` had no
  /// handler.
  std::string DeepLinkReceivedData;

  void OnCreate() override;
  void OnAppPause(bool paused) override;
  void OnAppFocus(bool focused) override;
  void OnAppQuit() override;
  void OnNativeMessage(const std::string& method, const std::string& text) override;

 private:
  static inline RunState<Ref<KestrelSdkListener>> _instance;
};

}  // namespace tansy::Osprey
