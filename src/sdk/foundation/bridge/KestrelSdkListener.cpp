/*
 * Turns the service SDK's messages, each a method name and a text, into typed events, and reports
 * the app's life cycle to the bridge. `OnNativeMessage` looks up the name in the table from
 * `Messages`, splits the text with `Fields` and passes it to a reader, which raises a static
 * event. Small factories build the readers that differ only in their event, type or kind. A
 * malformed text leads to fallback values or to no event, depending on the reader.
 */
#include "sdk/foundation/bridge/KestrelSdkListener.h"

#include <functional>
#include <unordered_map>

#include "base/Log.h"
#include "base/Numbers.h"
#include "base/Utf.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy::Osprey {

COMPONENT(KestrelSdkListener)

Ref<KestrelSdkListener> KestrelSdkListener::Instance() {
  return FindTheOne(*_instance, {.objectName = "KestrelSdkListener"});
}

void KestrelSdkListener::OnCreate() { KestrelSdk::Instance().OnStart(); }

// Only the start of a pause is reported here. The return to the game is reported by `OnAppFocus`,
// so `OnResume` can also arrive without a pause before it.
void KestrelSdkListener::OnAppPause(bool paused) {
  if (paused) KestrelSdk::Instance().OnPause();
}
void KestrelSdkListener::OnAppFocus(bool focused) {
  if (focused) KestrelSdk::Instance().OnResume();
}
// The SDK is told to stop before it is told that the app is destroyed, in the order of Android's
// own life cycle.
void KestrelSdkListener::OnAppQuit() {
  KestrelSdk::Instance().OnStop();
  KestrelSdk::Instance().OnDispose();
}

// --- Messages --------------------------------------------------------------------

namespace {

using L = KestrelSdkListener;
constexpr const char* DefaultTag = "Default";
// -1 stands for a missing reward or kind, so handlers can tell it from 0, which `Kind` returns for
// a field that isn't a number.
constexpr int NoReward = -1, NoKind = -1, FullScreen = 1, RewardedVideo = 2, Banner = 3;

/// The fields of a message's text, which are separated by "|".
class Fields {
 public:
  // An empty text gives no fields at all rather than one empty field, so that fallbacks such as
  // `Default` apply.
  explicit Fields(const std::string& text)
      : all_(text), fields_(text.empty() ? std::vector<std::string>() : Split(text, "|")) {}

  const std::string& All() const { return all_; }
  size_t Count() const { return fields_.size(); }
  std::string Text(size_t index, const char* fallback = "") const {
    // The fallback replaces only a missing field. A field that is present but empty is returned as
    // it is.
    return index < Count() ? fields_[index] : fallback;
  }
  std::string Tag(size_t index = 0) const { return Text(index, DefaultTag); }
  bool Number(size_t index, int& value) const {
    // Returns false both for a missing field and for one that isn't a number, so readers need just
    // one check.
    return index < Count() && TryParseInt32(fields_[index], value);
  }
  /// Returns a field as a number, such as the kind of an ad. If the field is missing, returns `fallback`. If
  /// it contains anything but a number, returns 0.
  int Kind(size_t index, int fallback) const {
    int value = 0;
    if (index >= Count()) return fallback;
    return Number(index, value) ? value : 0;
  }

 private:
  // Only a reference, so the message's text must outlive this object. `OnNativeMessage` creates
  // the object for a single call, during which the text exists.
  const std::string& all_;
  std::vector<std::string> fields_;
};

using Reader = std::function<void(const Fields&)>;

/// Returns the type of the event which reports that an ad was shown. `kind` is the kind of ad, as in
/// `OnAdEvent`.
AdEventType ShownBy(int kind) {
  if (kind == RewardedVideo) return AdEventType::RewardAdShown;
  // Kinds 3 to 5 share one type, so handlers need the `kind` argument to tell them apart. Other
  // values, including 0 for an unreadable kind, count as full-screen ads.
  return kind >= 3 && kind <= 5 ? AdEventType::AdShown : AdEventType::FullAdShown;
}
// Unlike `ShownBy`, gives kinds 3, 4 and 5 a type of their own. Unknown kinds count as full-screen
// ads here too.
AdEventType ClickedBy(int kind) {
  switch (kind) {
    case 2:
      return AdEventType::RewardAdClicked;
    case 3:
      return AdEventType::BannerAdClicked;
    case 4:
      return AdEventType::IconAdClicked;
    case 5:
      return AdEventType::NativeAdClicked;
    default:
      return AdEventType::FullAdClicked;
  }
}

/// Returns a function that passes a message on to `reader`, but ignores the message while `event` has no
/// handlers.
template <class Event>
Reader When(Event& event, Reader reader) {
  // The event is captured by reference and checked when a message arrives, not when the table is
  // built, so handlers that are added later are noticed.
  return [&event, reader = std::move(reader)](const Fields& fields) {
    if (!event->Empty()) reader(fields);
  };
}

// For messages whose arrival is the whole information; a text that comes with them is ignored.
Reader Raise(L::Event<>& event) {
  return [&event](const Fields&) { event->Raise(); };
}
// Passes on the text unsplit, so a "|" within it, for example in JSON, does no harm.
Reader Raise(L::TextEvent& event) {
  return [&event](const Fields& fields) { event->Raise(fields.All()); };
}
// The kind is fixed by the message's name, so only the tag is read, from the first field.
Reader TagOnly(AdEventType type, int kind) {
  return When(L::OnAdEvent, [=](const Fields& f) { L::OnAdEvent->Raise(type, NoReward, f.Tag(), kind); });
}
// Reads "tag|kind": "shop|3" raises the tag "shop" with kind 3, and "shop" alone gives kind -1.
Reader TagAndKind(AdEventType type) {
  return When(L::OnAdEvent,
              [=](const Fields& f) { L::OnAdEvent->Raise(type, NoReward, f.Tag(), f.Kind(1, NoKind)); });
}
// Reads the fields in the opposite order to `TagAndKind`. With `ShownBy`, "2|shop" raises
// `RewardAdShown` with the tag "shop" and kind 2.
Reader KindAndTag(AdEventType (*typeOf)(int kind)) {
  return When(L::OnAdEvent, [=](const Fields& f) {
    // A single field could be either the kind or the tag, so it is ignored, and the event reports
    // a full-screen ad with the default tag.
    const bool isWhole = f.Count() >= 2;
    const int kind = isWhole ? f.Kind(0, FullScreen) : FullScreen;
    L::OnAdEvent->Raise(typeOf(kind), NoReward, isWhole ? f.Text(1) : DefaultTag, kind);
  });
}
// The whole text becomes the event's third argument, and the last one stays empty. Only
// `ReadLoadedBoard` fills both.
Reader LeaderBoard(bool submit, bool success) {
  return When(L::OnLeaderBoardEvent,
              [=](const Fields& f) { L::OnLeaderBoardEvent->Raise(submit, success, f.All(), ""); });
}
Reader Sns(SnsEventType type) {
  return [=](const Fields&) { L::OnSNSEvent->Raise(type, 0); };
}
/// Returns a reader for a message that contains a result code. If the code is 0, the reader raises
/// `OnSNSEvent` with the type `success`, otherwise with the type `failure`.
Reader SnsResult(SnsEventType success, SnsEventType failure) {
  return When(L::OnSNSEvent, [=](const Fields& f) {
    // Without a readable code neither type is raised, because the result is unknown. "0" means
    // success, and "3" means failure.
    if (int code = 0; f.Number(0, code)) L::OnSNSEvent->Raise(code == 0 ? success : failure, 0);
  });
}
// A missing flag counts as failure, so success is reported only if the SDK sent a flag other than
// "1".
bool IsFailure(const std::string& flag) { return flag.empty() || flag == "1"; }
Reader Google(L::Event<GoogleEventType>& event, GoogleEventType success, GoogleEventType failure) {
  return
      [&event, success, failure](const Fields& f) { event->Raise(IsFailure(f.All()) ? failure : success); };
}
// Reads "id|flag": "board|0" raises `success` with "board", and "board|1" raises `failure` with
// "board". If the flag is missing, the ID is replaced by "-1".
Reader GoogleUpdate(L::Event<GoogleEventType, const std::string&>& event, GoogleEventType success,
                    GoogleEventType failure) {
  return [&event, success, failure](const Fields& f) {
    if (f.Count() < 2)
      event->Raise(failure, "-1");
    else
      event->Raise(IsFailure(f.Text(1)) ? failure : success, f.Text(0));
  };
}

// Reads "code|rewardId|tag", where code 0 means that the reward was earned: "0|7|shop" raises
// `RewardAdShowFinished` with reward 7 and the tag "shop". With another code the event still
// carries the reward's ID, but its type is `RewardAdShowFailed`.
void ReadReward(const Fields& f) {
  int ok = 0, rewardId = 0;
  // A message that is too short is reported as a failure, so that handlers get an answer. One with
  // unreadable numbers raises nothing.
  if (f.Count() < 2)
    L::OnAdEvent->Raise(AdEventType::RewardAdShowFailed, NoReward, DefaultTag, RewardedVideo);
  else if (!f.Number(0, ok) || !f.Number(1, rewardId))
    return;
  else
    L::OnAdEvent->Raise(ok == 0 ? AdEventType::RewardAdShowFinished : AdEventType::RewardAdShowFailed,
                        rewardId, f.Tag(2), RewardedVideo);
}
// Here the tag comes first and there is no result code, as the message itself means success.
// "shop|7" gives reward 7, and "shop" alone gives `NoReward`.
void ReadAdReward(const Fields& f) {
  L::OnAdEvent->Raise(AdEventType::RewardAdShowFinished, f.Kind(1, NoReward), f.Tag(), RewardedVideo);
  Log::Info("adReward : " + f.All());
}
// Reads "tag|kind", unlike `onAdClicked`, which is read as "kind|tag". "shop|4" raises
// `IconAdClicked`; without a kind, the ad counts as full-screen.
void ReadAdDidClick(const Fields& f) {
  const int kind = f.Kind(1, FullScreen);
  L::OnAdEvent->Raise(ClickedBy(kind), NoReward, f.Tag(), kind);
}
void ReadNetwork(const Fields& f) {
  // An unreadable status is ignored, so it isn't mistaken for a lost connection. Zero and negative
  // numbers mean that the network can't be reached.
  if (int status = 0; f.Number(0, status))
    L::OnNetworkChangedEvent->Raise(status > 0 ? NetworkStatus::StatusReachable
                                               : NetworkStatus::StatusNotReachable);
}
void ReadServerResult(const Fields& f) {
  int code = 0, flag = 0;
  // All three fields are required. "200|0|done" raises code 200, true and "done", because flag 0
  // means success. Since the text is split at "|", a "|" in the third field would cut it off
  // there.
  if (f.Count() >= 3 && f.Number(0, code) && f.Number(1, flag))
    L::OnReceiveServerResult->Raise(code, flag == 0, f.Text(2));
}
void ReadCacheUrl(const Fields& f) {
  int id = 0, flag = 0;
  // A success without its third field is dropped, because handlers would have nothing to use. A
  // failure needs only the ID and the flag: "7|1" raises false, 7 and an empty text.
  if (!f.Number(0, id) || !f.Number(1, flag) || (flag == 0 && f.Count() < 3)) return;
  L::OnCacheUrlResult->Raise(flag == 0, id, flag == 0 ? f.Text(2) : "");
}
// Needs both fields, and ignores the message otherwise. The event has the same form as those from
// `LeaderBoard`, with `submit` false.
void ReadLoadedBoard(const Fields& f) {
  if (f.Count() >= 2) L::OnLeaderBoardEvent->Raise(/*submit=*/false, /*success=*/true, f.Text(0), f.Text(1));
}
void ReadChallenge(const Fields& f) {
  // The number is a count, not a result code as in `SnsResult`, so here 0 means failure. The event
  // passes the count on as its second argument.
  if (int count = 0; f.Number(0, count))
    L::OnSNSEvent->Raise(count > 0 ? SnsEventType::ChallengeSuccess : SnsEventType::ChallengeFailed, count);
}
// Not wrapped in `When`, which would drop the message while there are no handlers. Instead,
// messages are queued in the order of their arrival.
void ReadInAppMessage(const Fields& f) {
  if (L::OnInAppMessageDisplayed->Empty())
    L::inAppMessageDisplayed_DelayDisplay->push_back(f.All());
  else
    L::OnInAppMessageDisplayed->Raise(f.All());
}
// Keeps a link that arrives before there is a handler, for example while the game is still
// starting. There is room for just one, so a later link replaces it.
void ReadDeepLink(const Fields& f) {
  if (L::OnDeepLinkReceived->Empty())
    L::Instance()->DeepLinkReceivedData = f.All();
  else
    L::OnDeepLinkReceived->Raise(f.All());
}

const std::unordered_map<std::string, Reader>& Messages() {
  using Ad = AdEventType;
  using G = GoogleEventType;
  using S = SnsEventType;
  // Built once, when the first message arrives. The keys are the SDK's method names and must match
  // them exactly, including upper and lower case. Several names may lead to the same event:
  // `snsLoginSuccess` and `onReceiveLoginResult` with code 0 both raise `LoginSuccess`.
  static const std::unordered_map<std::string, Reader> messages = {
      {"onReceiveReward", When(L::OnAdEvent, ReadReward)},
      {"adReward", When(L::OnAdEvent, ReadAdReward)},
      {"onFullAdClosed", TagOnly(Ad::FullAdClosed, FullScreen)},
      {"onFullAdClicked", TagOnly(Ad::FullAdClicked, FullScreen)},
      {"onVideoAdClosed", TagOnly(Ad::RewardAdClosed, RewardedVideo)},
      {"onBannerAdClicked", TagOnly(Ad::BannerAdClicked, Banner)},
      {"onCrossAdClicked", TagOnly(Ad::CrossAdClicked, NoKind)},
      {"onAdShow", KindAndTag(ShownBy)},
      {"onAdClicked", KindAndTag(ClickedBy)},
      {"adDidClick", When(L::OnAdEvent, ReadAdDidClick)},
      {"adLoaded", TagAndKind(Ad::AdLoadCompleted)},
      {"adShowFailed", TagAndKind(Ad::AdLoadFailed)},
      {"adDidShown", TagAndKind(Ad::AdShown)},
      {"adDidClose", TagAndKind(Ad::AdClosed)},
      {"onAdLoaded", Raise(L::OnAdLoaded)},
      {"OnResumeAd", Raise(L::OnResumeAdEvent)},

      {"onInitialized", Raise(L::OnInitialized)},
      {"onRemoteConfigPrepared", Raise(L::OnRemoteConfigPrepared)},
      {"onPauseGameMusic", Raise(L::OnPauseGameMusic)},
      {"onResumeGameMusic", Raise(L::OnResumeGameMusic)},
      {"onCrossPromotionDisplayed", Raise(L::OnCrossPromotionDisplayed)},
      {"onGameMessage", Raise(L::OnGameMessage)},
      {"onFirestoreConnected", Raise(L::OnFirestoreConnected)},
      {"onFirestoreConnectError", Raise(L::OnFirestoreConnectError)},
      {"onFirestoreUnlinked", Raise(L::OnFirestoreUnlinked)},
      {"onFirestoreUnlinkedError", Raise(L::OnFirestoreUnlinkedError)},
      {"onFirestoreReadData", Raise(L::OnFirestoreReadData)},
      {"onFirestoreReadFail", Raise(L::OnFirestoreReadFail)},
      {"onFirestoreUpdateSuccess", Raise(L::OnFirestoreUpdateSuccess)},
      {"onFirestoreUpdateFail", Raise(L::OnFirestoreUpdateFail)},
      {"onFirestoreSetSuccess", Raise(L::OnFirestoreSetSuccess)},
      {"onFirestoreSetFail", Raise(L::OnFirestoreSetFail)},
      {"onFirestoreLinkError", Raise(L::OnFirestoreLinkError)},
      {"onFirestoreMergeSuccess", Raise(L::OnFirestoreMergeSuccess)},
      {"onFirestoreMergeFail", Raise(L::OnFirestoreMergeFail)},
      {"onFirestoreSnapshot", Raise(L::OnFirestoreSnapshot)},
      {"onCloudFunctionResult", Raise(L::OnCloudFunctionResult)},
      {"onCloudFunctionFailed", Raise(L::OnCloudFunctionFailed)},
      {"onChatMessage", Raise(L::OnChatMessage)},
      {"onChatMessageChanged", Raise(L::OnChatMessageChanged)},
      {"onChatMessageRemoved", Raise(L::OnChatMessageRemoved)},
      {"onSignInSuccess", Raise(L::OnSignInSuccess)},
      {"onSignInFailed", Raise(L::OnSignInFailed)},
      {"onReceiveIdCardVerifiedResult", Raise(L::OnReceiveIdCardVerifiedResult)},
      {"onReceiveServerExtra", Raise(L::OnReceiveServerExtra)},
      {"onReceiveNotificationData", Raise(L::OnReceiveNotificationData)},
      {"onSavedGameRead", Raise(L::OnSavedGameRead)},
      {"onSaveGameSuccess", Raise(L::OnSaveGameSuccess)},
      {"onSaveGameFailed", Raise(L::OnSavedGameRead)},
      {"onShareSuccess", Raise(L::OnShareSuccess)},
      {"onInAppMessageEvent", Raise(L::OnInAppMessageEvent)},
      {"onGetMoreGames", Raise(L::OnGetMoreGames)},
      {"onLoadingPromotion", Raise(L::OnLoadingPromotion)},
      {"onOfferwallAdCredited", Raise(L::OnOfferwallAdCredited)},
      {"onInvitedPlayerData", Raise(L::OnInvitedPlayerData)},
      {"signInAppleSuccess", Raise(L::SignInAppleSuccess)},
      {"signInAppleFailure", Raise(L::SignInAppleFailure)},
      {"onLoginAppleSuccess", Raise(L::OnLoginAppleSuccess)},
      {"onLoginAppleFailed", Raise(L::OnLoginAppleFailed)},
      {"onGameCenterLoginSuccess", Raise(L::OnGameCenterLoginSuccessEvent)},
      {"onGameCenterLoginFailure", Raise(L::OnGameCenterLoginFailureEvent)},
      {"onInAppMessageDisplayed", ReadInAppMessage},
      {"onDeepLinkReceived", ReadDeepLink},

      {"onNetworkChanged", When(L::OnNetworkChangedEvent, ReadNetwork)},
      {"onServerResult", When(L::OnReceiveServerResult, ReadServerResult)},
      {"onCacheUrlResult", When(L::OnCacheUrlResult, ReadCacheUrl)},
      {"onSubmitSuccess", LeaderBoard(/*submit=*/true, /*success=*/true)},
      {"onSubmitFailure", LeaderBoard(/*submit=*/true, /*success=*/false)},
      {"onLoadSuccess", When(L::OnLeaderBoardEvent, ReadLoadedBoard)},
      {"onLoadFailure", LeaderBoard(/*submit=*/false, /*success=*/false)},
      {"onReceiveLoginResult", SnsResult(S::LoginSuccess, S::LoginFailed)},
      {"onReceiveInviteResult", SnsResult(S::InviteSuccess, S::InviteFailed)},
      {"onReceiveLikeResult", SnsResult(S::LikeSuccess, S::LikeFailed)},
      {"onReceiveChallengeResult", When(L::OnSNSEvent, ReadChallenge)},
      {"snsShareSuccess", Sns(S::ShareSuccess)},
      {"snsShareFailure", Sns(S::ShareFailed)},
      {"snsShareCancel", Sns(S::ShareCancel)},
      {"snsLoginSuccess", Sns(S::LoginSuccess)},
      {"snsLoginFailure", Sns(S::LoginFailed)},
      {"onLoginGoogleSuccess",
       [](const Fields& f) { L::OnLoginGoogleEvent->Raise(G::LoginSuccess, f.All()); }},
      {"onLoginGoogleFailure", [](const Fields&) { L::OnLoginGoogleEvent->Raise(G::LoginFailed, ""); }},
      {"onSilentLoginGoogle",
       Google(L::OnSilentLoginGoogleEvent, G::SilentLoginSuccess, G::SilentLoginFailed)},
      {"onLogoutGoogle", Google(L::OnLogoutGoogleEvent, G::LogoutSuccess, G::LogoutFailed)},
      {"onUpdateLeaderBoard",
       GoogleUpdate(L::OnUpdateLeaderBoardEvent, G::UpdateLeaderBoardSuccess, G::UpdateLeaderBoardFailed)},
      {"onUpdateAchievement",
       GoogleUpdate(L::OnUpdateAchievementEvent, G::UpdateAchievementSuccess, G::UpdateAchievementFailed)},
  };
  return messages;
}

}  // namespace

// The SDK's messages enter here. An unknown name is only logged, so an SDK that sends additional
// messages doesn't stop the game. To support a new message, add an entry to `Messages`.
void KestrelSdkListener::OnNativeMessage(const std::string& method, const std::string& text) {
  const auto reader = Messages().find(method);
  if (reader == Messages().end())
    Log::Warning("[KestrelSdkListener.OnNativeMessage] The service SDK sent an unknown message: " + method);
  else
    reader->second(Fields(text));
}

}  // namespace tansy::Osprey
