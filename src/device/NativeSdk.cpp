/*
 * Plays the part of the phone's service SDK on this machine. A call arrives by name in
 * `CallStatic`, a table finds its handler, and the handler works on the local store, the accounts,
 * the games records or JSON files. Some results are returned directly; others go through `Send`,
 * which has them delivered to the listener object in the scene. A callback in the engine's
 * write-down step saves the data, passes on the notifications, and about once a second retries
 * waiting files and looks for changed documents. `Get` creates the one instance that all of this
 * shares.
 */
#include "device/NativeSdk.h"

#include <algorithm>
#include <filesystem>

#include "base/Errors.h"
#include "base/Log.h"
#include "base/RunState.h"
#include "base/Utf.h"
#include "device/DeviceFile.h"
#include "engine/core/App.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Lifecycle.h"
#include "engine/core/Scene.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"

namespace tansy {

namespace {

constexpr const char* Listener = "KestrelSdkListener";
// The provider names are keys in the saved accounts. If one of them changed, existing links under
// the old name would no longer be found.
constexpr const char* PlayGames = "playgames.google.com";
constexpr const char* Facebook = "facebook.com";
constexpr const char* Email = "password";
constexpr const char* OwnPackage = "com.tansy.brae";
/// The beginning of a URL that opens an app's page in the store app of the phone. The app's id follows.
constexpr std::string_view StoreAddress = "market://details?id=";
/// The beginning of a URL that opens an app's page on the store's website. The app's id follows.
constexpr std::string_view StorePage = "https://play.google.com/store/apps/details?id=";
constexpr size_t MostNotes = 400;

/// Methods that have no effect on this machine. Their calls are only logged.
constexpr std::string_view OnlyNoted[] = {"onStart",
                                          "onResume",
                                          "onPause",
                                          "onStop",
                                          "onDestroy",
                                          "listen",
                                          "saveUserAttribute",
                                          "trackEvent",
                                          "trackMainLine",
                                          "recordCoreAction",
                                          "commitCoreAction",
                                          "trackActivityStart",
                                          "trackActivityEnd",
                                          "trackActivityStep",
                                          "trackActivityEvent",
                                          "spendVirtualCurrency",
                                          "earnVirtualCurrency",
                                          "trackScreenStart",
                                          "trackScreenEnd",
                                          "trackRetentionStep",
                                          "trackEngagement",
                                          "crossPromotionResPrepared",
                                          "crossPromotionFinished"};

RunState<std::shared_ptr<NativeSdk>> TheSdk;
// Makes `NativeClass::Open` return null, as on a device without the SDK. `NativeSdk::Get` doesn't
// look at it.
bool IsMissing = false;

/// Parses a JSON text. If it is not valid, returns null and logs an error that names `origin`, the source of
/// the text.
Json ParseJson(const std::string& text, const std::string& origin) {
  try {
    return Json::Parse(text);
  } catch (const JsonError& error) {
    Log::Error("[NativeSdk] " + origin + ": " + error.Message());
    return {};
  }
}

// Returns null for a file that can't be read as well as for invalid JSON, so callers test the
// result before they use it.
Json ReadJson(const std::string& path) {
  const std::optional<std::string> text = Files::Read(path);
  return text ? ParseJson(*text, path) : Json();
}

/// Reads the simulated remote configuration. Its URLs may begin with "device://", which is replaced with the
/// path of the folder that holds the configuration. On phones, the URLs lead to files on the web; here, those
/// files are in this folder.
Json ReadRemoteConfig() {
  const std::string folder = Folders::Data() + "/device/";
  // The text "null" stands in for a file that can't be read. It is valid JSON, so no parse error
  // is logged in that case.
  const std::string text = Files::Read(folder + "remote_config.json").value_or("null");
  // The folder is inserted into strings of a JSON text, so it must be escaped like them. Writing
  // it as JSON does that, and the quotes at both ends are then cut off. A folder named a"b is
  // inserted as a\"b, for example.
  const std::string quoted = Json(folder).Text();
  return ParseJson(ReplaceAll(text, "device://", quoted.substr(1, quoted.size() - 2)), "remote_config.json");
}

void ShowInStore(const std::string& package) {
  constexpr std::string_view PackageCharacters =
      "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789._";
  // The name is added to the URL without escaping, so a character such as "&" or "/" would change
  // what the URL means. An empty name or one with other characters opens nothing.
  if (!package.empty() && package.find_first_not_of(PackageCharacters) == std::string::npos)
    App::OpenUrl(std::string(StorePage) + package);
}

}  // namespace

/// The arguments of a call from the game, read by index and type.
class NativeSdk::Arguments {
 public:
  Arguments(std::string_view method, std::span<const NativeValue> values)
      : method_(method), values_(values) {}

  std::string_view Method() const { return method_; }
  size_t Count() const { return values_.size(); }
  const NativeValue& At(size_t index) const {
    // Handlers read their arguments without checking the count first, so a call with too few
    // arguments ends here with an error that names the method.
    if (index >= values_.size()) throw ArgumentError(std::string(method_) + " needs more arguments.");
    return values_[index];
  }
  // The type has to match exactly, because `get_if` doesn't convert. An `int32_t` is rejected
  // where an `int64_t` is read, for example.
  template <class T>
  const T& As(size_t index) const {
    if (const T* value = std::get_if<T>(&At(index))) return *value;
    throw ArgumentError(std::string(method_) + " takes another kind of argument at place " +
                        std::to_string(index) + ".");
  }
  const std::string& Text(size_t index) const { return As<std::string>(index); }

 private:
  // Both members are views of the caller's data, so an `Arguments` object must not be kept after
  // the call has ended.
  std::string_view method_;
  std::span<const NativeValue> values_;
};

std::shared_ptr<NativeClass> NativeClass::Open() { return IsMissing ? nullptr : NativeSdk::Get(); }

std::shared_ptr<NativeSdk> NativeSdk::Get() {
  if (!*TheSdk) *TheSdk = std::shared_ptr<NativeSdk>(new NativeSdk());
  return *TheSdk;
}

void NativeSdk::SetMissing(bool missing) { IsMissing = missing; }

// Changes the value in memory and not in the configuration file. The message is the one that is
// sent at the start, so the game learns that there are values to read.
void NativeSdk::SetRemoteValue(std::string_view key, Json value) {
  remoteConfig_.Set(key, std::move(value));
  Send("onRemoteConfigPrepared");
}

// Members are initialized in the order of their declaration in the class, not in the order of this
// list. `store_` uses `folder_`, so `folder_` has to be declared before it.
NativeSdk::NativeSdk()
    : folder_(Folders::OwnFolder("device")),
      store_(folder_ + "/store.db"),
      accounts_(Folders::OwnFile("device/accounts.json")),
      games_(Folders::OwnFile("device/games.json")),
      messages_(Folders::Data() + "/device/in_app_messages.json", Folders::OwnFile("device/messages.json")),
      remoteConfig_(ReadRemoteConfig()) {
  if (const Json* const segment = remoteConfig_.Find("product_segment")) Segment = segment->ToText();
  // The callback captures nothing and looks the instance up in `TheSdk` each time. It therefore
  // relies on `TheSdk` being set when it runs, which `Get` does as soon as this constructor has
  // returned.
  Engine::WriteDown().Add([] {
    NativeSdk& sdk = **TheSdk;
    if (Engine::IsPaused())
      sdk.store_.FlushToDisk();
    else
      sdk.store_.Flush();
    // Has to come after the flush above, and is left out while the store is failing: a letter must
    // not be marked as sent before the data it was stored in has been written.
    if (!sdk.store_.IsFailing()) sdk.messages_.WriteDown();
    sdk.notices_.ApplyChanges();
    // When the game quits, the interval is ignored, so that waiting files get one more try.
    if (Clock::RealTime() >= sdk.nextSecond_ || Engine::IsQuitting()) {
      sdk.nextSecond_ = Clock::RealTime() + 1;
      DeviceFile::WriteWaiting();
      sdk.LookAtDocuments();
    }
  });
}

// Covers both ways of saving: the key-value store, and the record files whose last write failed.
bool NativeSdk::CanSave() const { return !store_.IsFailing() && !DeviceFile::IsAnyWaiting(); }

// A method in the table goes to its handler, which logs the call only if it does so itself. A
// method in `OnlyNoted` is logged and returns an empty value. Any other name raises an error, so a
// new method has to be added to one of the two lists.
NativeValue NativeSdk::CallStatic(std::string_view method, std::span<const NativeValue> arguments) {
  const auto handler = Handlers().find(method);
  if (handler != Handlers().end()) return (this->*handler->second)(Arguments(method, arguments));
  if (std::find(std::begin(OnlyNoted), std::end(OnlyNoted), method) == std::end(OnlyNoted))
    throw NotImplementedError("The service SDK has no method " + std::string(method) + ".");
  LogCall(Arguments(method, arguments));
  return {};
}

void NativeSdk::Send(std::string method, std::string text) {
  Message message{std::move(method), std::move(text)};
  // `Staging`, if set, sees the message before it is sent. The drop mark, the texts and the delay
  // are read only afterwards, so what it sets there takes effect.
  if (Staging) Staging(message);
  if (message.isDropped) return;
  // The texts are copied, because the delivery can run after `Send` has returned. The listener is
  // looked up at the delivery, so the message goes to the object that is in the scene by then. If
  // there is none, the message is lost.
  const auto deliver = [method = message.method, text = message.text] {
    const Ref<SceneObject> object = Scene::Find(Listener);
    if (!object) return;
    for (const Ref<Component>& component : object->All())
      if (component && component->Type().Has(Callback::NativeMessage))
        Lifecycle::CallGuarded(*component, "OnNativeMessage",
                               [&] { component->OnNativeMessage(method, text); });
  };
  // A delay of 2 is passed to `After` as 2000.
  if (message.delay > 0)
    After(message.delay * 1000, deliver);
  else
    Engine::Post(deliver);
}

const std::unordered_map<std::string_view, NativeSdk::Handler>& NativeSdk::Handlers() {
  using S = NativeSdk;
  // Built once, at the first call. The keys are views of string literals, which last as long as
  // the program. Several names can share a handler: the four "mmSet" methods all use `SetValue`,
  // because the value keeps its own type inside `NativeValue`.
  static const std::unordered_map<std::string_view, Handler> handlers = {
      {"onCreate", &S::Start},
      {"onKill", &S::Kill},
      {"logError", &S::LogError},

      {"mmRemoveKey", &S::RemoveKey},
      {"mmClearAll", &S::ClearKeys},
      {"mmContainsKey", &S::ContainsKey},
      {"mmSetStringValue", &S::SetValue},
      {"mmSetIntValue", &S::SetValue},
      {"mmSetLongValue", &S::SetValue},
      {"mmSetBoolValue", &S::SetValue},
      {"mmGetStringValue", &S::GetValue},
      {"mmGetIntValue", &S::GetValue},
      {"mmGetLongValue", &S::GetValue},
      {"mmGetBoolValue", &S::GetValue},

      {"getConfig", &S::GetConfig},
      {"getRemoteConfigInt", &S::GetRemoteInt},
      {"getRemoteConfigString", &S::GetRemoteText},
      {"getProductSegment", &S::GetSegment},

      {"showProgressBar", &S::ShowProgress},
      {"hideProgressBar", &S::HideProgress},

      {"hasRewardAd", &S::AskRewardAd},
      {"showRewardAd", &S::ShowRewardAd},
      {"showRewardedInterstitial", &S::ShowRewardAd},
      {"showFullAd", &S::ShowFullAd},

      {"signIn", &S::SignIn},
      {"signInWithPlayGames", &S::SignInWithPlayGames},
      {"signInWithFacebook", &S::SignInWithFacebook},
      {"signInWithEmailAndPassword", &S::SignInWithEmail},
      {"setSignInProvider", &S::ChooseProvider},
      {"unlinkProvider", &S::Unlink},
      {"signOutFirestore", &S::SignOut},
      {"getFirebaseUserId", &S::GetUserId},
      {"isAnonymous", &S::IsAnonymous},
      {"isProviderLinked", &S::IsLinked},
      {"canUnlink", &S::CanUnlink},
      {"getProviderLinkedDisplayName", &S::GetDisplayName},

      {"readFirestore", &S::ReadDocument},
      {"setFirestore", &S::SetDocument},
      {"updateFirestore", &S::UpdateDocument},
      {"snapshotFirestore", &S::WatchDocument},
      {"cloudfunction", &S::RunFunction},

      {"pushLocalMessage", &S::PlanNotice},
      {"cancelLocalMessage", &S::CancelNotice},
      {"updateGoogleAchievement", &S::UpdateAchievement},
      {"updateGoogleLeaderBoard", &S::UpdateBoard},
      {"showGoogleAchievements", &S::ShowAchievements},
      {"showGoogleLeaderBoards", &S::ShowBoards},
      {"getPushToken", &S::GetPushToken},
      {"copyText", &S::CopyText},
      {"openUrl", &S::OpenAddress},
      {"displayUrl", &S::OpenAddress},
      {"openPromoteUrl", &S::OpenPromotion},
      {"getApp", &S::OpenStorePage},
      {"checkAppInstalled", &S::IsAppInstalled},
  };
  return handlers;
}

// --- Start, end and log ----------------------------------------------------------

NativeValue NativeSdk::Start(const Arguments&) {
  Send("onRemoteConfigPrepared");
  Send("onInitialized");
  // `TakeDueMessages` counts a start whenever there are letters, so a second "onCreate" in the
  // same run would count as another start.
  for (NativeMessages::Outgoing& message : messages_.TakeDueMessages())
    Send(std::move(message.method), std::move(message.text));
  return {};
}

NativeValue NativeSdk::Kill(const Arguments&) {
  Engine::RequestQuit();
  return {};
}

void NativeSdk::LogCall(const Arguments& a) {
  std::string line(a.Method());
  // Puts a space before the first argument and commas before the others, as in "trackEvent
  // level,3".
  for (size_t i = 0; i < a.Count(); ++i) line += (i ? "," : " ") + TextOf(a.At(i));
  Log::Info("[NativeSdk] " + line);
  // At 400 lines, the oldest 200 are removed in one step, and the new line becomes number 201.
  // This way, most calls don't have to move the remaining lines.
  if (loggedCalls_.size() >= MostNotes)
    loggedCalls_.erase(loggedCalls_.begin(), loggedCalls_.begin() + MostNotes / 2);
  loggedCalls_.push_back(std::move(line));
}

NativeValue NativeSdk::LogError(const Arguments& a) {
  Log::Error("[NativeSdk.logError] " + a.Text(0));
  return {};
}

// --- Saved data --------------------------------------------------------------------

NativeValue NativeSdk::RemoveKey(const Arguments& a) { return store_.Remove(a.Text(0)), NativeValue(); }
NativeValue NativeSdk::ClearKeys(const Arguments&) { return store_.Clear(), NativeValue(); }
NativeValue NativeSdk::ContainsKey(const Arguments& a) { return store_.Has(a.Text(0)); }
NativeValue NativeSdk::SetValue(const Arguments& a) { return store_.Set(a.Text(0), a.At(1)), NativeValue(); }
NativeValue NativeSdk::GetValue(const Arguments& a) { return store_.Get(a.Text(0), a.At(1)); }

// --- Configuration -------------------------------------------------------------------

NativeValue NativeSdk::GetConfig(const Arguments& a) {
  switch (a.As<int32_t>(0)) {
    case 9:
      return App::Version();
    case 10:
      return std::string(OwnPackage);
    default:
      return std::string("_");
  }
}
// Returns 0 for a null value, and also if the value can't be converted to a number, so the game
// can't tell these cases from a stored 0. The zeros are typed so that the result holds an
// `int32_t`.
NativeValue NativeSdk::GetRemoteInt(const Arguments& a) {
  try {
    const Json& value = remoteConfig_[a.Text(0)];
    return value.IsNull() ? int32_t{0} : value.ToInt();
  } catch (const JsonError&) {
    return int32_t{0};
  }
}
NativeValue NativeSdk::GetRemoteText(const Arguments& a) { return remoteConfig_[a.Text(0)].ToText(); }
NativeValue NativeSdk::GetSegment(const Arguments&) { return Segment; }

// --- Progress indicator ------------------------------------------------------------

NativeValue NativeSdk::ShowProgress(const Arguments& a) {
  LogCall(a);
  isProgressShown_ = true;
  return {};
}
NativeValue NativeSdk::HideProgress(const Arguments& a) {
  LogCall(a);
  isProgressShown_ = false;
  return {};
}

// --- Ads -------------------------------------------------------------------------

NativeValue NativeSdk::AskRewardAd(const Arguments&) { return HasRewardAd; }

NativeValue NativeSdk::ShowRewardAd(const Arguments& a) {
  const std::string& tag = a.Text(0);
  // No ad is shown; the game just gets the messages of one that ran to its end: shown, reward,
  // closed. With the tag "shop" and the number 5, the reward message is "0|5|shop", or "1|5|shop"
  // if `GrantsRewards` is off.
  Send("onAdShow", "2|" + tag);
  Send("onReceiveReward",
       std::string(GrantsRewards ? "0|" : "1|") + std::to_string(a.As<int32_t>(1)) + "|" + tag);
  Send("onVideoAdClosed", tag);
  return {};
}

NativeValue NativeSdk::ShowFullAd(const Arguments& a) {
  // A full-screen ad is announced with "1|", a reward ad with "2|", and there is no reward
  // message.
  Send("onAdShow", "1|" + a.Text(0));
  Send("onFullAdClosed", a.Text(0));
  return {};
}

// --- Accounts ----------------------------------------------------------------------

void NativeSdk::LinkAndReply(const std::string& provider, const std::string& email) {
  // `Link` can switch to another account or create one if the player is signed out, so the id is
  // read only after it has succeeded.
  if (accounts_.Link(provider, email))
    Send("onFirestoreConnected", accounts_.Id());
  else
    Send("onFirestoreConnectError",
         "ERROR_CREDENTIAL_ALREADY_IN_USE|" + provider + " belongs to another account");
}

NativeValue NativeSdk::SignIn(const Arguments&) {
  accounts_.SignIn();
  Send("onFirestoreConnected", accounts_.Id());
  return {};
}
// Play Games and Facebook pass no email address, so the account is linked under the name "Player".
// At each of these providers, that name leads to a single account, and linking it while another
// account is current is refused.
NativeValue NativeSdk::SignInWithPlayGames(const Arguments&) {
  return LinkAndReply(PlayGames, ""), NativeValue();
}
NativeValue NativeSdk::SignInWithFacebook(const Arguments&) {
  return LinkAndReply(Facebook, ""), NativeValue();
}
// The password is neither checked nor stored.
NativeValue NativeSdk::SignInWithEmail(const Arguments& a) {
  return LinkAndReply(Email, a.Text(0)), NativeValue();
}
// Sends no message. The choice is used by the next "signIn".
NativeValue NativeSdk::ChooseProvider(const Arguments& a) {
  return accounts_.ChooseProvider(a.Text(0), a.Text(1)), NativeValue();
}
NativeValue NativeSdk::Unlink(const Arguments& a) {
  const std::string& provider = a.Text(0);
  // `Unlink` refuses a provider that isn't linked or is the last one, and the game then gets the
  // error message.
  Send(accounts_.Unlink(provider) ? "onFirestoreUnlinked" : "onFirestoreUnlinkedError", provider);
  return {};
}
NativeValue NativeSdk::SignOut(const Arguments&) { return accounts_.SignOut(), NativeValue(); }
NativeValue NativeSdk::GetUserId(const Arguments&) { return accounts_.Id(); }
NativeValue NativeSdk::IsAnonymous(const Arguments&) { return accounts_.IsAnonymous(); }
NativeValue NativeSdk::IsLinked(const Arguments& a) { return accounts_.IsLinked(a.Text(0)); }
NativeValue NativeSdk::CanUnlink(const Arguments& a) { return accounts_.CanUnlink(a.Text(0)); }
NativeValue NativeSdk::GetDisplayName(const Arguments& a) { return accounts_.DisplayName(a.Text(0)); }

// --- Documents -----------------------------------------------------------------------

std::optional<std::string> NativeSdk::DocumentPath(const std::string& collection,
                                                   const std::string& document) const {
  // With a document name, the file is shared by all players: "events" and "today" give
  // "documents/shared/events/today.json". Without one, it belongs to the current account and lies
  // in the folder named after its id, so the path changes with the account.
  if (!document.empty())
    return Files::PathInside(folder_, "documents/shared/" + collection + "/" + document + ".json");
  // A signed-out player has no documents. Callers treat the missing path as a failure or skip the
  // document.
  if (accounts_.Id().empty()) return std::nullopt;
  return Files::PathInside(folder_, "documents/players/" + accounts_.Id() + "/" + collection + ".json");
}

NativeValue NativeSdk::ReadDocument(const Arguments& a) {
  const std::string& collection = a.Text(0);
  const std::string document = a.Count() > 1 ? a.Text(1) : "";
  const std::optional<std::string> path = DocumentPath(collection, document);
  std::optional<std::string> json = path ? Files::Read(*path) : std::nullopt;
  // A document that all players share is looked up in the folder with the player's data first, and then among
  // the files that ship with the game.
  if (const auto shipped =
          Files::PathInside(Folders::Data() + "/device/documents", collection + "/" + document + ".json");
      !json && !document.empty() && shipped)
    json = Files::Read(*shipped);
  // A document that exists but can't be read is not reported as empty. The game would overwrite it.
  const bool isRead = path && (json || !Files::IsTaken(*path));
  // The text is "events|today|" and the JSON for a shared document, but "events|" and the JSON for
  // a document of the player. A file that doesn't exist counts as read and gives "{}", while a
  // missing path is a failure.
  Send(isRead ? "onFirestoreReadData" : "onFirestoreReadFail",
       // The game expects this message to end with JSON, even after a failure. It then ends with "{}".
       collection + "|" + (document.empty() ? "" : document + "|") + json.value_or("{}"));
  return {};
}

// A missing file gets the time 0, so its creation and its deletion both show up as a change. Times
// are only tested for being different, never for which is later.
NativeSdk::FileState NativeSdk::StateOf(const std::string& path) {
  std::error_code isMissing;
  const auto written = std::filesystem::last_write_time(path, isMissing);
  return {path, isMissing ? 0 : static_cast<int64_t>(written.time_since_epoch().count())};
}

bool NativeSdk::WriteDocument(const std::string& collection, const std::string& path,
                              const std::string& json) {
  // An account has no folder before its first document is written.
  Files::MakeFolder(Files::FolderOf(path));
  if (!Files::Write(path, json, DiskWait::No)) return false;
  if (const auto watched = watched_.find(collection); watched != watched_.end()) {
    // Remembers the state after this write. Otherwise, `LookAtDocuments` would take it for a
    // change from outside and send the same snapshot again. The snapshot sent here goes out before
    // the caller's own success message.
    watched->second = StateOf(path);
    Send("onFirestoreSnapshot", collection + "|" + json);
  }
  return true;
}

// Replaces the whole document with the given text, while "updateFirestore" changes single fields
// of an existing one.
NativeValue NativeSdk::SetDocument(const Arguments& a) {
  const std::string& collection = a.Text(0);
  const std::optional<std::string> path = DocumentPath(collection);
  const bool isSet = path && WriteDocument(collection, *path, a.Text(1));
  Send(isSet ? "onFirestoreSetSuccess" : "onFirestoreSetFail", collection);
  return {};
}

NativeValue NativeSdk::UpdateDocument(const Arguments& a) {
  const std::string& collection = a.Text(0);
  const std::optional<std::string> path = DocumentPath(collection);
  // A document that is missing or isn't valid JSON becomes null and fails the test for an object
  // below, so an update doesn't create a document.
  Json document = path ? ReadJson(*path) : Json();
  const Json changes = ParseJson(a.Text(2), "updateFirestore");
  bool isUpdated = document.IsObject() && changes.IsObject();
  if (isUpdated) {
    // Fields are replaced one by one at the top level: {"a":1,"b":2} with the changes {"b":3}
    // becomes {"a":1,"b":3}. An object inside the document is replaced as a whole and not merged.
    for (const JsonMember& change : changes.Members()) document.Set(change.name, change.value);
    isUpdated = WriteDocument(collection, *path, document.Text());
  }
  // The second argument plays no part in the update and is only handed back, so that it reaches
  // the game with the answer.
  Send(isUpdated ? "onFirestoreUpdateSuccess" : "onFirestoreUpdateFail", collection + "|" + a.Text(1));
  return {};
}

NativeValue NativeSdk::WatchDocument(const Arguments& a) {
  const std::string& collection = a.Text(0);
  const std::optional<std::string> path = DocumentPath(collection);
  // The state is taken before the file is read. If the file is written in between, the next look
  // reports it; in the other order, that change would be missed. A signed-out player's document is
  // remembered too, but no snapshot is sent.
  watched_[collection] = path ? StateOf(*path) : FileState();
  if (path) Send("onFirestoreSnapshot", collection + "|" + Files::Read(*path).value_or("{}"));
  return {};
}

// Finds changes that didn't go through `WriteDocument`, such as a document edited by hand while
// the game runs.
void NativeSdk::LookAtDocuments() {
  for (auto& [collection, known] : watched_) {
    const std::optional<std::string> path = DocumentPath(collection);
    const FileState now = path ? StateOf(*path) : FileState();
    // The path contains the id of the player's account. If the path has changed, the file is the document of
    // another account, and not a new version of the watched document.
    const bool hasChanged = now.path == known.path && now.written != known.written;
    // Stored even if nothing is sent, so that after a change of account the next look compares the
    // new account's file with itself.
    known = now;
    if (hasChanged) Send("onFirestoreSnapshot", collection + "|" + Files::Read(now.path).value_or("{}"));
  }
}

NativeValue NativeSdk::RunFunction(const Arguments& a) {
  const std::string& name = a.Text(0);
  const std::optional<std::string> path =
      Files::PathInside(Folders::Data() + "/device/functions", name + ".json");
  Json answer = path ? ReadJson(*path) : Json();
  // The answers are prepared files, one for each function name. A function without a file, or with
  // one that isn't valid JSON, counts as failed.
  if (answer.IsNull()) {
    Send("onCloudFunctionFailed", name + "|{}");
    return {};
  }
  // Copy the id of the caller's request into the response, so that the caller can match the two.
  const Json parameters = ParseJson(a.Text(1), "cloudfunction");
  // Only an object can take the id. An answer of another kind, such as a list, is sent as it is.
  if (const Json* id = parameters.Find("func_unique_id"); id && answer.IsObject())
    answer.Set("func_unique_id", *id);
  Send("onCloudFunctionResult", name + "|" + answer.Text());
  return {};
}

// --- Notifications, apps and other services --------------------------------------------

NativeValue NativeSdk::PlanNotice(const Arguments& a) {
  LogCall(a);
  // The game passes the key, the title, the text and then the seconds, while `Schedule` takes the
  // seconds second. The timer isn't set here, but at the next write-down step, by `ApplyChanges`.
  // Without a window, the call is only logged.
  if (Engine::Options().window) notices_.Schedule(a.Text(0), a.As<int32_t>(3), a.Text(1), a.Text(2));
  return {};
}
NativeValue NativeSdk::CancelNotice(const Arguments& a) {
  LogCall(a);
  if (Engine::Options().window) notices_.Cancel(a.Text(0));
  return {};
}

NativeValue NativeSdk::UpdateAchievement(const Arguments& a) {
  // `Earn` ignores an achievement that the player already has, but the game gets its answer either
  // way.
  games_.Earn(a.Text(0));
  Send("onUpdateAchievement", a.Text(0) + "|0");
  return {};
}
NativeValue NativeSdk::UpdateBoard(const Arguments& a) {
  // The score must arrive as an `int64_t`; an `int32_t` raises an error. A score that isn't a new
  // best is not stored, but is still answered.
  games_.ReportScore(a.Text(0), a.As<int64_t>(1));
  Send("onUpdateLeaderBoard", a.Text(0) + "|0");
  return {};
}
NativeValue NativeSdk::ShowAchievements(const Arguments&) {
  games_.AchievementsWanted.Raise();
  return {};
}
NativeValue NativeSdk::ShowBoards(const Arguments&) {
  games_.ScoresWanted.Raise();
  return {};
}
NativeValue NativeSdk::GetPushToken(const Arguments&) { return std::string(); }
NativeValue NativeSdk::CopyText(const Arguments& a) { return App::CopyText(a.Text(0)), NativeValue(); }

NativeValue NativeSdk::OpenAddress(const Arguments& a) {
  LogCall(a);
  // The address is the last argument in each call that ends up here, also in a promotion, where
  // the app's id comes first. With no arguments, the index wraps around to the largest number, and
  // `Text` raises an error.
  const std::string& address = a.Text(a.Count() - 1);
  if (EqualsIgnoringCase(address.substr(0, StoreAddress.size()), StoreAddress))
    ShowInStore(Split(address.substr(StoreAddress.size()), "&").front());
  else
    App::OpenUrl(address);
  return {};
}

NativeValue NativeSdk::OpenPromotion(const Arguments& a) {
  // The first argument is the app's id and the second its URL, which `OpenAddress` takes because
  // it is the last.
  if (!a.Text(1).empty()) return OpenAddress(a);
  LogCall(a);
  // A promoted app without a URL exists only in this simulation, so it counts as installed as soon as the
  // player opens its promotion.
  if (const std::optional<std::string> path = AppFile(a.Text(0))) {
    Files::MakeFolder(folder_ + "/apps");
    Files::Write(*path, "");
  }
  Engine::Post([] { Engine::SetFocused(true); });
  return {};
}

NativeValue NativeSdk::OpenStorePage(const Arguments& a) {
  LogCall(a);
  ShowInStore(a.Text(0));
  return {};
}

// An app counts as installed if a file with its name exists. The file is empty, because
// `IsAppInstalled` doesn't look at its contents.
std::optional<std::string> NativeSdk::AppFile(const std::string& package) const {
  return Files::PathInside(folder_, "apps/" + package);
}

NativeValue NativeSdk::IsAppInstalled(const Arguments& a) {
  const std::optional<std::string> path = AppFile(a.Text(0));
  // A name that gives no path inside the folder counts as not installed.
  return path && Files::Exists(*path);
}

}  // namespace tansy
