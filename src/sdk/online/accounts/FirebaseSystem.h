#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/EnumNames.h"
#include "base/Json.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "sdk/online/accounts/RequestQueue.h"

namespace tansy {

/// The player's account, and the documents that the cloud stores for it. The result of a sign-in says whether
/// to use the progress on the device or the copy in the cloud.
///
/// If a request can't be sent, its failure callback is called immediately. All other callbacks are called
/// after the function has returned.
class FirebaseSystem {
 public:
  static FirebaseSystem& Instance() { return *instance_; }

  /// The result of a sign-in. The functions that sign in pass the name of the value to their callbacks:
  /// `ChangeAccountManual` to `fail`, as the code, and the others to `ok`.
  enum class SignInOperationResult {
    /// The progress on the device already belongs to the account.
    Success,
    /// The progress on the device must be compared with the copy in the cloud.
    NeedCheckCloudData,
    /// The provider is linked to another account. If the player agrees to change to that account, call
    /// `RelinkLastChooseProvider`.
    ChangeAccountManual,
    /// The copy in the cloud must replace the progress on the device.
    DownloadCloudDataForce
  };
  using Callback = std::function<void()>;
  using TextCallback = std::function<void(const std::string& text)>;
  using FailCallback = std::function<void(const std::string& code, const std::string& message)>;

  void InitSystem() { AddFirebaseListener(); }
  /// Sets the callback that is called after every successful connection to an account. Replaces the previous
  /// callback.
  void SetFirebaseConnectedCallback(Callback action) { _firebaseConnectedAction = std::move(action); }

  // --- The account ---------------------------------------------------------------------------

  /// Returns the id of the signed-in account; empty while no account is signed in.
  const std::string& FirebaseID() const { return _firebaseID; }
  /// Returns the id of the account that the progress on this device belongs to. Returns an empty string if
  /// that account is anonymous.
  static std::string LastCache_FirebaseID();
  /// Returns whether the progress on this device belongs to another account than the signed-in one.
  bool IsOfOtherAccount() const;
  bool IsFirebaseLinked() const { return !_firebaseID.empty(); }
  bool IsAnonymous = false;
  /// Returns whether the player is signed in with a named account, not an anonymous one.
  bool HasOwner() const { return IsFirebaseLinked() && !IsAnonymous; }
  /// Returns whether the player has changed from `account` to another account in this game session, and
  /// hasn't changed back.
  bool HasLeft(const std::string& account) const;

  // Functions that change the account. Only one of these operations runs at a time; further calls are ignored
  // and never call back. Signing in with a provider that is already linked is ignored, too. If no response
  // arrives within 30 seconds, `fail` is called; a late response is still applied.
  //
  // `ok` can be called several times: until the next operation begins, it is called again whenever the phone
  // reconnects to the cloud.
  void SignInAuto(TextCallback ok, FailCallback fail);
  void SignIn_WithApple(TextCallback ok, FailCallback fail);
  void SignIn_WithGooglePlayGames(TextCallback ok, FailCallback fail);
  void SignIn_WithFackbook(TextCallback ok, FailCallback fail);
  void SignIn_WithGameCenter(TextCallback ok, FailCallback fail);
  void SignIn_WithEmail(const std::string& email, const std::string& password, TextCallback ok,
                        FailCallback fail);
  void SignOut_WithApple(TextCallback ok, FailCallback fail);
  void SignOut_WithGooglePlayGames(TextCallback ok, FailCallback fail);
  void SignOut_WithFackbook(TextCallback ok, FailCallback fail);
  void SignOut_WithGameCenter(TextCallback ok, FailCallback fail);
  void SignOut_WithEmail(TextCallback ok, FailCallback fail);
  void UnlinkProvider(const std::string& provider, TextCallback ok, FailCallback fail);
  /// Signs out, and signs in to the account that the last chosen provider is linked to. If that fails, calls
  /// `fail` and signs in to the previous account again, unless that needs a password. If the previous account
  /// was anonymous, signs in to a new anonymous one instead. `ok` is called after each sign-in.
  ///
  /// Unlike the functions above, this one replaces a running operation.
  void RelinkLastChooseProvider(TextCallback ok, FailCallback fail);

  // The ids by which the phone's service SDK knows the providers that the player can sign in with.
  static constexpr const char* AppleId = "apple.com";
  static constexpr const char* PlayGamesId = "playgames.google.com";
  static constexpr const char* FacebookId = "facebook.com";
  static constexpr const char* GameCenterId = "gc.apple.com";
  static constexpr const char* EmailId = "password";

  static bool IsAppleLinked();
  static bool IsGooglePlayGamesLinked();
  static bool IsFacebookLinked();
  static bool IsGameCenterLinked();
  static bool IsEmailLinked();
  static bool CanUnlinkApple();
  static bool CanUnlinkGooglePlayGames();
  static bool CanUnlinkFacebook();
  static bool CanUnlinkGameCenter();
  static bool CanUnlinkEmail();
  static std::string GetProviderLinkedDisplayName(const std::string& provider);

  // --- Comparing the progress with the cloud ---------------------------------------------------

  /// Returns whether the player's document may be written: an account is signed in, neither a comparison with
  /// the copy in the cloud nor its download is due, and uploading isn't forbidden.
  bool CanUploadCloudData() const {
    return IsFirebaseLinked() && !_needCheckCloudData && !_needDownloadCloudData && !_forbidUploadCloudData;
  }
  /// Returns false while the progress on the device still has to be compared with the copy in the cloud.
  bool IsCloudDataChecked() const { return !_needCheckCloudData; }
  void SetCheckCloudDataFinish(bool finish) { _needCheckCloudData = !finish; }
  void SetDownloadCloudDataFinish(bool finish) { _needDownloadCloudData = !finish; }
  void SetForbidUploadCloudData(bool forbid) { _forbidUploadCloudData = forbid; }
  /// Saves that the progress on this device belongs to the signed-in account. If `force` is false and an
  /// account is already saved, does nothing.
  void SaveFirebaseID(bool force);

  // --- Documents and functions -----------------------------------------------------------------

  /// Reads the player's own document in a collection.
  void ReadFirestoreAsync(const std::string& collection, TextCallback ok, TextCallback err = nullptr);
  /// Reads a document that all players share.
  void ReadFirestoreAsync(const std::string& collection, const std::string& document, TextCallback ok,
                          TextCallback err = nullptr);
  /// Reads the player's own document in a collection for a caller that will replace it. If the response were
  /// outdated, or wrongly empty, the caller would overwrite the player's data. So a mark is written to the
  /// document first. When the cloud has confirmed the mark, the document is read until the response contains
  /// it. An empty response is accepted only if the cloud has rejected the mark, which means that there is no
  /// document. If the device goes offline right after the confirmation, an outdated copy may still be
  /// accepted.
  void ReadToReplaceAsync(const std::string& collection, const TextCallback& ok, const TextCallback& err);
  /// Updates the player's own document in a collection: replaces the members that `json` contains, and keeps
  /// the others. Fails if there is no document. `key` only identifies the request, and is passed to the
  /// callbacks. If the cloud doesn't respond, an empty string is passed to `err` instead.
  void UpdateFirestoreAsync(const std::string& collection, const std::string& key, const std::string& json,
                            TextCallback ok = nullptr, TextCallback err = nullptr);
  /// Replaces the player's own document in a collection.
  void SetFirestoreAsync(const std::string& collection, const std::string& json, Callback ok = nullptr,
                         Callback err = nullptr);
  /// Calls a function in the cloud. If `uniqueID` is set, responses with other ids are ignored.
  void ExecuteCloudFunctionAsync(const std::string& function, Json parameters, TextCallback ok,
                                 TextCallback err = nullptr, const std::string& uniqueID = "");

 private:
  /// The current account operation, or the last one if none is running.
  struct PlayerAccountOperation {
    bool complete = true;
    DateTime lastRequestDate;
    /// The id of the provider that the player has chosen to sign in with or to unlink; empty for the
    /// automatic sign-in.
    std::string lastProvider;
    /// The email address and the password that the player has entered. They are kept until a sign-in has
    /// succeeded, because `RelinkLastChooseProvider` needs them.
    std::string email, password;
    TextCallback successCallBack;
    FailCallback failCallBack;
    /// When the operation began, in seconds of real time. A change of the device's clock doesn't affect it.
    double start = 0;

    bool IsDone() const;
    void Succeed(const std::string& text) const;
    void Fail(const std::string& code, const std::string& message) const;
  };
  struct Provider;
  /// Messages of the SDK are handled after this many milliseconds, so that this code doesn't run inside the
  /// SDK's call.
  static constexpr double AnswerDelay = 10;

  void AddFirebaseListener();
  void BeginOperation(PlayerAccountOperation operation);
  void SignInWith(const Provider& provider, TextCallback ok, FailCallback fail);
  void SignOutWith(const Provider& provider, TextCallback ok, FailCallback fail);
  void OnFirestoreConnectSuccess();
  void OnFirestoreConnectFail(const std::string& answer);
  void OnFirestoreUnlinked(bool success, const std::string& provider);
  SignInOperationResult CompareWithLastAccount(bool isSameAsBefore);
  std::optional<std::string> FindWayBack() const;
  /// Calls the failure callback of the current account operation. If `RelinkLastChooseProvider` has failed,
  /// also signs in to the previous account again.
  void FailSignIn(const std::string& code, const std::string& message);

  void ListenToDocuments();
  void Read(const std::string& collection, const std::string& document, TextCallback ok, TextCallback err);
  void ReadNextToReplace(const std::string& collection);
  void ReadMarked(const std::string& collection, const std::string& mark, const TextCallback& ok,
                  const TextCallback& err, int tries);
  void OnReadFirestoreSuccessCB(const std::string& collection, const std::string& payload);
  void OnReadFirestoreFailCB(const std::string& collection, const std::string& payload);
  void ParseSuccessCloudFunction(const std::string& answer);
  void ParseFailCloudFunction(const std::string& answer);
  /// Called when the account has changed. Fails all requests for documents of the previous account. Late
  /// responses to its reads are ignored for 15 seconds, because a response doesn't say whose document it
  /// contains.
  void DropRequestsOfLastAccount();
  /// Returns whether a response must be ignored because it belongs to a previous account. Must be called
  /// exactly once for each response to a read, because it counts the reads that still wait for a response.
  bool TakeAnswer(const std::string& collection);
  void ReadHeld(const std::string& collection);
  /// Returns whether the SDK has changed the account, but hasn't reported it yet. Requests are refused in
  /// this short time, because they would reach the documents of the new account.
  bool IsLeavingAccount() const;

  bool hasAddListener = false;
  Callback _firebaseConnectedAction;
  std::string _firebaseID;
  bool _needCheckCloudData = true;
  bool _forbidUploadCloudData = false;
  bool _needDownloadCloudData = false;
  PlayerAccountOperation _accountOperation;
  /// Whether `RelinkLastChooseProvider` is changing the account.
  bool _isSignInErrorRelink = false;
  /// If `RelinkLastChooseProvider` fails, the player is signed in to the previous account again, with this
  /// provider. An empty id stands for an anonymous account. nullopt if signing in again is not possible.
  std::optional<std::string> previousProvider_;
  /// The id of the account whose documents are read and written: that of the last successful connection.
  std::string documentAccountId_;
  std::vector<std::string> leftAccounts_;

  RequestQueue ReadFirestoreCallBack, UpdateFirestoreCallBack, SetFirestoreCallBack, CloudFunctionCallBack;
  struct HeldRead {
    std::string document;
    TextCallback ok, err;
  };
  struct Reads {
    /// The times at which the reads without a response were sent, in seconds of real time, oldest first.
    std::deque<double> sent;
    /// The reads for previous accounts that still wait for a response, oldest first. Each entry is the number
    /// of the read's account (see `lastAccount_`).
    std::deque<int> sentForLastAccounts;
    /// The number of timed-out reads for previous accounts. Their responses may still arrive. So this many of
    /// the next empty responses are ignored, and the document is read again after each of them.
    size_t givenUp = 0;
    /// Reads for the current account that have not been sent yet. A response doesn't say for which account it
    /// is, so they wait until `sentForLastAccounts` is empty.
    std::vector<HeldRead> held;
    /// Calls of `ReadToReplaceAsync` that wait for the end of the running one. They then share one read.
    std::vector<HeldRead> toReplace;
    /// Whether a call of `ReadToReplaceAsync` is running. Two at the same time would overwrite each other's
    /// marks.
    bool isMarking = false;
  };
  /// The number of the account that the player has left last; 0 if there is none. Accounts are numbered in
  /// the order in which the player leaves them.
  int lastAccount_ = 0;
  /// The last mark of `ReadToReplaceAsync`. It is the time in ticks, but always higher than the previous one.
  int64_t lastMark_ = 0;
  OrderedMap<std::string, Reads> reads_;

  static inline RunState<FirebaseSystem> instance_;
};

ENUM_NAMES(FirebaseSystem::SignInOperationResult, Success, NeedCheckCloudData, ChangeAccountManual,
           DownloadCloudDataForce)

}  // namespace tansy
