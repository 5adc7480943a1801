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

/// The mails to everybody. Nobody sees them here: each player's list takes what it lacks, and
/// knows then what was received.
class Global_Notify {
 public:
  Mails AllEmails;

  void RequestMail(std::function<void()> ok, std::function<void()> fail);

 private:
  /// False for a text that can't be read.
  bool ParseSystemMails(const std::string& text);
};

class SystemMail : public MailList {
 public:
  SystemMail() : MailList({"system_mails", "systems", "system"}) {}
  const Mails& AllSystemEmails() const { return All(); }
  void CheckGlobalMail(const Mails& global);

 private:
  bool MayComeAgain(const std::string& id) const override { return !global_ || global_->Has(id); }

  /// None before they were read.
  std::optional<Mails> global_;
};

class UserMail : public MailList {
 public:
  UserMail() : MailList({"user_mails", "users", "default"}) {}
  const Mails& AllUserEmails() const { return All(); }
};

}  // namespace Osprey::Mail

/// The player's mail box. It is filled with every connection of the account, and again when the
/// cloud tells of a new mail. The mail panel lists and claims; a gift comes when the cloud has taken
/// the claim, whether the panel is still there or not.
class MailSystem {
 public:
  using Callback = std::function<void()>;
  using MailRef = Osprey::Mail::MailRef;
  static MailSystem& Instance() { return *instance_; }

  /// Reads all mails, and calls back when there is one to show.
  void InitSystem(Callback newMailTipCallBack);
  /// Reads the personal mails again.
  void RefreshMail(Callback successCB = nullptr, Callback failCB = nullptr);
  /// The newest first.
  std::vector<MailRef> GetShowEmails() const;
  /// One mail at a time. Calls one of the two in any case.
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
  /// Answers of an older pass only fill the lists.
  int pass_ = 0;
  bool getGlobalMail = false;
  bool getSystemMail = false;
  int finishCount = 0;
  bool isClaiming_ = false;

  static inline RunState<MailSystem> instance_;
};

}  // namespace tansy
