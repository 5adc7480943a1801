#pragma once

#include <deque>
#include <string>

#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/core/Component.h"
#include "sdk/foundation/bridge/KestrelSdkTypes.h"

namespace tansy::Osprey {

/// Hears the phone's service SDK. The SDK calls methods of the scene object
/// "KestrelSdkListener" by name, with one text; each becomes one of the events
/// below. A message whose event nobody handles is dropped unread. Also tells the
/// SDK when the application is paused, resumed and closed.
class KestrelSdkListener : public Component {
 public:
  /// The one in the scene, or a new one that survives scene loads.
  static Ref<KestrelSdkListener> Instance();

  template <class... Arguments>
  using Event = RunState<Multicast<Arguments...>>;
  using TextEvent = Event<const std::string&>;

  /// What happened, the reward's id (-1 for none), the placement's tag, and the
  /// ad's kind: 1 full-screen, 2 rewarded video, 3 banner, 4 icon, 5 native, -1 unknown.
  /// Two messages may report one reward, and each is raised: whoever asked for the ad
  /// pays once.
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
  /// A code, whether it went well, and the answer.
  static inline Event<int, bool, const std::string&> OnReceiveServerResult;
  static inline Event<bool, int, const std::string&> OnCacheUrlResult;
  /// Whether a score was sent or a list loaded, whether it went well, the tag, the data.
  static inline Event<bool, bool, const std::string&, const std::string&> OnLeaderBoardEvent;
  static inline Event<SnsEventType, int> OnSNSEvent;
  static inline Event<GoogleEventType> OnSilentLoginGoogleEvent, OnLogoutGoogleEvent;
  static inline Event<GoogleEventType, const std::string&> OnLoginGoogleEvent, OnUpdateLeaderBoardEvent,
      OnUpdateAchievementEvent;

  /// In-app messages that came while nobody listened, the oldest first. Whoever
  /// begins to listen takes them out.
  static inline RunState<std::deque<std::string>> inAppMessageDisplayed_DelayDisplay;
  /// The last deep link that came while nobody listened.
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
