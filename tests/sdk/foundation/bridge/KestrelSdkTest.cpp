/*
 * Tests the bridge through which the game calls the phone's service SDK. `Recorder` overrides
 * `Send`, the method through which the Android bridge makes its native calls, so that a test can
 * read the calls as text or let them fail. Other tests start the shared bridge with `Start` and
 * look at the calls that the simulated phone has logged. They check the arguments and their types,
 * the values returned without an answer, the ad after a pause, the time that the start takes and
 * what is still saved after a restart.
 */
#include <gmock/gmock.h>

#include "device/NativeSdk.h"
#include "engine/core/Clock.h"
#include "engine/files/Prefs.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"
#include "sdk/foundation/core/ConfigService.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/util/SceneAttachment.h"
#include "support/EngineTest.h"

namespace tansy::Osprey {

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Returns the value as text that also shows its type, such as "'a'", "5L" or "0.5f".
std::string Shown(const NativeValue& value) {
  // The quotes tell the text '5' from the number 5.
  if (std::holds_alternative<std::string>(value)) return "'" + TextOf(value) + "'";
  // `TextOf` alone doesn't show the type. With the suffixes, a 64-bit 1 becomes "1L" and an `int`
  // stays "1", so the expected lines below also fix the width of each number.
  return TextOf(value) + (std::holds_alternative<int64_t>(value) ? "L"
                          : std::holds_alternative<float>(value) ? "f"
                                                                 : "");
}

/// A bridge that records all calls to the service SDK.
class Recorder : public KestrelSdk_Android {
 public:
  // One line for each call in the order of the calls: the method's name, then its arguments with a
  // space before each.
  std::vector<std::string> sent;
  /// If set, all calls are passed on to this object. The test fails if the object has no such method, or if
  /// an argument has the wrong type.
  std::shared_ptr<NativeClass> standIn;
  // While this is set, `Send` throws before it records anything, so failed calls don't appear in
  // `sent`.
  bool isFailing = false;

  using KestrelSdk_Android::BACK_HOME_AD_ENABLE;
  using KestrelSdk_Android::homeAdMinDeltaMillisecond;

 protected:
  // The call is recorded before it is passed on, so `sent.back()` can name it if `standIn` throws.
  // In that case the test is marked as failed but goes on, and the bridge gets the same default
  // value as without a `standIn`.
  NativeValue Send(std::string_view method, Arguments arguments) override {
    if (isFailing) throw UsageError("The SDK fails.");
    std::string line(method);
    for (const NativeValue& argument : arguments) line += " " + Shown(argument);
    sent.push_back(std::move(line));
    NativeValue answer;
    if (standIn) {
      EXPECT_NO_THROW(answer = standIn->CallStatic(method, arguments)) << sent.back();
    }
    return answer;
  }
};

}  // namespace

// The service SDK isn't started by this fixture, so that tests can also use the bridge before its
// start.
class KestrelSdkTest : public EngineTest {
 protected:
  /// Starts the bridge. Returns how many seconds the start takes.
  float Start() {
    const RoutineHandle start = SceneAttachment::AttachRoutine(KestrelSdk::Instance().InitAsync());
    int frames = 0;
    // Gives up after 1200 frames, which are 20 seconds. This is well above the longest start
    // expected below, so a start that never ends fails the test instead of blocking it.
    for (; start.IsRunning() && frames < 20 * 60; ++frames) Frame();
    return static_cast<float>(frames) / 60;
  }
};

// --- Operations --------------------------------------------------------------------

TEST_F(KestrelSdkTest, EachOperationMakesItsNativeCall) {
  // `HelpEngagement` opens this address. It is static and is therefore emptied again at the end of
  // the test.
  KestrelSdk_Android::SupportAddress = "https://support.example.com";
  using S = KestrelSdkBase;
  // The operations are called through the base class, as the game does with
  // `KestrelSdk::Instance()`. Some rows show more than a changed name: `ClubListenChat` swaps its
  // arguments and turns "7" into "chats/7", `SetFirestore` sends nothing for an empty text, and
  // `UpdateLeaderboard` widens its score to 64 bits.
  const struct {
    std::function<void(S&)> call;
    // The expected line in `sent`. It is empty if the operation must not make a native call.
    const char* sent;
  } operations[] = {
      {[](S& s) { s.ShowAd("t"); }, "showFullAd 't'"},
      {[](S& s) { s.ShowAd("t", FullAdType::back); }, "showFullAd 't'"},
      {[](S& s) { s.HasRewardAd(); }, "hasRewardAd"},
      {[](S& s) { s.HasRewardedInterstitial(); }, ""},
      {[](S& s) { s.ShowRewardAd("t", 1); }, "showRewardAd 't' 1"},
      {[](S& s) { s.ShowRewardedInterstitial("t", 1); }, "showRewardedInterstitial 't' 1"},
      {[](S& s) { s.ClubListenChat("7", "url"); }, "listen 'url' 'chats/7'"},
      {[](S& s) { s.ReadFirestore("c"); }, "readFirestore 'c'"},
      {[](S& s) { s.ReadFirestore("c", "d"); }, "readFirestore 'c' 'd'"},
      {[](S& s) { s.SetFirestore("c", "{}"); }, "setFirestore 'c' '{}'"},
      {[](S& s) { s.SetFirestore("c", ""); }, ""},
      {[](S& s) { s.UpdateFirestore("c", "id", "{}"); }, "updateFirestore 'c' 'id' '{}'"},
      {[](S& s) { s.SnapshotFirestore("c"); }, "snapshotFirestore 'c'"},
      {[](S& s) { s.SignOutFirestore(); }, "signOutFirestore"},
      {[](S& s) { s.CloudFunction("f", "{}"); }, "cloudfunction 'f' '{}'"},
      {[](S& s) { s.CopyText("t"); }, "copyText 't'"},
      {[](S& s) { s.GetPushToken(); }, "getPushToken"},
      {[](S& s) { s.MMRemoveKey("k"); }, "mmRemoveKey 'k'"},
      {[](S& s) { s.MMDeleteAll(); }, "mmClearAll"},
      {[](S& s) { s.MMContainsKey("k"); }, "mmContainsKey 'k'"},
      {[](S& s) { s.MMSetStringValue("k", "v"); }, "mmSetStringValue 'k' 'v'"},
      {[](S& s) { s.MMGetStringValue("k", "v"); }, "mmGetStringValue 'k' 'v'"},
      {[](S& s) { s.MMSetIntValue("k", 1); }, "mmSetIntValue 'k' 1"},
      {[](S& s) { s.MMGetIntValue("k", 1); }, "mmGetIntValue 'k' 1"},
      {[](S& s) { s.MMSetLongValue("k", 1); }, "mmSetLongValue 'k' 1L"},
      {[](S& s) { s.MMGetLongValue("k", 1); }, "mmGetLongValue 'k' 1L"},
      {[](S& s) { s.MMSetBoolValue("k", true); }, "mmSetBoolValue 'k' true"},
      {[](S& s) { s.MMGetBoolValue("k", true); }, "mmGetBoolValue 'k' true"},
      {[](S& s) { s.SaveUserAttribute("{}"); }, "saveUserAttribute '{}'"},
      {[](S& s) { s.LogError("e"); }, "logError 'e'"},
      {[](S& s) { s.BackHomeAdTimeDelta(5); }, ""},
      {[](S& s) { s.OnResume(); }, "onResume"},
      {[](S& s) { s.OnPause(); }, "onPause"},
      {[](S& s) { s.OnStart(); }, "onStart"},
      {[](S& s) { s.OnStop(); }, "onStop"},
      {[](S& s) { s.OnDispose(); }, "onDestroy"},
      {[](S& s) { s.OnKill(); }, "onKill"},
      {[](S& s) { s.TrackEvent("c", "a", "l", 2); }, "trackEvent 'c' 'a' 'l' 2"},
      {[](S& s) { s.TrackEvent("c", "k"); }, "trackEvent 'c' 'k'"},
      {[](S& s) { s.TrackMainLine("l", 2); }, "trackMainLine 'l' 2"},
      {[](S& s) { s.RecordCoreAction("l", 2); }, "recordCoreAction 'l' 2"},
      {[](S& s) { s.CommitCoreAction("l"); }, "commitCoreAction 'l'"},
      {[](S& s) { s.TrackActivityStart("l", "c"); }, "trackActivityStart 'l' 'c'"},
      {[](S& s) { s.TrackActivityEnd("l"); }, "trackActivityEnd 'l'"},
      {[](S& s) { s.TrackActivityStep("l", 2); }, "trackActivityStep 'l' 2"},
      {[](S& s) { s.TrackActivityEvent("l", "c", 2.5f, true); }, "trackActivityEvent 'l' 'c' 2.5f true"},
      {[](S& s) { s.SpendVirtualCurrency("l", "i", 2, 3, "c"); }, "spendVirtualCurrency 'l' 'i' 2 3 'c'"},
      {[](S& s) { s.EarnVirtualCurrency("l", "i", 2, 3); }, "earnVirtualCurrency 'l' 'i' 2 3"},
      {[](S& s) { s.TrackScreenStart("l"); }, "trackScreenStart 'l'"},
      {[](S& s) { s.TrackScreenEnd("l"); }, "trackScreenEnd 'l'"},
      {[](S& s) { s.GetConfig(9); }, "getConfig 9"},
      {[](S& s) { s.GetApp("p"); }, "getApp 'p'"},
      {[](S& s) { s.DisplayUrl("t", "u"); }, "displayUrl 't' 'u'"},
      {[](S& s) { s.PushLocalNotification("k", "t", "c", 5, 0, false, "n", "u"); },
       "pushLocalMessage 'k' 't' 'c' 5 0 false 'n' 'u'"},
      {[](S& s) { s.CancelLocalNotification("k"); }, "cancelLocalMessage 'k'"},
      {[](S& s) { s.GetRemoteConfigInt("k"); }, "getRemoteConfigInt 'k'"},
      {[](S& s) { s.GetRemoteConfigString("k"); }, "getRemoteConfigString 'k'"},
      {[](S& s) { s.DisplayLeaderboards(); }, "showGoogleLeaderBoards"},
      {[](S& s) { s.DisplayArchievements(); }, "showGoogleAchievements"},
      {[](S& s) { s.UpdateArchievement("a", 2); }, "updateGoogleAchievement 'a' 2"},
      {[](S& s) { s.UpdateLeaderboard("b", 2); }, "updateGoogleLeaderBoard 'b' 2L"},
      {[](S& s) { s.TrackRetentionStep(2, "n"); }, "trackRetentionStep 2 'n'"},
      {[](S& s) { s.HelpEngagement("u", "{}"); }, "displayUrl 'Contact Us' 'https://support.example.com'"},
      {[](S& s) { s.TrackEngagement(2); }, "trackEngagement 2L"},
      {[](S& s) { s.GetFirebaseUserId(); }, "getFirebaseUserId"},
      {[](S& s) { s.SignInWithApple(); }, ""},
      {[](S& s) { s.IsProviderLinked("p"); }, "isProviderLinked 'p'"},
      {[](S& s) { s.GetProviderLinkedDisplayName("p"); }, "getProviderLinkedDisplayName 'p'"},
      {[](S& s) { s.IsAnonymous(); }, "isAnonymous"},
      {[](S& s) { s.SignIn(); }, "signIn"},
      {[](S& s) { s.CanUnlink("p"); }, "canUnlink 'p'"},
      {[](S& s) { s.UnlinkProvider("p"); }, "unlinkProvider 'p'"},
      {[](S& s) { s.SetSignInProvider("p", "e", "w"); }, "setSignInProvider 'p' 'e' 'w'"},
      {[](S& s) { s.SignInWithPlayGames(); }, "signInWithPlayGames"},
      {[](S& s) { s.SignInWithFacebook(); }, "signInWithFacebook"},
      {[](S& s) { s.SignInWithEmailAndPassword("e", "w"); }, "signInWithEmailAndPassword 'e' 'w'"},
      {[](S& s) { s.SignInWithGameCenter(); }, ""},
      {[](S& s) { s.CheckAppInstalled("p"); }, "checkAppInstalled 'p'"},
      {[](S& s) { s.OpenPromoteUrl("p", "u"); }, "openPromoteUrl 'p' 'u'"},
      {[](S& s) { s.OpenUrl("u"); }, "openUrl 'u'"},
      {[](S& s) { s.CrossPromotionResPrepared(); }, "crossPromotionResPrepared"},
      {[](S& s) { s.CrossPromotionFinished(); }, "crossPromotionFinished"},
      {[](S& s) { s.GetProductSegment(); }, "getProductSegment"},
  };
  // The row with `LogError` reaches the simulated phone, which reports the text as an error.
  // Announcing it here keeps it from counting as unexpected.
  ExpectError("[NativeSdk.logError] e");
  for (const auto& [call, sent] : operations) {
    // A new bridge for each row keeps the calls and the state of one operation out of the next.
    Recorder bridge;
    // The simulated phone checks that each method exists and accepts the types of its arguments,
    // which a comparison of texts alone can't do.
    bridge.standIn = NativeSdk::Get();
    call(bridge);
    // An operation must make exactly one call, or none if the row's text is empty.
    EXPECT_EQ(bridge.sent, *sent ? std::vector<std::string>{sent} : std::vector<std::string>());
  }
  KestrelSdk_Android::SupportAddress.clear();
}

TEST_F(KestrelSdkTest, ArgumentsReachTheDeviceUnchanged) {
  Start();
  KestrelSdkBase& bridge = KestrelSdk::Instance();
  bridge.ShowProgressBar();
  bridge.HideProgressBar();
  // The bar is already hidden, so this call must not reach the phone. The log below has
  // `hideProgressBar` only once.
  bridge.HideProgressBar();
  bridge.ClubListenChat("7", "url");
  bridge.PushLocalNotification("k", "t", "c", 5, 0, false, "n", "u");
  bridge.TrackActivityEvent("l", "c", 2.5f, true);
  // The start has logged calls of its own, so only the last five are compared. The phone's log
  // separates arguments with commas and doesn't show their types.
  EXPECT_THAT(std::vector<std::string>(NativeSdk::Get()->LoggedCalls().end() - 5,
                                       NativeSdk::Get()->LoggedCalls().end()),
              ElementsAre("showProgressBar", "hideProgressBar", "listen url,chats/7",
                          "pushLocalMessage k,t,c,5,0,false,n,u", "trackActivityEvent l,c,2.5,true"));
}

TEST_F(KestrelSdkTest, UsingTheStoreBeforeTheStartWarns) {
  // Writing before the start must not throw. It leaves a warning that names the native method and
  // the key.
  SaveData::SaveUtils::SetInt("coins", 5);
  EXPECT_THAT(log, ElementsAre("[KestrelSdk] mmSetIntValue coins: the store can't be read or written before "
                               "the bridge has started."));
  Start();
  SaveData::SaveUtils::SetInt("coins", 5);
  EXPECT_EQ(SaveData::SaveUtils::GetInt("coins"), 5);
  // The count is still one, so the calls after the start have added no warning.
  EXPECT_EQ(log.size(), 1u);
}

TEST_F(KestrelSdkTest, WithoutAResponseTheFallbackIsReturned) {
  // This bridge was never started and gets no answers. It returns the fallback passed by the
  // caller where there is one, such as 7, and otherwise a fixed value for each method.
  KestrelSdk_Android android;
  EXPECT_EQ(android.MMGetIntValue("k", 7), 7);
  EXPECT_EQ(android.GetConfig(9), "_");
  EXPECT_EQ(android.GetProductSegment(), "default");
  EXPECT_EQ(android.GetFirebaseUserId(), "");
  EXPECT_EQ(android.GetProviderLinkedDisplayName("password"), "");

  // Here each native call throws. Queries return the same kind of fallback as without an answer,
  // and `SignIn` and `HelpEngagement` must swallow the error. Only the write to the store passes
  // it on.
  Recorder failing;
  failing.isFailing = true;
  EXPECT_EQ(failing.GetProductSegment(), "default");
  EXPECT_FALSE(failing.IsAnonymous());
  failing.SignIn();
  failing.HelpEngagement("u", "{}");
  EXPECT_THROW(failing.MMSetIntValue("k", 1), UsageError)
      << "If progress can't be saved, the caller must get an error.";

  // This bridge works without the phone's SDK and keeps its values in `Prefs`.
  KestrelSdk_WebGL bare;
  EXPECT_EQ(bare.GetFirebaseUserId(), "DEFAULT_USERID");
  EXPECT_EQ(bare.GetProviderLinkedDisplayName("password"), "Email");
  bare.MMSetBoolValue("flag", true);
  bare.MMSetLongValue("long", 5);
  // Values are stored as text, so a flag or a number can be read back as a text: true becomes
  // "True" and 5 becomes "5".
  EXPECT_EQ(bare.MMGetStringValue("flag", ""), "True");
  EXPECT_EQ(bare.MMGetStringValue("long", ""), "5");
  EXPECT_EQ(Prefs::GetText("long"), "5");
  bare.MMSetStringValue("long", "many");
  // "many" can't be read as a number, so the caller's fallback 3 is returned, as for a key that
  // doesn't exist.
  EXPECT_EQ(bare.MMGetLongValue("long", 3), 3);
  EXPECT_FALSE(bare.MMGetBoolValue("none", false));
  bare.MMRemoveKey("long");
  EXPECT_FALSE(bare.MMContainsKey("long"));
}

TEST_F(KestrelSdkTest, AdIsShownAfterALongPause) {
  // An ad is shown on return only if the last ad was long enough before the pause, the pause was
  // long enough and no ad was shown during it. In the second case 2.5 seconds have passed since
  // the last ad, but only 0.5 of them before the pause, so none is shown.
  const struct {
    float beforePause, pause;
    bool adInPause, isShown;
  } cases[] = {{2, 2, false, true}, {0.5f, 2, false, false}, {2, 0.5f, false, false}, {2, 2, true, false}};
  for (const auto& one : cases) {
    Recorder bridge;
    // The ad on return must be enabled for each bridge, because every case uses a new one.
    bridge.BACK_HOME_AD_ENABLE = true;
    // This ad sets the time from which `beforePause` is measured.
    bridge.ShowRewardAd("Energy", 1);
    Engine::Step(one.beforePause);
    bridge.OnPause();
    if (one.adInPause) bridge.ShowRewardAd("Energy", 1);
    Engine::Step(one.pause);
    // Drops the calls made so far, so that only those made by `OnResume` are counted.
    bridge.sent.clear();
    bridge.OnResume();
    // If the ad is shown, it is the second of exactly two calls. The size is checked first, so
    // `sent[1]` is read only if it exists.
    EXPECT_EQ(bridge.sent.size() == 2 && bridge.sent[1] == "showFullAd 'custom'", one.isShown)
        << one.beforePause << " " << one.pause;
  }
  Recorder bridge;
  // The type of a full ad sets the least time before the next ad on return: 2 seconds after
  // `back`, 60 seconds after `once`. The latest ad decides.
  bridge.ShowAd("t", FullAdType::back);
  EXPECT_EQ(bridge.homeAdMinDeltaMillisecond, 2000);
  bridge.ShowAd("t", FullAdType::once);
  EXPECT_EQ(bridge.homeAdMinDeltaMillisecond, 60'000);
}

// --- Start and end -------------------------------------------------------------------

TEST_F(KestrelSdkTest, StartWaitsForTheSdkForTenSecondsAtMost) {
  // The simulated phone normally confirms its start after about half a second.
  EXPECT_NEAR(Start(), 0.5f, 0.1f);
  EXPECT_LT(Start(), 0.1f) << "The second start must not wait again.";
  // A new run is needed here, because a bridge that has already started would return at once.
  Restart();
  // Drops the message that confirms the start, so the bridge must stop waiting by itself. That
  // takes ten seconds in addition to the usual half second.
  NativeSdk::Get()->Staging = [](NativeSdk::Message& message) {
    message.isDropped = message.method == "onInitialized";
  };
  // The start must take equally long if the device's clock is changed meanwhile.
  After(1000, [] { Clock::ShiftDevice(TimeSpan::FromDays(1)); });
  // The clock first jumps a day ahead and then back, both during the wait. A wait measured by this
  // clock would end too early after the first jump.
  After(2000, [] { Clock::ShiftDevice(TimeSpan::FromDays(-1)); });
  EXPECT_NEAR(Start(), 10.5f, 0.1f);
  Restart();
  // Now the SDK can't be found at all. The start logs an error but takes as long as without a
  // confirmation.
  NativeSdk::SetMissing(true);
  ExpectError("KestrelSdk Init Error:::");
  EXPECT_NEAR(Start(), 10.5f, 0.1f);
  // The setting is static and would otherwise remain for the code that runs afterwards.
  NativeSdk::SetMissing(false);
  // Even after a failed start, reading from the store returns the fallback.
  EXPECT_EQ(KestrelSdk::Instance().MMGetIntValue("k", 7), 7);
}

TEST_F(KestrelSdkTest, SdkIsToldOfPausesAndTheEnd) {
  Start();
  // Holding the phone here keeps its log readable after `Quit`.
  const std::shared_ptr<NativeSdk> device = NativeSdk::Get();
  // The calls logged during the start are skipped by their number.
  const size_t before = device->LoggedCalls().size();
  // Pausing and losing the focus come together, as do resuming and regaining it. The SDK must be
  // told of each pair only once, so the four steps lead to one `onPause` and one `onResume`.
  Engine::Pause();
  Engine::SetFocused(false);
  Engine::Resume();
  Engine::SetFocused(true);
  // The end is reported in two calls, `onStop` before `onDestroy`.
  Engine::Quit();
  EXPECT_THAT(std::vector<std::string>(device->LoggedCalls().begin() + static_cast<std::ptrdiff_t>(before),
                                       device->LoggedCalls().end()),
              ElementsAre("onPause", "onResume", "onStop", "onDestroy"));
}

TEST_F(KestrelSdkTest, RestartFindsWhatTheLastRunSaved) {
  // The same steps run twice with a restart between them. The second pass must find what the first
  // one saved.
  for (const int run : {1, 2}) {
    Timer::TimerSystem::Instance()->InitSystem();
    // The listener must be added before `Start`, because the message arrives while the start is
    // waiting for it. It is added in both runs, and the two notes at the end show that the one
    // from the first run is gone after the restart.
    KestrelSdkListener::OnInitialized->Add(this, [this] { Note("initialized"); });
    Start();
    // The configuration must be ready at once after the start, since no frames run before its
    // state is read.
    ASSERT_EQ(Config::ConfigService::Initialize()->State(), Promises::Statuses::Resolved);
    std::vector<Json> levels;
    EXPECT_TRUE(Config::ConfigService::TryGetValue("LevelAndReward", levels));
    EXPECT_FALSE(levels.empty());
    // The first run finds no value and reads 0, so 0 + 1 equals 1. The second run reads the 1 that
    // was saved before the restart, and 1 + 1 equals 2.
    EXPECT_EQ(SaveData::SaveUtils::GetInt("starts") + 1, run);
    SaveData::SaveUtils::SetInt("starts", run);
    if (run == 1) Restart();
  }
  EXPECT_THAT(happened, ElementsAre("initialized", "initialized"));
}

}  // namespace tansy::Osprey
