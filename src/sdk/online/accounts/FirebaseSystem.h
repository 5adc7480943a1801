#pragma once

#include <functional>
#include <string>

#include "base/EnumNames.h"
#include "base/RunState.h"

namespace tansy {

/// The player's account, and the documents that the cloud keeps for it. Nobody is signed in
/// yet, so sign-ins and reads fail at once.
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
  using TextCallback = std::function<void(const std::string& text)>;
  using FailCallback = std::function<void(const std::string& code, const std::string& message)>;

  /// Empty while nobody is signed in.
  const std::string& FirebaseID() const { return firebaseId_; }
  bool IsFirebaseLinked() const { return !firebaseId_.empty(); }
  /// Whether the player's document may be written: signed in, compared and not to be fetched.
  bool CanUploadCloudData() const { return IsFirebaseLinked() && !needCheckCloudData_; }

  void InitSystem() {}
  /// Runs after every successful connection, in place of the one before.
  void SetFirebaseConnectedCallback(std::function<void()> action) { connected_ = std::move(action); }
  void SignInAuto(const TextCallback& success, const FailCallback& failure);
  void SetCheckCloudDataFinish(bool finish) { needCheckCloudData_ = !finish; }
  void ReadFirestoreAsync(const std::string& collection, const TextCallback& success,
                          const TextCallback& failure = nullptr);

 private:
  std::string firebaseId_;
  bool needCheckCloudData_ = true;
  std::function<void()> connected_;

  static inline RunState<FirebaseSystem> instance_;
};

ENUM_NAMES(FirebaseSystem::SignInOperationResult, Success, NeedCheckCloudData, ChangeAccountManual,
           DownloadCloudDataForce)

}  // namespace tansy
