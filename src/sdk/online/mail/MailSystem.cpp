/*
 * Three lists are read from the cloud side by side: the mails to all players, the player's copy of
 * those, and the personal mails. Once the first two have arrived, mails missing from the copy are
 * added to it, and after the third answer the game is told if something can be claimed. `pass_`,
 * the two flags and `finishCount` tie these answers together. Later announcements reload the
 * personal mails alone. Claims go one at a time to the list that owns the mail, with `isClaiming_`
 * as the lock.
 */
#include "sdk/online/mail/MailSystem.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Numbers.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "sdk/online/messages/SnapMessageSystem.h"

namespace tansy {

using Osprey::KestrelSdk;
using Osprey::Mail::MailGifts;
using Osprey::SaveData::SaveUtils;

namespace {

/// The key of a saved time, in ticks. Mails that were announced up to this time have already been requested
/// from the cloud.
constexpr const char* NoticeKey = "Snap_Mail_Message2";
// One answer for each of the lists that `RequestAllMails` reads. A failed request counts, too.
constexpr int AnswersInPass = 3;

}  // namespace

namespace Osprey::Mail {

void Global_Notify::RequestMail(std::function<void()> ok, std::function<void()> fail) {
  // `fail` is copied into both lambdas, because an unreadable response has to end like a failed
  // request.
  FirebaseSystem::Instance().ReadFirestoreAsync(
      "global_notify", "mails",
      [this, ok = std::move(ok), fail](const std::string& text) {
        if (ParseSystemMails(text))
          ok();
        else
          fail();
      },
      [fail](const std::string&) { fail(); });
}

bool Global_Notify::ParseSystemMails(const std::string& text) {
  // The old mails are dropped first, so after a failure the map is empty and doesn't hold outdated
  // mails.
  AllEmails.Clear();
  Json document;
  try {
    if (!text.empty()) document = Json::Parse(text);
  } catch (const JsonError& error) {
    Log::Warning("The mails to everybody can't be read: " + error.Message());
    return false;
  }
  // Empty text leaves the document null, which counts as success without mails. Other values that
  // aren't objects, such as a list or a number, count as failure.
  if (!document.IsObject()) return document.IsNull();
  for (const JsonMember& field : document.Members()) {
    // Each mail has its own `try`, so that one broken entry doesn't cost the players the others.
    try {
      const Json& value = field.value;
      // An entry may be an object or a text that contains the object's JSON.
      const MailData mail =
          MailDataJsonConverter::ReadJson(value.IsText() ? Json::Parse(value.ToText()) : value);
      // Skip a mail with an unreadable gift. Otherwise each player would get a copy of it, which the
      // operators couldn't correct any more.
      if (mail.isGiftUnreadable) continue;
      if (mail.id >= 1 && mail.record_time >= 1 && mail.expired_time >= 1 && mail.IsParaConform())
        AllEmails.Set(mail.ID(), std::make_shared<MailData>(mail));
    } catch (const JsonError& error) {
      Log::Warning("The mail " + field.name + " to everybody can't be read: " + error.Message());
    }
  }
  return true;
}

void SystemMail::CheckGlobalMail(const Mails& global) {
  // Stored before `Add`, because `MayComeAgain` looks here. While it is nullopt, each mail counts
  // as one that may come again.
  global_ = global;
  std::vector<MailRef> missing;
  // If 5, 6 and 7 are sent to all, 5 has expired and 6 is in the player's list already, then just
  // 7 is added.
  for (const auto& [id, mail] : global)
    if (!mail->IsExpired() && !AllSystemEmails().Has(id)) missing.push_back(mail);
  Add(missing);
}

}  // namespace Osprey::Mail

// --- Reading -----------------------------------------------------------------------------------

void MailSystem::InitSystem(Callback newMailTipCallBack) {
  // `InitSystem` may run again, for example for another account. The listeners are added the first
  // time; a second set would handle each announcement twice.
  if (!std::exchange(HasAddListener, true)) {
    SnapMessageSystem::Instance().AddListener(
        "mail_message", [this](const Json& value) { ProgressSnapMessage(value.ToText()); });
    Osprey::Timer::TimerSystem::Instance()->OnUpdatePerSecond.Add(this, [this] {
      _systemMail.GrantMissingGifts(MailGifts::Awaited::No);
      _userMail.GrantMissingGifts(MailGifts::Awaited::No);
    });
  }
  newMailTipCB = std::move(newMailTipCallBack);
  RequestAllMails();
}

void MailSystem::RequestAllMails() {
  // Callbacks remember the number of their pass. If pass 2 starts while an answer of pass 1 is
  // pending, that answer finds 1 != 2 and isn't counted. Otherwise `finishCount` could reach 3 too
  // early.
  const int pass = ++pass_;
  getGlobalMail = getSystemMail = false;
  finishCount = 0;
  const std::string& account = FirebaseSystem::Instance().FirebaseID();
  // `std::exchange` stores the new account and returns the old one. The lists are cleared before
  // the requests start, so that mails of the previous account aren't shown meanwhile.
  if (std::exchange(account_, account) != account) {
    _systemMail.Clear();
    _userMail.Clear();
  }
  // Makes a callback that sets the flag `has`, or no flag if it is null, and counts the answer.
  // The global mails are checked before the count, so that mails just added are included when the
  // game is told.
  const auto answered = [this, pass](bool MailSystem::*has) {
    return [this, pass, has] {
      if (pass != pass_) return;
      if (has) this->*has = true;
      TryCheckGlobalMail();
      TryCheckFinish();
    };
  };
  // The mails to all players are copied to the player's own list only after both lists have been read
  // successfully. Otherwise, mails in the cloud would be overwritten.
  _globalNotify.RequestMail(answered(&MailSystem::getGlobalMail), answered(nullptr));
  _systemMail.RequestMail(answered(&MailSystem::getSystemMail), answered(nullptr));
  _userMail.RequestMail(answered(nullptr), answered(nullptr));
}

void MailSystem::TryCheckGlobalMail() {
  // This can run again on the next answer. Mails added the first time are then found by their id.
  if (getGlobalMail && getSystemMail) _systemMail.CheckGlobalMail(_globalNotify.AllEmails);
}

void MailSystem::TryCheckFinish() {
  if (++finishCount < AnswersInPass) return;
  SetShowMailTip(Osprey::Timer::TimerSystem::UtcNow().UtcTicks());
  CallNewMailTip();
}

void MailSystem::CallNewMailTip() {
  // The callback is copied, so that it stays alive even if it calls `InitSystem` and thereby
  // replaces `newMailTipCB`.
  if (const Callback tell = newMailTipCB; tell && !GetShowEmails().empty()) tell();
}

void MailSystem::RefreshMail(Callback successCB, Callback failCB) {
  // Calling an empty `std::function` throws, so a missing callback is replaced by one that does
  // nothing.
  const auto orNothing = [](Callback callback) { return callback ? std::move(callback) : [] {}; };
  _userMail.RequestMail(orNothing(std::move(successCB)), orNothing(std::move(failCB)));
}

void MailSystem::ProgressSnapMessage(const std::string& time) {
  int64_t milliseconds = 0;
  if (!TryParseInt64(time, milliseconds)) return;
  const int64_t ticks = DateTime::FromUnixMilliseconds(milliseconds).UtcTicks();
  if (!IsFreshMail(ticks)) return;
  SetShowMailTip(ticks);
  RefreshMail([this] { CallNewMailTip(); });
}

bool MailSystem::IsFreshMail(int64_t ticks) {
  // If the saved time is in the future, it is wrong, and the announcement counts.
  const int64_t last = SaveUtils::GetLong(NoticeKey);
  // If 100 is saved and the time is now 200, an announcement at 100 is old and one at 120 is
  // fresh. If 300 is saved, both are fresh.
  return last < ticks || last > Osprey::Timer::TimerSystem::ServerUtcNow().UtcTicks();
}

void MailSystem::SetShowMailTip(int64_t ticks) { SaveUtils::SetLong(NoticeKey, ticks); }

std::vector<MailSystem::MailRef> MailSystem::GetShowEmails() const {
  std::vector<MailRef> shown = _userMail.GetShowMails();
  for (const MailRef& mail : _systemMail.GetShowMails()) shown.push_back(mail);
  // The sort is stable, so of mails with the same time, personal ones stay ahead of system ones.
  std::stable_sort(shown.begin(), shown.end(),
                   [](const MailRef& a, const MailRef& b) { return a->record_time > b->record_time; });
  return shown;
}

// --- Claiming ----------------------------------------------------------------------------------

void MailSystem::SetMailReceived(const MailRef& mail, Callback successCB, Callback failCB) {
  if (!mail) return;
  // While no account is signed in, mails may be shown, but they can't be claimed.
  if (mail->IsReceived() || isClaiming_ || !FirebaseSystem::Instance().IsFirebaseLinked()) {
    if (failCB) failCB();
    return;
  }
  isClaiming_ = true;
  KestrelSdk::Instance().ShowProgressBar();
  // Wraps both outcomes. The lock is released before the callback runs, so the callback can claim
  // the next mail. The list must call one of the two, or later claims would keep failing.
  const auto end = [this](Callback callback) {
    return [this, callback = std::move(callback)] {
      isClaiming_ = false;
      KestrelSdk::Instance().HideProgressBar();
      if (callback) callback();
    };
  };
  Osprey::Mail::MailList& list =
      mail->IsSystem() ? static_cast<Osprey::Mail::MailList&>(_systemMail) : _userMail;
  list.SetMailReceived(mail, end(std::move(successCB)), end(std::move(failCB)));
}

}  // namespace tansy
