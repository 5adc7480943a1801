#include <chrono>
#include <filesystem>

#include "base/Errors.h"
#include "base/Json.h"
#include "base/Log.h"
#include "device/NativeSdk.h"
#include "engine/assets/ContentTest.h"
#include "engine/core/Component.h"
#include "engine/files/Files.h"
#include "support/FullDisk.h"
#include "support/OrdinaryUser.h"

namespace tansy {
namespace {

/// Records the messages that the service SDK sends to the object of this component.
class Hearing : public Component {
 public:
  void OnNativeMessage(const std::string& method, const std::string& text) override {
    heard.push_back(method + " " + text);
  }
  std::vector<std::string> heard;
};
COMPONENT(Hearing)

using List = std::vector<std::string>;
using Values = std::vector<NativeValue>;

// Supplies content files with deliberate irregularities. The list of in-app messages begins with a
// comment, gives one title per language and another as plain text, and ends with two malformed
// entries, "d" and "e".
class NativeSdkTest : public ContentTest {
 protected:
  NativeSdkTest()
      : ContentTest(
            {{"device/remote_config.json",
              R"({"ads": 25, "word": "hi", "frenzy": {"isOpen": true}, "product_segment": "calm", "at": "device://a"})"},
             {"device/functions/rank.json", R"({"rank_list": []})"},
             {"device/in_app_messages.json", R"(// By hand.
[{"id": "a", "title": {"en": "Hello", "de": "Hallo"}, "action": "x://y"}, {"id": "b", "start": 2, "title": "Hi"},
 {"id": "c", "start": 2, "promote": "https://example.com"}, {"id": "d", "start": "soon"}, "e"])"}}) {
    Begin();
  }
  void Begin() {
    sdk = NativeSdk::Get();
    // The listener is looked up by the name of its object, so without this object the messages
    // would have no receiver.
    hearing = Scene::Create("KestrelSdkListener")->Add<Hearing>();
  }
  void Again() {
    // Lets go of the old SDK before the restart, so that the test doesn't keep it alive. `Begin`
    // then fetches a new one and creates a new listener in the new scene.
    sdk = nullptr;
    Restart();
    Begin();
  }

  NativeValue Call(std::string_view method, const Values& arguments = {}) {
    return sdk->CallStatic(method, arguments);
  }
  std::string Text(std::string_view method, const Values& arguments = {}) {
    // `std::get` throws if the answer has another type, so the helpers also check the type of the
    // result.
    return std::get<std::string>(Call(method, arguments));
  }
  bool Flag(std::string_view method, const Values& arguments = {}) {
    return std::get<bool>(Call(method, arguments));
  }
  /// Runs a frame and returns the messages that arrive in it. Fails the test if a message arrived before that
  /// frame.
  List Heard() {
    EXPECT_EQ(hearing->heard, List()) << "A message arrived during the call, not in the next frame.";
    Frame();
    // Empties the list while returning it, so the next call sees just the messages that came
    // later.
    return std::exchange(hearing->heard, {});
  }

  std::shared_ptr<NativeSdk> sdk;
  Ref<Hearing> hearing;
};

TEST_F(NativeSdkTest, CallsAreAnsweredInOrderInTheNextFrame) {
  Call("showRewardAd", {"Energy", 1});
  Call("showFullAd", {"Back"});
  Call("updateGoogleAchievement", {"first_merge", 1});
  Call("updateGoogleLeaderBoard", {"coins", int64_t{5}});
  // One call can give several answers. They stay together and in the order of the calls: three for
  // the reward ad, two for the full-screen ad and one for each update.
  EXPECT_EQ(Heard(), (List{"onAdShow 2|Energy", "onReceiveReward 0|1|Energy", "onVideoAdClosed Energy",
                           "onAdShow 1|Back", "onFullAdClosed Back", "onUpdateAchievement first_merge|0",
                           "onUpdateLeaderBoard coins|0"}));
  sdk->GrantsRewards = false;
  Call("showRewardAd", {"Energy", 1});
  // The first number tells the outcome: 0 when the reward is granted, 1 when it isn't.
  EXPECT_EQ(Heard()[1], "onReceiveReward 1|1|Energy");
}

TEST_F(NativeSdkTest, EachInAppMessageIsShownOnceFromItsStartOn) {
  // Simulates the start of the game. The two messages about the configuration and the
  // initialization come first and are cut off, so that the in-app messages remain. The malformed
  // entries in the content file account for the expected error.
  const auto start = [this] {
    ExpectError("A message in ");
    Call("onCreate");
    List heard = Heard();
    EXPECT_EQ(List(heard.begin(), heard.begin() + 2), (List{"onRemoteConfigPrepared ", "onInitialized "}));
    return List(heard.begin() + 2, heard.end());
  };
  // "b" and "c" have the start 2 and therefore don't arrive yet.
  EXPECT_EQ(start(), List{R"(onInAppMessageDisplayed {"id":"a","title":"Hello","action":"x://y"})"});
  sdk->Messages().ConfirmStored();
  Again();
  // Neither this start nor the next is followed by `ConfirmStored`, so "b" and "c" stay due. The
  // fourth start below expects both of them.
  start();
  Again();
  start();
  // Put an empty file in place of the player's saved data. The game doesn't write to a file that it hasn't
  // opened, so nothing can be saved until the next start. The messages must then arrive again, because the
  // player's saved data doesn't contain them yet.
  const std::string store = PersistentFolder() + "/device/store.db";
  tansy::Files::Write(store, "");
  // Gives the store a change to write. Values are written at the end of a frame, so the error can
  // still be announced after this call.
  Call("mmSetIntValue", {"coins", 5});
  ExpectError("The progress can't be written");
  sdk->Messages().ConfirmStored();
  Again();
  EXPECT_EQ(start(), (List{R"(onInAppMessageDisplayed {"id":"b","title":"Hi"})",
                           "onGameMessage promote|https://example.com"}))
      << "The number of starts is wrong, so a message has ended too early or too late.";
  // This time the confirmation can be saved, so the next start brings no message.
  sdk->Messages().ConfirmStored();
  Again();
  EXPECT_EQ(start(), List());
}

TEST_F(NativeSdkTest, AchievementsAreEarnedOnceAndBestScoresKept) {
  const auto report = [this] {
    // Has to be added again after the restart, because `sdk` is then another object.
    sdk->Games().Earned.Add(this, [this](const std::string& achievement) { Note(achievement); });
    for (const char* achievement : {"1", "2", "1"}) Call("updateGoogleAchievement", {achievement, 100});
    for (const int64_t score : {5, 9, 7}) Call("updateGoogleLeaderBoard", {"coins", score});
  };
  report();
  Again();
  report();
  // The repeated "1" and the whole second report add nothing. Of the scores 5, 9 and 7, the 9 is
  // kept.
  EXPECT_EQ(happened, (List{"1", "2"}));
  EXPECT_TRUE(sdk->Games().HasEarned("2"));
  EXPECT_FALSE(sdk->Games().HasEarned("3"));
  EXPECT_EQ(sdk->Games().Scores(), (OrderedMap<std::string, int64_t>{{"coins", 9}}));
}

TEST_F(NativeSdkTest, StagingCanDelayDropAndFailAnswers) {
  // The hook receives a message before its delivery and can change it in place: drop it, delay it
  // or turn it into another one, such as a success into a failure.
  sdk->Staging = [](NativeSdk::Message& message) {
    if (message.method == "onAdShow") message.isDropped = true;
    if (message.method == "onReceiveReward") message.delay = 0.5f;
    if (message.method == "onFirestoreSetSuccess") message.method = "onFirestoreSetFail";
  };
  Call("showRewardAd", {"Energy", 1});
  Call("setFirestore", {"player_data", "{}"});
  // The delayed reward doesn't hold up the messages queued after it.
  EXPECT_EQ(Heard(), (List{"onVideoAdClosed Energy", "onFirestoreSetFail player_data"}));
  // 0.4 seconds are still short of the delay of 0.5, and the 0.2 seconds that follow go past it.
  Run(0.4f);
  EXPECT_EQ(hearing->heard, List());
  Run(0.2f);
  EXPECT_EQ(hearing->heard, List{"onReceiveReward 0|1|Energy"});
}

TEST_F(NativeSdkTest, RemoteValuesComeFromTheContentFolder) {
  EXPECT_EQ(Call("getRemoteConfigInt", {"ads"}), NativeValue(25));
  // A text asked for as a number gives 0, just like a missing name.
  EXPECT_EQ(Call("getRemoteConfigInt", {"word"}), NativeValue(0));
  EXPECT_EQ(Call("getRemoteConfigInt", {"nothing"}), NativeValue(0));
  EXPECT_EQ(Text("getRemoteConfigString", {"word"}), "hi");
  // An object is returned as compact JSON, without the space that the content file has after the
  // colon.
  EXPECT_EQ(Text("getRemoteConfigString", {"frenzy"}), R"({"isOpen":true})");
  EXPECT_EQ(Text("getRemoteConfigString", {"nothing"}), "");
  EXPECT_EQ(Text("getRemoteConfigString", {"at"}), Engine::Options().contentFolder + "/device/a");
  EXPECT_EQ(Text("getProductSegment"), "calm");
  EXPECT_EQ(Text("getConfig", {3}), "_");
}

TEST_F(NativeSdkTest, FilesAreWrittenOnlyAtTheEndOfAFrameWithAChange) {
  // Maps each file to its size and modification time, so that rewriting a file with the same
  // content also counts as a change.
  const auto files = [this] {
    std::map<std::string, std::pair<uintmax_t, std::filesystem::file_time_type>> found;
    for (const auto& file : std::filesystem::recursive_directory_iterator(PersistentFolder()))
      if (file.is_regular_file()) found[file.path()] = {file.file_size(), file.last_write_time()};
    return found;
  };
  Call("mmSetIntValue", {"coins", 5});
  Frame();
  const auto before = files();
  // Setting the value that is already stored is no change, so a whole second must pass without a
  // write.
  Call("mmSetIntValue", {"coins", 5});
  Run(1);
  EXPECT_EQ(files(), before);
  Call("mmSetIntValue", {"coins", 6});
  EXPECT_EQ(files(), before) << "A value was written before the end of the frame.";
  Frame();
  EXPECT_NE(files(), before);
}

TEST_F(NativeSdkTest, UnknownMethodOrWrongArgumentsThrow) {
  // A misspelled method throws instead of being ignored. So does a missing argument, or a text in
  // place of a number.
  EXPECT_THROW(Call("showRewardAds", {"Energy"}), NotImplementedError);
  EXPECT_THROW(Call("showRewardAd", {"Energy"}), ArgumentError);
  EXPECT_THROW(Call("showRewardAd", {"Energy", "1"}), ArgumentError);
}

TEST_F(NativeSdkTest, OpensWebPagesAndStorePages) {
  List opened;
  const Log::Listener before = Log::SetListener([&opened](LogLevel, std::string_view text) {
    // The prefix is 14 characters long, and the rest of the line is the address.
    if (text.starts_with("[App.OpenUrl] ")) opened.emplace_back(text.substr(14));
  });
  Call("displayUrl", {"Help", "https://example.com/help"});
  Call("openPromoteUrl", {"com.other.game", "https://example.com/other"});
  // An address of the store app is turned into the store's web page, and the extra `referrer` is
  // left out.
  Call("openUrl", {"market://details?id=com.other.game&referrer=brae"});
  Call("getApp", {"com.other.game"});
  // The id contains characters that would change the address, so no page is opened: five calls
  // give four addresses.
  Call("getApp", {"com.other.game&x=/../"});
  Log::SetListener(before);
  const std::string store = "https://play.google.com/store/apps/details?id=com.other.game";
  EXPECT_EQ(opened, (List{"https://example.com/help", "https://example.com/other", store, store}));
}

TEST_F(NativeSdkTest, AccountsAreKeptAndFoundByTheirProviders) {
  const std::string first = Text("getFirebaseUserId");
  EXPECT_FALSE(first.empty());
  EXPECT_TRUE(Flag("isAnonymous"));
  // Signing in with a provider links it to the current anonymous account, so the id stays the same
  // and its progress isn't lost.
  Call("signInWithFacebook");
  EXPECT_EQ(Heard(), List{"onFirestoreConnected " + first});
  EXPECT_FALSE(Flag("isAnonymous"));
  EXPECT_FALSE(Flag("canUnlink", {"facebook.com"})) << "The only provider of an account can be unlinked.";
  Call("signInWithEmailAndPassword", {"ann@example.com", "secret"});
  EXPECT_EQ(Heard(), List{"onFirestoreConnected " + first});
  EXPECT_EQ(Text("getProviderLinkedDisplayName", {"password"}), "ann@example.com");
  Call("unlinkProvider", {"facebook.com"});
  // After the first unlinking, the password is the last provider left, so this call has to fail.
  Call("unlinkProvider", {"password"});
  EXPECT_EQ(Heard(), (List{"onFirestoreUnlinked facebook.com", "onFirestoreUnlinkedError password"}));

  Again();
  EXPECT_EQ(Text("getFirebaseUserId"), first);
  Call("signOutFirestore");
  EXPECT_EQ(Text("getFirebaseUserId"), "");
  Call("signIn");
  const std::string second = Text("getFirebaseUserId");
  EXPECT_NE(second, first);
  // The address already belongs to the first account. It is not moved to the second one, which
  // stays signed in, and the error names the reason.
  Call("signInWithEmailAndPassword", {"ann@example.com", "secret"});
  EXPECT_EQ(
      Heard(),
      (List{"onFirestoreConnected " + second,
            "onFirestoreConnectError ERROR_CREDENTIAL_ALREADY_IN_USE|password belongs to another account"}));
  Call("signOutFirestore");
  // Choosing the provider before `signIn` leads back to the first account. Without it, the earlier
  // `signIn` created a new one.
  Call("setSignInProvider", {"password", "ann@example.com", "secret"});
  Call("signIn");
  EXPECT_EQ(Heard(), List{"onFirestoreConnected " + first});
  // The file must not contain the password in readable form.
  EXPECT_EQ(tansy::Files::Read(PersistentFolder() + "/device/accounts.json")->find("secret"),
            std::string::npos);
}

TEST_F(NativeSdkTest, AccountIdThatIsAPathIsReplaced) {
  // The id becomes the name of a folder for the player's documents, so one with "../" would lead
  // out of that folder. It is replaced by a new id without dots.
  tansy::Files::Write(PersistentFolder() + "/device/accounts.json",
                      R"({"current": "../../x", "accounts": [{"id": "../../x", "providers": {}}]})");
  Again();
  EXPECT_EQ(Text("getFirebaseUserId").find('.'), std::string::npos);
  EXPECT_NE(Text("getFirebaseUserId"), "");
}

TEST_F(NativeSdkTest, DocumentsAreStoredPerAccountAndSnapshotsFollowChanges) {
  Call("readFirestore", {"messages"});
  // An update needs an existing document, so this one fails. Reading or watching a missing
  // document gives "{}" instead.
  Call("updateFirestore", {"messages", "stamp", R"({"time": 1})"});
  Call("snapshotFirestore", {"messages"});
  Call("setFirestore", {"messages", R"({"a": 1, "b": {"c": 2}})"});
  // An update replaces whole top-level entries: the object in "b" gives way to 3, and null is
  // stored as a value and doesn't delete "d". The document is then written as compact JSON,
  // whereas `setFirestore` keeps the text as it was given.
  Call("updateFirestore", {"messages", "stamp", R"({"b": 3, "d": null})"});
  Call("readFirestore", {"messages"});
  const std::string updated = R"({"a":1,"b":3,"d":null})";
  EXPECT_EQ(
      Heard(),
      (List{"onFirestoreReadData messages|{}", "onFirestoreUpdateFail messages|stamp",
            "onFirestoreSnapshot messages|{}", R"(onFirestoreSnapshot messages|{"a": 1, "b": {"c": 2}})",
            "onFirestoreSetSuccess messages", "onFirestoreSnapshot messages|" + updated,
            "onFirestoreUpdateSuccess messages|stamp", "onFirestoreReadData messages|" + updated}));

  Again();
  Call("readFirestore", {"messages"});
  // Signed out, there is no account to read from, so the read fails. The account created next
  // starts with an empty document of its own.
  Call("signOutFirestore");
  Call("readFirestore", {"messages"});
  Call("signIn");
  Call("readFirestore", {"messages"});
  const std::string second = Text("getFirebaseUserId");
  EXPECT_EQ(Heard(), (List{"onFirestoreReadData messages|" + updated, "onFirestoreReadFail messages|{}",
                           "onFirestoreConnected " + second, "onFirestoreReadData messages|{}"}));
}

TEST_F(NativeSdkTest, IntactFileThatCantBeOpenedIsNotReplaced) {
  using std::filesystem::perms;
  // The temporary object creates the accounts file and is gone again after `Id()`. The file lies
  // apart from the one that the SDK uses.
  const std::string accounts = PersistentFolder() + "/accounts.json", id = NativeAccounts(accounts).Id();
  const std::string document =
      PersistentFolder() + "/device/documents/players/" + Text("getFirebaseUserId") + "/notes.json";
  Call("setFirestore", {"notes", "{}"});
  // Lets a frame pass so that the document is on the disk before its permissions are taken away.
  Heard();
  for (const std::string& file : {accounts, document}) std::filesystem::permissions(file, perms::none);
  std::filesystem::permissions(PersistentFolder() + "/device", perms::all);
  {
    const OrdinaryUser user(PersistentFolder());
    EXPECT_THROW(NativeAccounts{accounts}, UsageError);
    Call("readFirestore", {"notes"});
  }
  EXPECT_EQ(Heard(), List{"onFirestoreReadFail notes|{}"});
  std::filesystem::permissions(accounts, perms::owner_all);
  // The same id shows that the unreadable file was not replaced by one with a new account.
  EXPECT_EQ(NativeAccounts(accounts).Id(), id);
}

TEST_F(NativeSdkTest, AccountIsWrittenOnceAFullDiskHasRoom) {
  Call("signOutFirestore");
  ExpectError("accounts.json can't be written yet");
  // Constructed in place and kept in an optional, so that `reset` can end the shortage in the
  // middle of the test.
  std::optional<FullDisk> disk(std::in_place);
  Call("signIn");
  disk.reset();
  const std::string id = Text("getFirebaseUserId");
  // There is room again, but the account hasn't been written yet. It has to be reported as unsaved
  // until a later attempt succeeds.
  EXPECT_FALSE(sdk->CanSave()) << "The player isn't told that something is not saved.";
  Run(1.1f);
  EXPECT_TRUE(sdk->CanSave());
  // The restart drops what is in memory, so the same id must have come from the file.
  Again();
  EXPECT_EQ(Text("getFirebaseUserId"), id);
}

TEST_F(NativeSdkTest, ExternalEditOfAWatchedDocumentIsReportedOnce) {
  Call("setFirestore", {"messages", "{}"});
  Call("setFirestore", {"other", "{}"});
  Call("snapshotFirestore", {"messages"});
  Heard();
  const std::string folder = PersistentFolder() + "/device/documents/players/" + Text("getFirebaseUserId");
  // Changes a document as another program would, past the SDK.
  const auto edit = [&](const char* document, const char* text) {
    const std::string path = folder + "/" + document + ".json";
    tansy::Files::Write(path, text);
    // The game notices the edit by the file's modification time. On some file systems, this time is coarse
    // and may equal the time of the game's own write, so a later time is set.
    std::filesystem::last_write_time(path, std::filesystem::last_write_time(path) + std::chrono::seconds(5));
  };
  edit("messages", R"({"a": 1})");
  edit("other", R"({"a": 1})");
  // Leaves enough time for the edit to be noticed and for a repeated report to show up. The edit
  // of "other" is not reported, because no snapshot was requested for it.
  Run(3);
  EXPECT_EQ(std::exchange(hearing->heard, {}), List{R"(onFirestoreSnapshot messages|{"a": 1})"});
  // The SDK's own write also changes the file, but must not be taken for an edit from outside, so
  // one snapshot is expected.
  Call("setFirestore", {"messages", R"({"a": 2})"});
  Run(3);
  EXPECT_EQ(hearing->heard,
            (List{R"(onFirestoreSnapshot messages|{"a": 2})", "onFirestoreSetSuccess messages"}));
}

TEST_F(NativeSdkTest, SharedDocumentsAndFunctionsAreReadFromFiles) {
  const std::string shared = PersistentFolder() + "/device/documents/shared/global_notify";
  tansy::Files::MakeFolder(shared);
  tansy::Files::Write(shared + "/mails.json", R"({"m1": {}})");
  Call("readFirestore", {"global_notify", "mails"});
  Call("readFirestore", {"global_notify", "none"});
  // Names that lead out of the folder are refused, which differs from a missing document: that one
  // is read as "{}".
  Call("readFirestore", {"..", "../../store"});
  Call("cloudfunction", {"rank", ""});
  // The id from the request is copied into the answer, so the game can match the two.
  Call("cloudfunction", {"rank", R"({"func_unique_id": "7"})"});
  // From the folder of the functions, this path leads to the existing file `remote_config.json`.
  // The failure therefore comes from the name and not from a missing file.
  Call("cloudfunction", {"../remote_config", ""});
  EXPECT_EQ(Heard(),
            (List{R"(onFirestoreReadData global_notify|mails|{"m1": {}})",
                  "onFirestoreReadData global_notify|none|{}", "onFirestoreReadFail ..|../../store|{}",
                  R"(onCloudFunctionResult rank|{"rank_list":[]})",
                  R"(onCloudFunctionResult rank|{"rank_list":[],"func_unique_id":"7"})",
                  "onCloudFunctionFailed ../remote_config|{}"}));
}

}  // namespace
}  // namespace tansy
