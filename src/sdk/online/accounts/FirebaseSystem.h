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

/// The player's account, and the documents that the cloud keeps for it. The phone's service SDK
/// does the signing in; this asks it, one thing at a time, remembers whose progress lies on the
/// device, and tells the cloud save which of the two copies is to be trusted. The game's start
/// signs in; the documents are read and written by the cloud save, mail and activities.
///
/// Answers never come inside the call that asks; refusals do.
class FirebaseSystem {
 public:
  static FirebaseSystem& Instance() { return *instance_; }

  /// What a sign-in asks the cloud save to do; callbacks get the member's name.
  enum class SignInOperationResult {
    Success,
    NeedCheckCloudData,
    ChangeAccountManual,
    DownloadCloudDataForce
  };
  using Callback = std::function<void()>;
  using TextCallback = std::function<void(const std::string& text)>;
  using FailCallback = std::function<void(const std::string& code, const std::string& message)>;

  void InitSystem() { AddFirebaseListener(); }
  /// Runs after every successful connection, in place of the one before.
  void SetFirebaseConnectedCallback(Callback action) { _firebaseConnectedAction = std::move(action); }

  // --- The account ---------------------------------------------------------------------------

  /// Empty while nobody is signed in.
  const std::string& FirebaseID() const { return _firebaseID; }
  /// The account that the progress on this device belongs to; empty for one without a name.
  static std::string LastCache_FirebaseID();
  /// The progress on this device belongs to another account than the one that is signed in.
  bool IsOfOtherAccount() const;
  bool IsFirebaseLinked() const { return !_firebaseID.empty(); }
  bool IsAnonymous = false;
  /// An account without a name is nobody's.
  bool HasOwner() const { return IsFirebaseLinked() && !IsAnonymous; }
  /// Whether this run was signed in to that account and is no more.
  bool HasLeft(const std::string& account) const;

  // While one of these runs, another does nothing and calls nobody back. Without an answer, who
  // waits is told after half a minute; one that comes later still counts.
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
  /// Leaves the account for the one that the provider chosen last belongs to. When that one doesn't
  /// open, the phone signs in again as before, if it can do so without a password.
  void RelinkLastChooseProvider(TextCallback ok, FailCallback fail);

  /// The ways to sign in, as the phone calls them.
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

  // --- Which copy of the progress to trust -----------------------------------------------------

  /// Whether the player's document may be written: signed in, compared and not to be fetched.
  bool CanUploadCloudData() const {
    return IsFirebaseLinked() && !_needCheckCloudData && !_needDownloadCloudData && !_forbidUploadCloudData;
  }
  /// Whether the two copies have been compared.
  bool IsCloudDataChecked() const { return !_needCheckCloudData; }
  void SetCheckCloudDataFinish(bool finish) { _needCheckCloudData = !finish; }
  void SetDownloadCloudDataFinish(bool finish) { _needDownloadCloudData = !finish; }
  void SetForbidUploadCloudData(bool forbid) { _forbidUploadCloudData = forbid; }
  /// Notes that the progress on this device is this account's; unless forced, only when it is nobody's.
  void SaveFirebaseID(bool force);

  // --- Documents and functions -----------------------------------------------------------------

  /// The player's own document of the collection.
  void ReadFirestoreAsync(const std::string& collection, TextCallback ok, TextCallback err = nullptr);
  /// A document of this name, which all players share.
  void ReadFirestoreAsync(const std::string& collection, const std::string& document, TextCallback ok,
                          TextCallback err = nullptr);
  /// Replaces some members of the player's document. The key only names the request; both callbacks get it.
  void UpdateFirestoreAsync(const std::string& collection, const std::string& key, const std::string& json,
                            TextCallback ok = nullptr, TextCallback err = nullptr);
  /// Replaces the player's document.
  void SetFirestoreAsync(const std::string& collection, const std::string& json, Callback ok = nullptr,
                         Callback err = nullptr);
  /// With an id, only the answer to this very call counts.
  void ExecuteCloudFunctionAsync(const std::string& function, Json parameters, TextCallback ok,
                                 TextCallback err = nullptr, const std::string& uniqueID = "");

 private:
  /// The one thing that is asked of the account.
  struct PlayerAccountOperation {
    bool complete = true;
    DateTime lastRequestDate;
    /// Empty for the automatic sign-in.
    std::string lastProvider;
    /// Only until the sign-in has succeeded: a relink needs them again.
    std::string email, password;
    TextCallback successCallBack;
    FailCallback failCallBack;
    /// In seconds that no change of the device's clock can stretch.
    double start = 0;

    bool IsDone() const;
    void Succeed(const std::string& text) const;
    void Fail(const std::string& code, const std::string& message) const;
  };
  struct Provider;
  /// Answers are looked at this many milliseconds later, outside the phone's call.
  static constexpr double AnswerDelay = 10;

  void AddFirebaseListener();
  void Begin(PlayerAccountOperation operation);
  void SignInWith(const Provider& provider, TextCallback ok, FailCallback fail);
  void SignOutWith(const Provider& provider, TextCallback ok, FailCallback fail);
  void OnFirestoreConnectSuccess();
  void OnFirestoreConnectFail(const std::string& answer);
  void OnFirestoreUnlinked(bool success, const std::string& provider);
  SignInOperationResult CompareWithLastAccount(bool isSameAsBefore);
  std::optional<std::string> FindWayBack() const;
  /// Tells of the failure, and signs in as before when it ends a move.
  void FailSignIn(const std::string& code, const std::string& message);

  void ListenToDocuments();
  void Read(const std::string& collection, const std::string& document, TextCallback ok, TextCallback err);
  void OnReadFirestoreSuccessCB(const std::string& collection, const std::string& payload);
  void OnReadFirestoreFailCB(const std::string& collection, const std::string& payload);
  void ParseSuccessCloudFunction(const std::string& answer);
  void ParseFailCloudFunction(const std::string& answer);
  /// No answer says whose document it holds. What the last account asked for fails, and its answers
  /// that are still on their way count for nothing.
  void LeaveDocumentsOfLastAccount();
  /// Whether the answer was meant for the last account.
  bool TakeAnswer(const std::string& collection);
  void ReadHeld(const std::string& collection);
  /// The phone changes the account a moment before this hears of it. What is asked for meanwhile would
  /// reach the documents of the next one, so it is refused.
  bool IsLeavingAccount() const;

  bool hasAddListener = false;
  Callback _firebaseConnectedAction;
  std::string _firebaseID;
  bool _needCheckCloudData = true;
  bool _forbidUploadCloudData = false;
  bool _needDownloadCloudData = false;
  PlayerAccountOperation _accountOperation;
  /// The next connection is one to an account that was chosen over the present one.
  bool _isSignInErrorRelink = false;
  /// The provider that leads back from a move that fails; empty for an account without a name.
  std::optional<std::string> wayBack_;
  /// Whose documents were asked for last.
  std::string documentsOf_;
  std::vector<std::string> leftAccounts_;

  RequestQueue ReadFirestoreCallBack, UpdateFirestoreCallBack, SetFirestoreCallBack, CloudFunctionCallBack;
  struct HeldRead {
    std::string document;
    TextCallback ok, err;
  };
  struct Reads {
    /// Those of one collection that are on their way, by the time at which they were sent.
    std::deque<double> sent;
    /// Those that were on their way when an account was left, by its number.
    std::deque<int> sentForLastAccounts;
    /// Those for accounts that were left whose answers nobody waits for any more. They may still come.
    size_t givenUp = 0;
    /// Those that wait until no answer can be mistaken for theirs.
    std::vector<HeldRead> held;
  };
  int lastAccount_ = 0;
  OrderedMap<std::string, Reads> reads_;

  static inline RunState<FirebaseSystem> instance_;
};

ENUM_NAMES(FirebaseSystem::SignInOperationResult, Success, NeedCheckCloudData, ChangeAccountManual,
           DownloadCloudDataForce)

}  // namespace tansy
