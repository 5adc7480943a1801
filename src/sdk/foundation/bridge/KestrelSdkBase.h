#pragma once

#include <string>

#include "device/NativeClass.h"
#include "engine/routines/Routine.h"
#include "sdk/foundation/bridge/KestrelSdkTypes.h"

namespace tansy::Osprey {

/// The game's only access to the phone's service SDK, through `KestrelSdk::Instance`. Each function calls a
/// native method by its name, so the names and arguments must match the SDK. Responses that take time arrive
/// at `KestrelSdkListener`. This base class works without an SDK: it stores saved data in `Prefs` and returns
/// fixed values for everything else.
class KestrelSdkBase {
 public:
  using Text = const std::string&;
  virtual ~KestrelSdkBase() = default;

  bool hasInit = false;
  /// Starts the bridge. The routine ends when the SDK is ready, or after a time limit. Later calls do
  /// nothing.
  virtual Routine InitAsync();

  // Functions for the busy indicator and for ads.
  virtual void ShowProgressBar() {}
  virtual void HideProgressBar() {}
  virtual void ShowAd(Text tag) { Call("showFullAd", tag); }
  virtual void ShowAd(Text tag, FullAdType /*adType*/) { ShowAd(tag); }
  bool HasRewardAd() { return Ask("hasRewardAd", false); }
  bool HasRewardedInterstitial() { return false; }
  virtual void ShowRewardAd(Text tag, int rewardId) { Call("showRewardAd", tag, rewardId); }
  void ShowRewardedInterstitial(Text tag, int rewardId) { Call("showRewardedInterstitial", tag, rewardId); }
  /// The game can show an ad when the player comes back after a pause. Sets how many milliseconds must have
  /// passed between the last request for an ad and the pause. If fewer have passed, no ad is shown.
  virtual void BackHomeAdTimeDelta(int /*minAdTimeDelta*/) {}

  // Functions for the chat, for documents in the cloud, and for calls of functions in the cloud. A function
  // for documents uses the player's own document in the collection, unless it takes a `docementId`. The
  // response to an update repeats its `translationId`, so that callers can tell several updates apart.
  void ClubListenChat(Text leagueID, Text url) { Call("listen", url, "chats/" + leagueID); }
  void ReadFirestore(Text collectionName) { Call("readFirestore", collectionName); }
  void ReadFirestore(Text collectionName, Text docementId) {
    Call("readFirestore", collectionName, docementId);
  }
  void SetFirestore(Text collectionName, Text jsonData) {
    if (!jsonData.empty()) Call("setFirestore", collectionName, jsonData);
  }
  void UpdateFirestore(Text collectionName, Text translationId, Text jsonData) {
    Call("updateFirestore", collectionName, translationId, jsonData);
  }
  void SnapshotFirestore(Text collectionName) { Call("snapshotFirestore", collectionName); }
  void CloudFunction(Text funcName, Text funcParamsJson) { Call("cloudfunction", funcName, funcParamsJson); }

  // Functions that read and write saved data, by key.
  void MMRemoveKey(Text key) { Call("mmRemoveKey", key); }
  void MMDeleteAll() { Call("mmClearAll"); }
  bool MMContainsKey(Text key) { return Ask("mmContainsKey", false, key); }
  void MMSetStringValue(Text key, Text value) { Call("mmSetStringValue", key, value); }
  std::string MMGetStringValue(Text key, Text defaultValue) {
    return Ask("mmGetStringValue", defaultValue, key, defaultValue);
  }
  void MMSetIntValue(Text key, int32_t value) { Call("mmSetIntValue", key, value); }
  int32_t MMGetIntValue(Text key, int32_t defaultValue) {
    return Ask("mmGetIntValue", defaultValue, key, defaultValue);
  }
  void MMSetLongValue(Text key, int64_t value) { Call("mmSetLongValue", key, value); }
  int64_t MMGetLongValue(Text key, int64_t defaultValue) {
    return Ask("mmGetLongValue", defaultValue, key, defaultValue);
  }
  void MMSetBoolValue(Text key, bool value) { Call("mmSetBoolValue", key, value); }
  bool MMGetBoolValue(Text key, bool defaultValue) {
    return Ask("mmGetBoolValue", defaultValue, key, defaultValue);
  }

  // Functions that send analytics and error reports.
  void SaveUserAttribute(Text dataJsonString) { Call("saveUserAttribute", dataJsonString); }
  void LogError(Text errorMessage) { Call("logError", errorMessage); }
  void TrackEvent(Text category, Text action, Text label, int value) {
    Call("trackEvent", category, action, label, value);
  }
  void TrackEvent(Text category, Text keyValueData) { Call("trackEvent", category, keyValueData); }
  void TrackMainLine(Text label, int value) { Call("trackMainLine", label, value); }
  void RecordCoreAction(Text label, int count) { Call("recordCoreAction", label, count); }
  void CommitCoreAction(Text label) { Call("commitCoreAction", label); }
  void TrackActivityStart(Text label, Text catalog) { Call("trackActivityStart", label, catalog); }
  void TrackActivityEnd(Text label) { Call("trackActivityEnd", label); }
  void TrackActivityStep(Text label, int value) { Call("trackActivityStep", label, value); }
  void TrackActivityEvent(Text label, Text catalog, float value, bool iap) {
    Call("trackActivityEvent", label, catalog, value, iap);
  }
  void SpendVirtualCurrency(Text label, Text itemid, int value, int currentValue, Text catalog) {
    Call("spendVirtualCurrency", label, itemid, value, currentValue, catalog);
  }
  void EarnVirtualCurrency(Text label, Text itemid, int value, int currentValue) {
    Call("earnVirtualCurrency", label, itemid, value, currentValue);
  }
  void TrackScreenStart(Text label) { Call("trackScreenStart", label); }
  void TrackScreenEnd(Text label) { Call("trackScreenEnd", label); }
  void TrackRetentionStep(int stepId, Text stepName) { TryCall("trackRetentionStep", stepId, stepName); }
  void TrackEngagement(int64_t seconds) { TryCall("trackEngagement", seconds); }

  // Functions that tell the SDK when the app is started, paused, resumed and closed.
  virtual void OnResume() { Call("onResume"); }
  virtual void OnPause() { Call("onPause"); }
  void OnStart() { Call("onStart"); }
  void OnStop() { Call("onStop"); }
  void OnDispose() { Call("onDestroy"); }
  virtual void OnKill() { Call("onKill"); }

  // Functions for other apps, web pages and notifications.
  void CopyText(Text str) { Call("copyText", str); }
  std::string GetPushToken() { return Ask("getPushToken", std::string()); }
  /// Returns the version of the app, such as "1.2.0".
  std::string AppVersion() { return GetConfig(9); }
  std::string GetConfig(int configId) { return Ask("getConfig", std::string("_"), configId); }
  /// Opens the page of an app in the app store.
  void GetApp(Text packageName) { Call("getApp", packageName); }
  void DisplayUrl(Text title, Text url) { Call("displayUrl", title, url); }
  virtual void HelpEngagement(Text /*uid*/, Text /*userInfoJson*/) {}
  /// Schedules a notification that appears in `pushTime` seconds. `interval` is a `LocalPushType`: how often
  /// the notification is repeated, or 0 to show it once.
  void PushLocalNotification(Text key, Text title, Text content, int pushTime, int interval, bool useSound,
                             Text soundName, Text userInfo) {
    Call("pushLocalMessage", key, title, content, pushTime, interval, useSound, soundName, userInfo);
  }
  void CancelLocalNotification(Text key) { Call("cancelLocalMessage", key); }
  bool CheckAppInstalled(Text packageName) { return TryAsk("checkAppInstalled", false, packageName); }
  void OpenPromoteUrl(Text pkgNameOrAppstoreId, Text Url) {
    TryCall("openPromoteUrl", pkgNameOrAppstoreId, Url);
  }
  void OpenUrl(Text Url) { TryCall("openUrl", Url); }
  void CrossPromotionResPrepared() { TryCall("crossPromotionResPrepared"); }
  void CrossPromotionFinished() { TryCall("crossPromotionFinished"); }

  // Functions that read values that the developers configure remotely.
  int32_t GetRemoteConfigInt(Text remoteKey) { return Ask("getRemoteConfigInt", int32_t{0}, remoteKey); }
  std::string GetRemoteConfigString(Text remoteKey) {
    return Ask("getRemoteConfigString", std::string(), remoteKey);
  }
  std::string GetProductSegment() { return TryAsk("getProductSegment", std::string("default")); }

  // Functions for the leaderboards and achievements of Google Play.
  void DisplayLeaderboards() { Call("showGoogleLeaderBoards"); }
  void DisplayArchievements() { Call("showGoogleAchievements"); }
  void UpdateArchievement(Text achievementId, int step) {
    Call("updateGoogleAchievement", achievementId, step);
  }
  void UpdateLeaderboard(Text learderboardId, int64_t score) {
    Call("updateGoogleLeaderBoard", learderboardId, score);
  }

  // Functions for the player's account, and for the providers that it is linked to.
  virtual std::string GetFirebaseUserId() { return "DEFAULT_USERID"; }
  virtual std::string GetProviderLinkedDisplayName(Text providerId);
  bool IsProviderLinked(Text providerId) { return TryAsk("isProviderLinked", false, providerId); }
  bool IsAnonymous() { return TryAsk("isAnonymous", false); }
  bool CanUnlink(Text providerId) { return TryAsk("canUnlink", false, providerId); }
  void UnlinkProvider(Text providerId) { TryCall("unlinkProvider", providerId); }
  void SignIn() { TryCall("signIn"); }
  void SetSignInProvider(Text providerId, Text email, Text password) {
    TryCall("setSignInProvider", providerId, email, password);
  }
  void SignInWithPlayGames() { TryCall("signInWithPlayGames"); }
  void SignInWithFacebook() { TryCall("signInWithFacebook"); }
  void SignInWithEmailAndPassword(Text email, Text password) {
    TryCall("signInWithEmailAndPassword", email, password);
  }

  // `SignInWithApple` and `SignInWithGameCenter` have no effect, because only Apple's devices offer them.
  void SignInWithApple() {}
  void SignInWithGameCenter() {}
  void SignOutFirestore() { Call("signOutFirestore"); }

 protected:
  using Arguments = std::initializer_list<NativeValue>;
  /// Calls a native method. Returns an empty value if there is no response, so that the caller's fallback
  /// applies.
  virtual NativeValue Send(std::string_view method, Arguments arguments);

  template <class... Values>
  void Call(std::string_view method, const Values&... values) {
    Send(method, {NativeValue(values)...});
  }
  template <class Result, class... Values>
  Result Ask(std::string_view method, const Result& fallback, const Values&... values) {
    const NativeValue answer = Send(method, {NativeValue(values)...});
    const Result* const result = std::get_if<Result>(&answer);
    return result ? *result : fallback;
  }
  /// Calls a native method like `Call`, but ignores exceptions, so that a failure doesn't stop the game.
  template <class... Values>
  void TryCall(std::string_view method, const Values&... values) {
    TryAsk(method, false, values...);
  }
  /// Calls a native method and returns its response like `Ask`, but also returns `fallback` after an
  /// exception, so that a failure doesn't stop the game.
  template <class Result, class... Values>
  Result TryAsk(std::string_view method, const Result& fallback, const Values&... values) {
    try {
      return Ask(method, fallback, values...);
    } catch (const std::exception&) {
      return fallback;
    }
  }
};

/// A bridge for devices without the SDK. It only has the functions of the base class. Unused by this game.
class KestrelSdk_WebGL : public KestrelSdkBase {};

}  // namespace tansy::Osprey
