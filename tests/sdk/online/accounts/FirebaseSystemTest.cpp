/*
 * Checks signing in, changing accounts and the requests for cloud documents and functions, all
 * against a simulated phone. The phone answers with messages that arrive while Run advances the
 * time. Tests delay, drop or rewrite these messages through the Staging hook, or send their own
 * with Send. The callbacks write notes, so each check compares the exact texts and their order.
 * InitSystem has to run before the sign-in, also after each simulated restart.
 */
#include "base/Utf.h"
#include "engine/core/Clock.h"
#include "engine/files/Files.h"
#include "sdk/foundation/SdkTest.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/services/LogUtils.h"
#include "sdk/online/accounts/FirebaseSystem.h"

namespace tansy {
namespace {

using List = std::vector<std::string>;
using Osprey::SaveData::SaveUtils;

class FirebaseSystemTest : public Osprey::SdkTest {
 protected:
  FirebaseSystemTest() : SdkTest(R"({"x": 1})") { Begin(); }
  void Begin() { Accounts().InitSystem(); }
  void Again() {
    Restart();
    Begin();
  }
  static FirebaseSystem& Accounts() { return FirebaseSystem::Instance(); }

  FirebaseSystem::TextCallback Noting(const std::string& what) {
    return [this, what](const std::string& text) { Note(what + " " + text); };
  }
  FirebaseSystem::FailCallback NotingFailure() {
    return [this](const std::string& code, const std::string& message) {
      Note("fail " + code + ", " + message);
    };
  }
  // Lets time pass, then returns the notes and clears them, so each check sees only what is new.
  // The default of 0.3 seconds is enough for undelayed responses. Tests that need to see an
  // immediate refusal read `happened` directly.
  List Happened(float seconds = 0.3f) {
    Run(seconds);
    return EngineTest::Happened();
  }
  List SignIn() {
    Accounts().SignInAuto(Noting("ok"), NotingFailure());
    return Happened();
  }
  /// Drops all messages from the phone with this method name.
  void Lose(std::string_view method) {
    // This replaces any earlier hook and stays until Staging is set again. The name is kept as a
    // view, so it must outlive the hook, as string literals do.
    device->Staging = [method](NativeSdk::Message& message) { message.isDropped = message.method == method; };
  }
};

TEST_F(FirebaseSystemTest, SignInTellsWhichCopyOfTheProgressToTrust) {
  EXPECT_FALSE(Accounts().CanUploadCloudData());
  EXPECT_EQ(SignIn(), List{"ok NeedCheckCloudData"})
      << "The first sign-in on a device must ask for a check of the saved game in the cloud.";
  EXPECT_FALSE(Accounts().CanUploadCloudData());
  // The upload is allowed only after the game has confirmed the check. Before that, the progress
  // on the device could overwrite a better one in the cloud.
  Accounts().SetCheckCloudDataFinish(true);
  EXPECT_TRUE(Accounts().CanUploadCloudData());
  EXPECT_EQ(FirebaseSystem::LastCache_FirebaseID(), "")
      << "The id of an anonymous account must not be stored as the last one.";

  // The saved game in the cloud has not been downloaded yet. Linking another provider to the account doesn't
  // change that.
  Accounts().SetDownloadCloudDataFinish(false);
  Accounts().SignIn_WithFackbook(Noting("ok"), NotingFailure());
  EXPECT_EQ(Happened(), List{"ok Success"});
  EXPECT_FALSE(Accounts().CanUploadCloudData());
  EXPECT_EQ(FirebaseSystem::LastCache_FirebaseID(), Accounts().FirebaseID())
      << "The id must be stored once the account is linked to a provider.";

  Again();
  // Error reports contain the player's id even before the player is signed in.
  ExpectError("uid:" + FirebaseSystem::LastCache_FirebaseID());
  Osprey::LogUtils::LogErrorToSDK("lost");
  EXPECT_EQ(SignIn(), List{"ok Success"});
  EXPECT_TRUE(Accounts().CanUploadCloudData());
  // This pretends that the progress on the device belongs to another account. The sign-in must
  // then demand a download, and uploads stay blocked.
  SaveUtils::SetString("LOCAL_DATA_FIREBASE_ID", "somebody-else");
  Again();
  EXPECT_EQ(SignIn(), List{"ok DownloadCloudDataForce"});
  EXPECT_FALSE(Accounts().CanUploadCloudData());
}

TEST_F(FirebaseSystemTest, RelinkingAProviderSwitchesToItsAccount) {
  SignIn();
  Accounts().SignIn_WithEmail("ann@example.com", "secret", nullptr, nullptr);
  Run(0.3f);
  const std::string ann = Accounts().FirebaseID();
  // Signing out on the phone and deleting the saved data makes the device look new, so the next
  // automatic sign-in gets a different account from Ann's.
  device->CallStatic("signOutFirestore", {});
  SaveUtils::DeleteAll();
  Again();
  SignIn();
  EXPECT_NE(Accounts().FirebaseID(), ann);

  Accounts().SignIn_WithEmail("ann@example.com", "secret", Noting("ok"), NotingFailure());
  // The address already has an account, so it can't be linked to the current one. The system only
  // reports this and keeps the address and password, which is why the relinking below gets none.
  EXPECT_EQ(Happened(), List{"fail ChangeAccountManual, password belongs to another account"});
  // The first attempt to change the account fails, because there is no network.
  device->Staging = [](NativeSdk::Message& message) {
    // The text is split at the bar into the code and the message. The message is empty here, so
    // the note ends after the comma.
    message.method = "onFirestoreConnectError";
    message.text = "ERROR_NETWORK|";
  };
  Accounts().RelinkLastChooseProvider(Noting("ok"), NotingFailure());
  EXPECT_EQ(Happened(), List{"fail ERROR_NETWORK, "});
  device->Staging = nullptr;
  // The phone may report its connection to the current account once more. After that, the second attempt must
  // still know the email address and the password.
  device->Send("onFirestoreConnected");
  Happened();
  Accounts().RelinkLastChooseProvider(Noting("ok"), NotingFailure());
  EXPECT_EQ(Happened(), List{"ok DownloadCloudDataForce"});
  EXPECT_EQ(Accounts().FirebaseID(), ann);
}

TEST_F(FirebaseSystemTest, FailedSwitchKeepsTheCurrentAccount) {
  SignIn();
  Accounts().SignIn_WithEmail("ann@example.com", "secret", nullptr, nullptr);
  Run(0.3f);
  const std::string ann = Accounts().FirebaseID();
  device->CallStatic("signOutFirestore", {});
  Accounts().SignIn_WithFackbook(nullptr, nullptr);
  Run(0.3f);
  const std::string own = Accounts().FirebaseID();
  ASSERT_NE(own, ann);
  Accounts().SignIn_WithEmail("ann@example.com", "wrong", nullptr, nullptr);
  Run(0.3f);
  // Only the message that carries Ann's id becomes an error. Others pass unchanged, so the system
  // can return to the account it had before.
  device->Staging = [&ann](NativeSdk::Message& message) {
    if (message.text != ann) return;
    message.method = "onFirestoreConnectError";
    message.text = "ERROR_WRONG_PASSWORD|No.";
  };
  Accounts().RelinkLastChooseProvider(Noting("moved"), NotingFailure());
  Run(0.3f);
  // The failure has to be reported first. Only the first note is compared.
  EXPECT_EQ(happened.at(0), "fail ERROR_WRONG_PASSWORD, No.");
  EXPECT_EQ(Accounts().FirebaseID(), own);
}

TEST_F(FirebaseSystemTest, SignInFailsAfterATimeoutButLateSuccessStillCounts) {
  Accounts().SignIn_WithApple(Noting("ok"), NotingFailure());
  Accounts().SignOut_WithEmail(Noting("ok"), NotingFailure());
  // Both calls fail before they return, so the notes are read without letting time pass, and
  // cleared by hand.
  EXPECT_EQ(happened, (List{"fail apple.com, cannot sign in", "fail password, cannot unlink"}));
  happened.clear();

  device->Staging = [](NativeSdk::Message& message) { message.delay = 40; };
  Accounts().SignInAuto(Noting("ok"), NotingFailure());
  // A second sign-in during the first one is ignored: neither of its callbacks is called, so only
  // one failure is noted below.
  Accounts().SignInAuto(Noting("not asked"), NotingFailure());
  EXPECT_EQ(Happened(31), List{"fail error, result error"});
  // The response is 40 seconds late. It is still missing after 31 seconds, when the failure is
  // reported, and arrives within the next 10.
  EXPECT_EQ(Happened(10), List{"ok NeedCheckCloudData"}) << "A late response must still count.";
}

TEST_F(FirebaseSystemTest, ResponsesReachTheirRequest) {
  SignIn();
  struct Case {
    const char* method;
    const char* answer;
    List served;
  };
  // A response names the document, then optionally a key, then the content, separated by bars. A
  // bar inside the JSON must not be taken for a separator, as the first case shows. Responses for
  // an unknown key or document, or without any content, reach nobody.
  const Case cases[] = {
      {"onFirestoreReadData", R"(notes|{"a": "x|y", "b": []})", {R"(own {"a": "x|y", "b": []})"}},
      {"onFirestoreReadData", R"(notes|mails|{"a": 1})", {R"(mails {"a": 1})"}},
      {"onFirestoreReadData", "notes|mails|", {"mails "}},
      {"onFirestoreReadData", R"(notes|others|{"a": 1})", {}},
      {"onFirestoreReadFail", "notes|mails|no right", {"mails failed: no right"}},
      {"onFirestoreReadFail", "notes|no network", {"own failed: no network"}},
      {"onFirestoreReadData", "other|{}", {}},
      {"onFirestoreReadData", "notes", {}},
  };
  for (const Case& one : cases) {
    // The phone's own responses are dropped, so that only the one sent by hand can serve a
    // request. The hook has to be gone before that one is sent, or it could be dropped too.
    Lose("onFirestoreReadData");
    Accounts().ReadFirestoreAsync("notes", Noting("own"), Noting("own failed:"));
    Accounts().ReadFirestoreAsync("notes", "mails", Noting("mails"), Noting("mails failed:"));
    device->Staging = nullptr;
    device->Send(one.method, one.answer);
    EXPECT_EQ(Happened(), one.served) << one.method << " " << one.answer;
    // At least one of the two reads is still waiting. After 15 seconds it fails, and its note is
    // thrown away here so that it can't appear in the next case.
    Happened(16);
  }
}

TEST_F(FirebaseSystemTest, LostRequestsFailAfterATimeout) {
  SignIn();
  device->Staging = [](NativeSdk::Message& message) { message.isDropped = true; };
  Accounts().ReadFirestoreAsync("notes", Noting("read"), Noting("read failed"));
  Accounts().UpdateFirestoreAsync("notes", "key", "{}", Noting("updated"), Noting("update failed"));
  Accounts().SetFirestoreAsync(
      "notes", "{}", [this] { Note("set"); }, [this] { Note("set failed"); });
  Accounts().ExecuteCloudFunctionAsync("rank", Json(), Noting("ran"), Noting("run failed"));
  // The limit is 15 seconds: nothing may fail after 14, and everything must have failed after 16.
  EXPECT_EQ(Happened(14), List());
  EXPECT_EQ(Happened(2), (List{"read failed ", "update failed ", "set failed", "run failed "}));
  Accounts().SetFirestoreAsync(
      "notes", "", [this] { Note("set"); }, [this] { Note("refused"); });
  EXPECT_EQ(happened, List{"refused"}) << "An empty document must be refused.";
}

TEST_F(FirebaseSystemTest, DocumentIsReplacedOnlyAfterACertainResponse) {
  SignIn();
  // ReadToReplaceAsync first writes a mark into the document and reads only after the response to
  // that. A rejected mark means that there is no document, which gives "{}". Without a certain
  // answer the call has to fail, because the caller would otherwise replace progress that it has
  // never seen.
  const struct {
    const char* what;
    const char* document;
    /// How many responses wrongly say that there is no document.
    int wrong;
    const char* method;
    float delay;
    List expected;
  } cases[] = {
      {"no document", "", 0, "", 0, {"read {}"}},
      {"a slow rejection", "", 0, "onFirestoreUpdateFail", 3, {"read {}"}},
      {"a lost rejection", "", 0, "onFirestoreUpdateFail", 99, {"failed"}},
      {"a slow confirmation", R"({"a":1})", 0, "onFirestoreUpdateSuccess", 3, {"read a"}},
      {"a lost confirmation", R"({"a":1})", 0, "onFirestoreUpdateSuccess", 99, {"failed"}},
      {"wrong responses", R"({"a":1})", 3, "", 0, {"read a"}},
      {"only wrong responses", R"({"a":1})", 99, "", 0, {"failed"}},
  };
  for (const auto& one : cases) {
    device->Staging = nullptr;
    // Cases without a document must come first, since nothing removes the document once a case has
    // stored it.
    if (*one.document) Accounts().SetFirestoreAsync("notes", one.document);
    Run(0.1f);
    // The cloud becomes reachable just when the delayed response arrives. A read that doesn't wait
    // for it gets the old copy with "a":0 and is noted differently from "read a".
    const double online = Clock::RealTime() + one.delay;
    // The hook counts down its own copy of `wrong`. With 3, the first three reads are answered
    // with an empty document and the fourth one correctly. With 99, the right answer doesn't come
    // in time.
    device->Staging = [&one, online, wrong = one.wrong](NativeSdk::Message& message) mutable {
      if (message.method == one.method) message.delay = one.delay;
      if (message.method != "onFirestoreReadData") return;
      if (wrong-- > 0) message.text = "notes|{}";
      // Until the cloud can be reached, the SDK responds with an old copy, to which it has added the mark.
      if (Clock::RealTime() < online) message.text = ReplaceAll(message.text, R"("a":1)", R"("a":0)");
    };
    Accounts().ReadToReplaceAsync(
        "notes",
        [this](const std::string& text) { Note(text.starts_with(R"({"a":1,)") ? "read a" : "read " + text); },
        [this](const std::string&) { Note("failed"); });
    EXPECT_EQ(Happened(16), one.expected) << one.what;
  }
}

TEST_F(FirebaseSystemTest, SeveralCallersCanReplaceADocumentAtOnce) {
  SignIn();
  Accounts().SetFirestoreAsync("notes", R"({"a":1})");
  // The confirmations take longer than the other messages, so the twelve calls overlap. Each of
  // them must still get its document.
  device->Staging = [](NativeSdk::Message& message) {
    message.delay = message.method == "onFirestoreUpdateSuccess" ? 0.2f : 0.1f;
  };
  for (int i = 0; i < 12; ++i)
    Accounts().ReadToReplaceAsync(
        "notes", [this](const std::string&) { Note("read"); }, Noting("failed"));
  EXPECT_EQ(Happened(2), List(12, "read"));
}

TEST_F(FirebaseSystemTest, FunctionResponseReachesTheCallItNames) {
  // The phone's own answers to these calls are dropped. The messages sent below have a different
  // method or text and pass.
  device->Staging = [](NativeSdk::Message& message) {
    message.isDropped = message.method == "onCloudFunctionFailed" && message.text == "rank|{}";
  };
  Accounts().ExecuteCloudFunctionAsync("rank", Json(), Noting("any"), Noting("any failed"));
  // Both calls use the same function name, and only this one has an id. A response that contains
  // the id belongs to it, and a response without one goes to the call that gave none.
  Accounts().ExecuteCloudFunctionAsync("rank", Json(), Noting("one"), Noting("one failed"), "1");
  device->Send("onCloudFunctionFailed", R"(rank|{"func_unique_id": "1", "why": "a|b"})");
  EXPECT_EQ(Happened(), List{R"(one failed {"func_unique_id": "1", "why": "a|b"})"});
  device->Send("onCloudFunctionResult", R"(rank|{"list": []})");
  EXPECT_EQ(Happened(), List{R"(any {"list": []})"});
}

TEST_F(FirebaseSystemTest, DocumentsAreNotMixedUpBetweenAccounts) {
  SignIn();
  const std::string first = Accounts().FirebaseID();
  Accounts().SetFirestoreAsync("notes", R"({"of":"first"})");
  Accounts().SignIn_WithEmail("ann@example.com", "secret", nullptr, nullptr);
  Run(0.3f);
  // Sign in to the second account while the response for the first one is still on its way.
  device->Staging = [](NativeSdk::Message& message) {
    if (message.method == "onFirestoreReadData")
      message.delay = message.text.find("first") != std::string::npos ? 2 : 0;
  };
  Accounts().ReadFirestoreAsync("notes", Noting("first"), Noting("first failed"));
  device->CallStatic("signOutFirestore", {});
  Accounts().SignInAuto(nullptr, nullptr);
  // The change of the account ends the waiting read at once, although its response is still two
  // seconds away.
  EXPECT_EQ(Happened(), List{"first failed "});
  EXPECT_NE(Accounts().FirebaseID(), first);
  Accounts().ReadFirestoreAsync("notes", Noting("second"), Noting("second failed"));
  EXPECT_EQ(Happened(1), List())
      << "The document must not be requested while a response for the previous account can still arrive.";
  // The late response for the first account has arrived by now and was given to nobody. Its
  // arrival also ends the waiting, long before the 15 seconds are over.
  EXPECT_EQ(Happened(2), List{"second {}"});
}

TEST_F(FirebaseSystemTest, RequestsDuringAnAccountChangeAreRefused) {
  Accounts().SignInAuto(nullptr, nullptr);
  Run(0.3f);
  // Signs in directly on the phone, past the account system, which learns of the change only from
  // the phone's message.
  const auto change = [this](const char* player) {
    device->CallStatic("setSignInProvider", std::vector<NativeValue>{"password", player, ""});
    device->CallStatic("signIn", {});
  };
  change("ann");
  Run(0.3f);
  device->CallStatic("signOutFirestore", {});
  change("ben");
  // The phone has already changed the account, but has not told the game yet.
  Accounts().ReadFirestoreAsync("notes", Noting("read"), Noting("read refused"));
  Accounts().UpdateFirestoreAsync("notes", "key", "{}", Noting("updated"), Noting("update refused"));
  Accounts().SetFirestoreAsync(
      "notes", "{}", [this] { Note("set"); }, [this] { Note("set refused"); });
  // The refusals come within the calls. A read that was never sent fails with "default", whereas
  // one that was already sent fails with an empty text, as Ben's does below.
  EXPECT_EQ(happened, (List{"read refused default", "update refused key", "set refused"}));
  Happened();

  // The response to a read of Ben's document is lost. If it arrived late, it could be mistaken for Ann's
  // document. So reads for Ann are only sent after 15 seconds. They fail if the account changes earlier.
  Lose("onFirestoreReadData");
  Accounts().ReadFirestoreAsync("notes", Noting("ben"), Noting("ben failed"));
  change("ann");
  EXPECT_EQ(Happened(), List{"ben failed "});
  Accounts().ReadFirestoreAsync("notes", Noting("ann"), Noting("ann failed"));
  device->Staging = nullptr;
  change("ben");
  // Ann's read was still being held back, so it fails as one that was never sent.
  EXPECT_EQ(Happened(), List{"ann failed default"});
  Accounts().ReadFirestoreAsync("notes", Noting("ben"), Noting("ben failed"));
  // The lost read is now 0.3 + 0.3 + 14 = 14.6 seconds old, so Ben's new read still has to wait.
  // Two seconds later, the 15 seconds are over.
  EXPECT_EQ(Happened(14), List());
  EXPECT_EQ(Happened(2), List{"ben {}"});
}

}  // namespace
}  // namespace tansy
