#include "sdk/online/accounts/FirebaseSystem.h"

#include "base/Guard.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/LogUtils.h"

namespace tansy {

using Osprey::KestrelSdk;
using Osprey::KestrelSdkBase;
using Osprey::KestrelSdkListener;
using Osprey::SaveData::SaveUtils;

/// A provider that the player can sign in with.
struct FirebaseSystem::Provider {
  const char* id;
  /// The SDK's function that signs in. nullptr for providers that only Apple's devices offer, and for
  /// `Email`, which needs an email address and a password.
  void (KestrelSdkBase::*signIn)();

  bool IsLinked() const { return KestrelSdk::Instance().IsProviderLinked(id); }
  bool CanUnlink() const { return KestrelSdk::Instance().CanUnlink(id); }

  static const Provider Apple, PlayGames, Facebook, GameCenter, Email;
};
const FirebaseSystem::Provider FirebaseSystem::Provider::Apple{AppleId, nullptr};
const FirebaseSystem::Provider FirebaseSystem::Provider::PlayGames{PlayGamesId,
                                                                   &KestrelSdkBase::SignInWithPlayGames};
const FirebaseSystem::Provider FirebaseSystem::Provider::Facebook{FacebookId,
                                                                  &KestrelSdkBase::SignInWithFacebook};
const FirebaseSystem::Provider FirebaseSystem::Provider::GameCenter{GameCenterId, nullptr};
const FirebaseSystem::Provider FirebaseSystem::Provider::Email{EmailId, nullptr};

namespace {

constexpr const char* IdKey = "LOCAL_DATA_FIREBASE_ID";
constexpr const char* AnonymousKey = "LOCAL_DATA_FIREBASE_ANONYMOUS";
constexpr double LongestOperation = 30;
/// After the SDK reports a connection to an account, this class waits for this many milliseconds before it
/// handles the report. So other messages that arrive at the same time are handled first.
constexpr double ConnectedDelay = 100;

}  // namespace

// --- One operation at a time -----------------------------------------------------------------

bool FirebaseSystem::PlayerAccountOperation::IsDone() const {
  return complete || Clock::RealTime() > start + LongestOperation;
}
void FirebaseSystem::PlayerAccountOperation::Succeed(const std::string& text) const {
  if (const TextCallback callback = successCallBack)
    RunGuarded("A sign-in's success", [&] { callback(text); });
}
void FirebaseSystem::PlayerAccountOperation::Fail(const std::string& code, const std::string& message) const {
  if (const FailCallback callback = failCallBack)
    RunGuarded("A sign-in's failure", [&] { callback(code, message); });
}

void FirebaseSystem::BeginOperation(PlayerAccountOperation operation) {
  operation.complete = false;
  operation.lastRequestDate = Osprey::Timer::TimerSystem::UtcNow();
  operation.start = Clock::RealTime();
  _accountOperation = std::move(operation);
  After(LongestOperation * 1000, [this, start = _accountOperation.start] {
    if (_accountOperation.complete || _accountOperation.start != start) return;
    KestrelSdk::Instance().HideProgressBar();
    FailSignIn("error", "result error");
  });
}

void FirebaseSystem::AddFirebaseListener() {
  if (std::exchange(hasAddListener, true)) return;
  *Osprey::LogUtils::AccountId = [] {
    const FirebaseSystem& accounts = Instance();
    return accounts.IsFirebaseLinked() ? accounts.FirebaseID() : LastCache_FirebaseID();
  };
  KestrelSdkListener::OnFirestoreConnected->Add(this, [this](const std::string&) {
    After(ConnectedDelay, [this] {
      OnFirestoreConnectSuccess();
      After(AnswerDelay, [this] {
        if (const Callback action = _firebaseConnectedAction) RunGuarded("The connected action", action);
      });
    });
  });
  KestrelSdkListener::OnFirestoreConnectError->Add(this, [this](const std::string& answer) {
    After(AnswerDelay, [this, answer] { OnFirestoreConnectFail(answer); });
  });
  KestrelSdkListener::OnFirestoreUnlinked->Add(this, [this](const std::string& provider) {
    After(AnswerDelay, [this, provider] { OnFirestoreUnlinked(true, provider); });
  });
  KestrelSdkListener::OnFirestoreUnlinkedError->Add(this, [this](const std::string& provider) {
    After(AnswerDelay, [this, provider] { OnFirestoreUnlinked(false, provider); });
  });
  ListenToDocuments();
}

// --- Signing in --------------------------------------------------------------------------------

void FirebaseSystem::SignInAuto(TextCallback ok, FailCallback fail) {
  if (!_accountOperation.IsDone()) return;
  _isSignInErrorRelink = false;
  BeginOperation({.successCallBack = std::move(ok), .failCallBack = std::move(fail)});
  KestrelSdk::Instance().SignIn();
}

void FirebaseSystem::SignInWith(const Provider& provider, TextCallback ok, FailCallback fail) {
  if (!_accountOperation.IsDone() || provider.IsLinked()) return;
  if (!provider.signIn) {
    if (fail) fail(provider.id, "cannot sign in");
    return;
  }
  _isSignInErrorRelink = false;
  BeginOperation(
      {.lastProvider = provider.id, .successCallBack = std::move(ok), .failCallBack = std::move(fail)});
  (KestrelSdk::Instance().*provider.signIn)();
}

void FirebaseSystem::SignIn_WithApple(TextCallback ok, FailCallback fail) {
  SignInWith(Provider::Apple, std::move(ok), std::move(fail));
}
void FirebaseSystem::SignIn_WithGooglePlayGames(TextCallback ok, FailCallback fail) {
  SignInWith(Provider::PlayGames, std::move(ok), std::move(fail));
}
void FirebaseSystem::SignIn_WithFackbook(TextCallback ok, FailCallback fail) {
  SignInWith(Provider::Facebook, std::move(ok), std::move(fail));
}
void FirebaseSystem::SignIn_WithGameCenter(TextCallback ok, FailCallback fail) {
  SignInWith(Provider::GameCenter, std::move(ok), std::move(fail));
}

void FirebaseSystem::SignIn_WithEmail(const std::string& email, const std::string& password, TextCallback ok,
                                      FailCallback fail) {
  if (!_accountOperation.IsDone() || IsEmailLinked()) return;
  _isSignInErrorRelink = false;
  BeginOperation({.lastProvider = Provider::Email.id,
                  .email = email,
                  .password = password,
                  .successCallBack = std::move(ok),
                  .failCallBack = std::move(fail)});
  KestrelSdk::Instance().ShowProgressBar();
  KestrelSdk::Instance().SignInWithEmailAndPassword(email, password);
}

void FirebaseSystem::RelinkLastChooseProvider(TextCallback ok, FailCallback fail) {
  if (_accountOperation.lastProvider.empty()) return;
  PlayerAccountOperation operation = _accountOperation;
  operation.successCallBack = std::move(ok);
  operation.failCallBack = std::move(fail);
  BeginOperation(operation);
  KestrelSdkBase& sdk = KestrelSdk::Instance();
  if (IsFirebaseLinked()) previousProvider_ = FindWayBack();
  sdk.SignOutFirestore();
  _needCheckCloudData = true;
  _firebaseID.clear();
  IsAnonymous = false;
  _isSignInErrorRelink = true;
  sdk.ShowProgressBar();
  sdk.SetSignInProvider(operation.lastProvider, operation.email, operation.password);
  sdk.SignIn();
}

void FirebaseSystem::OnFirestoreConnectSuccess() {
  KestrelSdkBase& sdk = KestrelSdk::Instance();
  sdk.HideProgressBar();
  const bool wasPending = !std::exchange(_accountOperation.complete, true);
  const std::string before = std::exchange(_firebaseID, sdk.GetFirebaseUserId());
  IsAnonymous = sdk.IsAnonymous();
  if (_firebaseID.empty()) return FailSignIn("error", "result error");

  // The SDK also reports connections that this class has not requested. In that case, the email address and
  // the password are kept, because `RelinkLastChooseProvider` may still need them.
  if (wasPending) {
    _accountOperation.email.clear();
    _accountOperation.password.clear();
  }
  if (!documentAccountId_.empty() && documentAccountId_ != _firebaseID) DropRequestsOfLastAccount();
  documentAccountId_ = _firebaseID;
  _accountOperation.Succeed(EnumText(CompareWithLastAccount(before == _firebaseID)));
}

FirebaseSystem::SignInOperationResult FirebaseSystem::CompareWithLastAccount(bool isSameAsBefore) {
  // Sets whether the progress must be compared with the copy in the cloud, and whether that copy must be
  // downloaded. If the account is still the same, keeps the previous values.
  const auto set = [&](bool check, bool download) {
    if (isSameAsBefore) return;
    _needCheckCloudData = check;
    _needDownloadCloudData = download;
  };
  const std::string last = SaveUtils::GetString(IdKey);
  const bool hasMoved = std::exchange(_isSignInErrorRelink, false);
  if (last != _firebaseID && (hasMoved || !last.empty())) {
    set(/*check=*/false, /*download=*/true);
    return SignInOperationResult::DownloadCloudDataForce;
  }
  // The progress on this device belongs to no account yet, or the player has just changed back to the account
  // that it belongs to. It may be newer than the copy in the cloud, so the two must be compared.
  if (hasMoved || last.empty()) {
    set(true, _needDownloadCloudData);
    SaveFirebaseID(true);
    return SignInOperationResult::NeedCheckCloudData;
  }
  set(/*check=*/false, /*download=*/false);
  // An anonymous account can be linked to a provider later. The value saved under `AnonymousKey` must then
  // change to false.
  if (!IsAnonymous || !SaveUtils::HasKey(AnonymousKey)) SaveUtils::SetBool(AnonymousKey, IsAnonymous);
  return SignInOperationResult::Success;
}

void FirebaseSystem::OnFirestoreConnectFail(const std::string& answer) {
  KestrelSdk::Instance().HideProgressBar();
  _accountOperation.complete = true;
  const size_t bar = answer.find('|');
  if (bar == std::string::npos) return FailSignIn("error", "result error");
  const std::string code = answer.substr(0, bar), message = answer.substr(bar + 1);
  const bool isOfOther = code == "ERROR_CREDENTIAL_ALREADY_IN_USE" || code == "ERROR_EMAIL_ALREADY_IN_USE";
  FailSignIn(isOfOther ? EnumText(SignInOperationResult::ChangeAccountManual) : code, message);
}

std::optional<std::string> FirebaseSystem::FindWayBack() const {
  if (IsAnonymous) return "";
  for (const Provider* const provider : {&Provider::PlayGames, &Provider::Facebook})
    if (provider->IsLinked()) return provider->id;
  return std::nullopt;
}

void FirebaseSystem::FailSignIn(const std::string& code, const std::string& message) {
  const bool wasMoving = std::exchange(_isSignInErrorRelink, false);
  _accountOperation.Fail(code, message);
  if (!wasMoving || !previousProvider_) return;
  PlayerAccountOperation back = _accountOperation;
  back.failCallBack = nullptr;
  BeginOperation(back);
  KestrelSdk::Instance().SetSignInProvider(*previousProvider_, "", "");
  KestrelSdk::Instance().SignIn();
}

// --- Unlinking ---------------------------------------------------------------------------------

void FirebaseSystem::SignOutWith(const Provider& provider, TextCallback ok, FailCallback fail) {
  if (provider.CanUnlink()) return UnlinkProvider(provider.id, std::move(ok), std::move(fail));
  if (fail) fail(provider.id, "cannot unlink");
}

void FirebaseSystem::SignOut_WithApple(TextCallback ok, FailCallback fail) {
  SignOutWith(Provider::Apple, std::move(ok), std::move(fail));
}
void FirebaseSystem::SignOut_WithGooglePlayGames(TextCallback ok, FailCallback fail) {
  SignOutWith(Provider::PlayGames, std::move(ok), std::move(fail));
}
void FirebaseSystem::SignOut_WithFackbook(TextCallback ok, FailCallback fail) {
  SignOutWith(Provider::Facebook, std::move(ok), std::move(fail));
}
void FirebaseSystem::SignOut_WithGameCenter(TextCallback ok, FailCallback fail) {
  SignOutWith(Provider::GameCenter, std::move(ok), std::move(fail));
}
void FirebaseSystem::SignOut_WithEmail(TextCallback ok, FailCallback fail) {
  SignOutWith(Provider::Email, std::move(ok), std::move(fail));
}

void FirebaseSystem::UnlinkProvider(const std::string& provider, TextCallback ok, FailCallback fail) {
  if (!_accountOperation.IsDone()) return;
  BeginOperation(
      {.lastProvider = provider, .successCallBack = std::move(ok), .failCallBack = std::move(fail)});
  KestrelSdk::Instance().ShowProgressBar();
  KestrelSdk::Instance().UnlinkProvider(provider);
}

void FirebaseSystem::OnFirestoreUnlinked(bool success, const std::string& provider) {
  KestrelSdk::Instance().HideProgressBar();
  if (provider != _accountOperation.lastProvider) return;
  _accountOperation.complete = true;
  if (success)
    _accountOperation.Succeed(provider);
  else
    _accountOperation.Fail(provider, "unlink error");
}

// --- State of the account ------------------------------------------------------------------------

bool FirebaseSystem::IsAppleLinked() { return Provider::Apple.IsLinked(); }
bool FirebaseSystem::IsGooglePlayGamesLinked() { return Provider::PlayGames.IsLinked(); }
bool FirebaseSystem::IsFacebookLinked() { return Provider::Facebook.IsLinked(); }
bool FirebaseSystem::IsGameCenterLinked() { return Provider::GameCenter.IsLinked(); }
bool FirebaseSystem::IsEmailLinked() { return Provider::Email.IsLinked(); }
bool FirebaseSystem::CanUnlinkApple() { return Provider::Apple.CanUnlink(); }
bool FirebaseSystem::CanUnlinkGooglePlayGames() { return Provider::PlayGames.CanUnlink(); }
bool FirebaseSystem::CanUnlinkFacebook() { return Provider::Facebook.CanUnlink(); }
bool FirebaseSystem::CanUnlinkGameCenter() { return Provider::GameCenter.CanUnlink(); }
bool FirebaseSystem::CanUnlinkEmail() { return Provider::Email.CanUnlink(); }
std::string FirebaseSystem::GetProviderLinkedDisplayName(const std::string& provider) {
  return KestrelSdk::Instance().GetProviderLinkedDisplayName(provider);
}

std::string FirebaseSystem::LastCache_FirebaseID() {
  return SaveUtils::GetBool(AnonymousKey, true) ? "" : SaveUtils::GetString(IdKey);
}

bool FirebaseSystem::IsOfOtherAccount() const {
  const std::string last = SaveUtils::GetString(IdKey);
  return IsFirebaseLinked() && !last.empty() && last != _firebaseID;
}

void FirebaseSystem::SaveFirebaseID(bool force) {
  if (!force && SaveUtils::HasKey(IdKey)) return;
  SaveUtils::SetString(IdKey, _firebaseID);
  SaveUtils::SetBool(AnonymousKey, IsAnonymous);
}

}  // namespace tansy
