/*
 * Tests how messages from the phone become events of the game. A message is a method name and a
 * text, whose fields are separated by "|". The tests add listeners that write to `happened`, pass
 * messages to the listener object and compare the notes. They cover messages whose fields are
 * converted, messages whose text is passed on as it is or that carry none, and messages that
 * arrive while nobody listens.
 */
#include <gmock/gmock.h>

#include "device/NativeSdk.h"
#include "sdk/foundation/SdkTest.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"

namespace tansy::Osprey {

using testing::ElementsAre;

class KestrelSdkListenerTest : public SdkTest {
 protected:
  using L = KestrelSdkListener;

  // Calls the listener directly. The event is raised before the call returns, so no frames have to
  // run.
  void Say(const std::string& method, const std::string& text = "") {
    L::Instance()->OnNativeMessage(method, text);
  }

  // Enums are shown as their numbers, and texts in quotes so that an empty text is visible. The
  // check for `bool` must come before the one for arithmetic types, because `bool` is one of them
  // and would be shown as 1 or 0.
  template <class Value>
  static std::string Shown(const Value& value) {
    if constexpr (std::is_enum_v<Value>)
      return std::to_string(static_cast<int>(value));
    else if constexpr (std::is_same_v<Value, bool>)
      return value ? "true" : "false";
    else if constexpr (std::is_arithmetic_v<Value>)
      return std::to_string(value);
    else
      return "'" + value + "'";
  }
  /// Records the name and the arguments of the event whenever it is raised.
  template <class... Arguments>
  void Hear(const std::string& name, RunState<Multicast<Arguments...>>& event) {
    // The fold puts a space and the shown value after the name for each argument. For "cache" with
    // true, 7 and "path" the note is "cache true 7 'path'", and for an event without arguments it
    // is the name alone.
    event->Add(this, [this, name](Arguments... values) {
      Note((name + ... + (" " + Shown<std::remove_cvref_t<Arguments>>(values))));
    });
  }
};

TEST_F(KestrelSdkListenerTest, EachMessageRaisesItsEvent) {
  // All events are listened to at once, so a message that raises a wrong or a second event is
  // noticed. In the ad rows, a missing name becomes 'Default' and a missing second number of a
  // reward becomes -1, but an unreadable one in `adReward` becomes 0.
  Hear("ad", L::OnAdEvent);
  // The number is limited to the range from 0 to 3: 5 arrives as 3 and -2 as 0. A text that isn't
  // a number raises no event.
  Hear("network", L::OnNetworkChangedEvent);
  // The second field is 0 for success, so "200|0|ok" arrives as true and "200|1|ok" as false. With
  // fewer than three fields, no event is raised.
  Hear("server", L::OnReceiveServerResult);
  // The success flag is the second field of the message but the first argument of the event. After
  // a failure, the path is replaced by an empty text.
  Hear("cache", L::OnCacheUrlResult);
  // The first argument is true for submitting and false for loading, the second tells whether it
  // succeeded. Only `onLoadSuccess` needs a second field and is dropped without it.
  Hear("board", L::OnLeaderBoardEvent);
  // For logins, 0 means success and leads to 1, while 3 leads to 2. A challenge result above 0 is
  // passed on as the second argument, as in "sns 5 3".
  Hear("sns", L::OnSNSEvent);
  // An empty text counts as 1.
  Hear("silent", L::OnSilentLoginGoogleEvent);
  Hear("logout", L::OnLogoutGoogleEvent);
  Hear("login", L::OnLoginGoogleEvent);
  // Only the part before the bar is passed on, so "b|1" arrives as 'b'.
  Hear("score", L::OnUpdateLeaderBoardEvent);
  // An empty text is reported as a failure: the state is 9 instead of 8, and the name is '-1'.
  Hear("achievement", L::OnUpdateAchievementEvent);
  // A failed save, `onSaveGameFailed`, also raises this event and passes the reason as its text.
  Hear("read", L::OnSavedGameRead);
  Hear("initialized", L::OnInitialized);
  Hear("center", L::OnGameCenterLoginFailureEvent);
  Hear("snapshot", L::OnFirestoreSnapshot);
  // Each row holds a message and the expected note, or null if the message must be dropped. The
  // order of the fields depends on the method: `onAdClicked` has the number first, `adDidClick`
  // has it last, so "5|Energy" and "Energy|5" give the same note.
  const struct {
    const char *method, *text, *event;
  } messages[] = {
      {"onReceiveReward", "0|1|Energy", "ad 6 1 'Energy' 2"},
      {"onReceiveReward", "1|1|Energy", "ad 7 1 'Energy' 2"},
      {"onReceiveReward", "0|5", "ad 6 5 'Default' 2"},
      {"onReceiveReward", "", "ad 7 -1 'Default' 2"},
      {"onReceiveReward", "x|1|Energy", nullptr},
      {"adReward", "Gems|x", "ad 6 0 'Gems' 2"},
      {"adReward", "Coins", "ad 6 -1 'Coins' 2"},
      {"onFullAdClosed", "Back", "ad 10 -1 'Back' 1"},
      {"onFullAdClicked", "", "ad 12 -1 'Default' 1"},
      {"onVideoAdClosed", "Energy|more", "ad 8 -1 'Energy' 2"},
      {"onBannerAdClicked", "b", "ad 13 -1 'b' 3"},
      {"onCrossAdClicked", "c", "ad 14 -1 'c' -1"},
      {"onAdShow", "2|Energy", "ad 5 -1 'Energy' 2"},
      {"onAdShow", "4|x", "ad 17 -1 'x' 4"},
      {"onAdShow", "9|x", "ad 11 -1 'x' 9"},
      {"onAdShow", "a|x", "ad 11 -1 'x' 0"},
      {"onAdShow", "Energy", "ad 11 -1 'Default' 1"},
      {"onAdClicked", "3|x", "ad 13 -1 'x' 3"},
      {"onAdClicked", "5|Energy", "ad 21 -1 'Energy' 5"},
      {"adDidClick", "Energy|5", "ad 21 -1 'Energy' 5"},
      {"adDidClick", "Energy", "ad 12 -1 'Energy' 1"},
      {"adLoaded", "|3", "ad 15 -1 '' 3"},
      {"adShowFailed", "t", "ad 16 -1 't' -1"},
      {"adDidShown", "t|x", "ad 17 -1 't' 0"},
      {"adDidClose", "", "ad 18 -1 'Default' -1"},
      {"onNetworkChanged", "5", "network 3"},
      {"onNetworkChanged", "-2", "network 0"},
      {"onNetworkChanged", "word", nullptr},
      {"onServerResult", "200|0|ok", "server 200 true 'ok'"},
      {"onServerResult", "200|1|ok", "server 200 false 'ok'"},
      {"onServerResult", "200|0", nullptr},
      {"onCacheUrlResult", "7|0|path", "cache true 7 'path'"},
      {"onCacheUrlResult", "7|1|path", "cache false 7 ''"},
      {"onCacheUrlResult", "7|0", nullptr},
      {"onSubmitSuccess", "top", "board true true 'top' ''"},
      {"onSubmitFailure", "top", "board true false 'top' ''"},
      {"onLoadSuccess", "top|{}", "board false true 'top' '{}'"},
      {"onLoadSuccess", "top", nullptr},
      {"onLoadFailure", "top", "board false false 'top' ''"},
      {"onReceiveLoginResult", "0", "sns 1 0"},
      {"onReceiveLoginResult", "3", "sns 2 0"},
      {"onReceiveInviteResult", "0", "sns 3 0"},
      {"onReceiveLikeResult", "1", "sns 8 0"},
      {"onReceiveLikeResult", "x", nullptr},
      {"onReceiveChallengeResult", "3", "sns 5 3"},
      {"onReceiveChallengeResult", "0", "sns 6 0"},
      {"snsShareSuccess", "", "sns 9 0"},
      {"snsShareFailure", "", "sns 10 0"},
      {"snsShareCancel", "", "sns 11 0"},
      {"snsLoginSuccess", "", "sns 1 0"},
      {"snsLoginFailure", "", "sns 2 0"},
      {"onSilentLoginGoogle", "1", "silent 1"},
      {"onSilentLoginGoogle", "", "silent 1"},
      {"onSilentLoginGoogle", "0", "silent 0"},
      {"onLogoutGoogle", "0", "logout 4"},
      {"onLoginGoogleSuccess", "id", "login 2 'id'"},
      {"onLoginGoogleFailure", "", "login 3 ''"},
      {"onUpdateLeaderBoard", "b|1", "score 7 'b'"},
      {"onUpdateAchievement", "a|0", "achievement 8 'a'"},
      {"onUpdateAchievement", "", "achievement 9 '-1'"},
      {"onSaveGameFailed", "why", "read 'why'"},
      {"onInitialized", "ignored", "initialized"},
      {"onGameCenterLoginFailure", "ignored", "center"},
      {"onFirestoreSnapshot", "messages|{}", "snapshot 'messages|{}'"},
  };
  // The list is emptied for each message, so the comparison demands exactly one event, or none.
  for (const auto& [method, text, event] : messages) {
    happened.clear();
    Say(method, text);
    EXPECT_EQ(happened, event ? std::vector<std::string>{event} : std::vector<std::string>())
        << method << " " << text;
  }
}

TEST_F(KestrelSdkListenerTest, TextsArePassedOnUnchanged) {
  // The text sent to each of these contains a bar. A method that split its text would pass on "a"
  // instead of "a|b".
  const std::pair<const char*, L::TextEvent*> messages[] = {
      {"onAdLoaded", &L::OnAdLoaded},
      {"onGameMessage", &L::OnGameMessage},
      {"onFirestoreConnected", &L::OnFirestoreConnected},
      {"onFirestoreConnectError", &L::OnFirestoreConnectError},
      {"onFirestoreUnlinked", &L::OnFirestoreUnlinked},
      {"onFirestoreUnlinkedError", &L::OnFirestoreUnlinkedError},
      {"onFirestoreReadData", &L::OnFirestoreReadData},
      {"onFirestoreReadFail", &L::OnFirestoreReadFail},
      {"onFirestoreUpdateSuccess", &L::OnFirestoreUpdateSuccess},
      {"onFirestoreUpdateFail", &L::OnFirestoreUpdateFail},
      {"onFirestoreSetSuccess", &L::OnFirestoreSetSuccess},
      {"onFirestoreSetFail", &L::OnFirestoreSetFail},
      {"onFirestoreLinkError", &L::OnFirestoreLinkError},
      {"onFirestoreMergeSuccess", &L::OnFirestoreMergeSuccess},
      {"onFirestoreMergeFail", &L::OnFirestoreMergeFail},
      {"onCloudFunctionResult", &L::OnCloudFunctionResult},
      {"onCloudFunctionFailed", &L::OnCloudFunctionFailed},
      {"onChatMessage", &L::OnChatMessage},
      {"onChatMessageChanged", &L::OnChatMessageChanged},
      {"onChatMessageRemoved", &L::OnChatMessageRemoved},
      {"onSignInSuccess", &L::OnSignInSuccess},
      {"onSignInFailed", &L::OnSignInFailed},
      {"onReceiveIdCardVerifiedResult", &L::OnReceiveIdCardVerifiedResult},
      {"onReceiveServerExtra", &L::OnReceiveServerExtra},
      {"onReceiveNotificationData", &L::OnReceiveNotificationData},
      {"onSavedGameRead", &L::OnSavedGameRead},
      {"onSaveGameSuccess", &L::OnSaveGameSuccess},
      {"onShareSuccess", &L::OnShareSuccess},
      {"onInAppMessageEvent", &L::OnInAppMessageEvent},
      {"onGetMoreGames", &L::OnGetMoreGames},
      {"onLoadingPromotion", &L::OnLoadingPromotion},
      {"onOfferwallAdCredited", &L::OnOfferwallAdCredited},
      {"onInvitedPlayerData", &L::OnInvitedPlayerData},
      {"signInAppleSuccess", &L::SignInAppleSuccess},
      {"signInAppleFailure", &L::SignInAppleFailure},
      {"onLoginAppleSuccess", &L::OnLoginAppleSuccess},
      {"onLoginAppleFailed", &L::OnLoginAppleFailed},
      {"onGameCenterLoginSuccess", &L::OnGameCenterLoginSuccessEvent},
      {"onInAppMessageDisplayed", &L::OnInAppMessageDisplayed},
      {"onDeepLinkReceived", &L::OnDeepLinkReceived},
  };
  // The event is cleared before and after its turn. During the turn it has no listener but the one
  // that takes the note.
  for (const auto& [method, event] : messages) {
    (*event)->Clear();
    (*event)->Add(this, [this](const std::string& text) { Note(text); });
    happened.clear();
    Say(method, "a|b");
    EXPECT_THAT(happened, ElementsAre("a|b")) << method;
    (*event)->Clear();
  }
  // These events have no arguments. The first method begins with a capital letter, unlike the
  // others.
  const std::pair<const char*, L::Event<>*> bare[] = {
      {"OnResumeAd", &L::OnResumeAdEvent},
      {"onRemoteConfigPrepared", &L::OnRemoteConfigPrepared},
      {"onPauseGameMusic", &L::OnPauseGameMusic},
      {"onResumeGameMusic", &L::OnResumeGameMusic},
      {"onCrossPromotionDisplayed", &L::OnCrossPromotionDisplayed}};
  // The listeners stay in place during the loop, so a message that also raised an earlier event of
  // this list would leave two notes.
  for (const auto& [method, event] : bare) {
    (*event)->Add(this, [this] { Note("bare"); });
    happened.clear();
    Say(method);
    EXPECT_THAT(happened, ElementsAre("bare")) << method;
  }
}

TEST_F(KestrelSdkListenerTest, MessagesWithoutAListenerAreKept) {
  // If the owner of an event's only listener was destroyed, messages for this event are kept, as if it had no
  // listener.
  const Ref<SceneObject> gone = Scene::Create("gone");
  // The owner of this listener is the object that is destroyed next. Neither "first" nor "second"
  // may reach it.
  L::OnInAppMessageDisplayed->Add(gone.Get(), [this](const std::string& text) { Note(text); });
  gone->DestroyNow();
  // The two events keep messages differently. In-app messages are collected in a list, but of the
  // deep links only the latest is kept, so "link" replaces "old".
  Say("onInAppMessageDisplayed", "first");
  Say("onInAppMessageDisplayed", "second");
  Say("onDeepLinkReceived", "old");
  Say("onDeepLinkReceived", "link");
  // Adding a listener doesn't deliver the kept messages. It only receives those that arrive from
  // now on.
  Hear("message", L::OnInAppMessageDisplayed);
  Hear("link", L::OnDeepLinkReceived);
  Say("onInAppMessageDisplayed", "third");
  Say("onDeepLinkReceived", "new");
  // The kept messages are still there, and "third" and "new" were not added to them because they
  // had a listener.
  EXPECT_THAT(*L::inAppMessageDisplayed_DelayDisplay, ElementsAre("first", "second"));
  EXPECT_EQ(L::Instance()->DeepLinkReceivedData, "link");
  EXPECT_THAT(happened, ElementsAre("message 'third'", "link 'new'"));
}

}  // namespace tansy::Osprey
