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

/// The mails that the operators send to all players. They are not shown directly: `SystemMail` copies them to
/// a list that belongs to the player, in which they can be marked as claimed.
class Global_Notify {
 public:
  Mails AllEmails;

  void RequestMail(std::function<void()> ok, std::function<void()> fail);

 private:
  /// Reads the mails to all players from JSON text. Returns false if the text can't be read.
  bool ParseSystemMails(const std::string& text);
};

class SystemMail : public MailList {
 public:
  SystemMail() : MailList({"system_mails", "systems", "system"}) {}
  const Mails& AllSystemEmails() const { return All(); }
  void CheckGlobalMail(const Mails& global);

 private:
  bool MayComeAgain(const std::string& id) const override { return !global_ || global_->Has(id); }

  /// The mails to all players; nullopt until they have been read.
  std::optional<Mails> global_;
};

class UserMail : public MailList {
 public:
  UserMail() : MailList({"user_mails", "users", "default"}) {}
  const Mails& AllUserEmails() const { return All(); }
};

}  // namespace Osprey::Mail

/// The player's mailbox. All mails are read after each connection to an account. When the cloud announces a
/// new mail, the personal mails are read again. The mail panel shows and claims the mails. The player gets a
/// gift when the cloud has saved the claim, even if the panel is closed by then.
class MailSystem {
 public:
  using Callback = std::function<void()>;
  using MailRef = Osprey::Mail::MailRef;
  static MailSystem& Instance() { return *instance_; }

  /// Reads all mails, and then calls `newMailTipCallBack` if there are mails that can be claimed. The
  /// callback is called again when a new mail arrives.
  void InitSystem(Callback newMailTipCallBack);
  /// Reads the personal mails again.
  void RefreshMail(Callback successCB = nullptr, Callback failCB = nullptr);
  /// Returns the mails that can be claimed, newest first.
  std::vector<MailRef> GetShowEmails() const;
  /// Claims a mail, and then calls one of the callbacks. If another mail is being claimed, fails immediately.
  void SetMailReceived(const MailRef& mail, Callback successCB, Callback failCB = nullptr);
  bool IsClaiming() const { return isClaiming_; }

 private:
  void RequestAllMails();
  void TryCheckGlobalMail();
  void TryCheckFinish();
  void CallNewMailTip();
  void ProgressSnapMessage(const std::string& time);
  /// Returns whether the mails that were announced at this time still have to be requested. All times here
  /// are in ticks.
  static bool IsFreshMail(int64_t ticks);
  static void SetShowMailTip(int64_t ticks);

  Osprey::Mail::Global_Notify _globalNotify;
  Osprey::Mail::SystemMail _systemMail;
  Osprey::Mail::UserMail _userMail;
  bool HasAddListener = false;
  Callback newMailTipCB;
  std::string account_;
  /// The number of times that all mails have been requested. Responses to an earlier request still update the
  /// lists, but have no other effect.
  int pass_ = 0;
  bool getGlobalMail = false;
  bool getSystemMail = false;
  int finishCount = 0;
  bool isClaiming_ = false;

  static inline RunState<MailSystem> instance_;
};

}  // namespace tansy
