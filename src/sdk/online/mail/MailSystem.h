#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "sdk/online/mail/MailList.h"

namespace tansy {

namespace Osprey::Mail {

/// The mails to all players. They are never shown themselves: each player's `SystemMail` copies those that it
/// lacks, and notes which were received.
class Global_Notify {
 public:
  Mails AllEmails;

  void RequestMail(std::function<void()> ok, std::function<void()> fail);

 private:
  /// Returns false if the text can't be read.
  bool ParseSystemMails(const std::string& text);
};

class SystemMail : public MailList {
 public:
  SystemMail() : MailList({"system_mails", "systems", "system"}) {}
  const Mails& AllSystemEmails() const { return All(); }
  void CheckGlobalMail(const Mails& global);

 private:
  bool MayComeAgain(const std::string& id) const override { return !global_ || global_->Has(id); }

  /// nullopt until the mails to all players were read.
  std::optional<Mails> global_;
};

class UserMail : public MailList {
 public:
  UserMail() : MailList({"user_mails", "users", "default"}) {}
  const Mails& AllUserEmails() const { return All(); }
};

}  // namespace Osprey::Mail

/// The player's mailbox. It is filled after every connection of the account, and again when the cloud
/// announces a new mail. The mail panel lists and claims the mails. A gift is given when the cloud has saved
/// the claim, even if the panel was closed by then.
class MailSystem {
 public:
  using Callback = std::function<void()>;
  using MailRef = Osprey::Mail::MailRef;
  static MailSystem& Instance() { return *instance_; }

  /// Reads all mails. Calls `newMailTipCallBack` afterwards, and after each new mail, if there is a mail to
  /// show.
  void InitSystem(Callback newMailTipCallBack);
  /// Reads the personal mails again.
  void RefreshMail(Callback successCB = nullptr, Callback failCB = nullptr);
  /// Returns the mails that can be claimed, newest first.
  std::vector<MailRef> GetShowEmails() const;
  /// Claims a mail, and calls one of the callbacks. Only one claim runs at a time; another one fails at once.
  void SetMailReceived(const MailRef& mail, Callback successCB, Callback failCB = nullptr);
  bool IsClaiming() const { return isClaiming_; }

 private:
  void RequestAllMails();
  void TryCheckGlobalMail();
  void TryCheckFinish();
  void TellOfMails();
  void ProgressSnapMessage(const std::string& time);

  Osprey::Mail::Global_Notify _globalNotify;
  Osprey::Mail::SystemMail _systemMail;
  Osprey::Mail::UserMail _userMail;
  bool HasAddListener = false;
  Callback newMailTipCB;
  std::string account_;
  /// The number of the last pass that reads all mails. Responses to an older pass only fill the lists.
  int pass_ = 0;
  bool getGlobalMail = false;
  bool getSystemMail = false;
  int finishCount = 0;
  bool isClaiming_ = false;

  static inline RunState<MailSystem> instance_;
};

}  // namespace tansy
