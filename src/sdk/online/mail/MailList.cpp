#include "sdk/online/mail/MailList.h"

#include <algorithm>

#include "base/Utf.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/online/accounts/FirebaseSystem.h"

namespace tansy::Osprey::Mail {

using SaveData::SavedRecord;
using SaveData::SaveUtils;

namespace {

/// A mail stays in the cloud for this many days after it has expired. If it was claimed, the saved game on
/// the player's other phone may still need its gift.
constexpr int KeptAfterEnd = 30;

/// Reads a mail. Returns nullptr if the entry is not a mail; such an entry stays in the cloud unchanged.
MailRef ReadMail(const Json& entry) {
  if (!entry.IsObject()) return nullptr;
  const MailRef mail = std::make_shared<MailData>(MailDataJsonConverter::ReadJson(entry));
  return mail->id == 0 ? nullptr : mail;
}

/// Returns the current time, to decide which mails are old enough to be removed. The device's clock may be
/// far ahead, so the result is never later than the newest mail.
DateTime CertainTime(const std::vector<Json>& entries) {
  DateTime newest = DateTime::Min;
  for (const Json& entry : entries)
    if (const MailRef mail = ReadMail(entry)) newest = std::max(newest, mail->CreateTime());
  return std::min(newest, Clock::UtcNow());
}

}  // namespace

std::vector<MailRef> MailList::GetShowMails() const {
  std::vector<MailRef> shown = MailGifts::FindMissing(place_.collection, mails_);
  std::erase_if(shown, [](const MailRef& mail) { return !mail->CanBeClaimed(); });
  return shown;
}

void MailList::Clear() {
  mails_.Clear();
  added_.Clear();
}

// --- Reading -----------------------------------------------------------------------------------

void MailList::RequestMail(Callback ok, Callback fail) {
  FirebaseSystem::Instance().ReadFirestoreAsync(
      place_.collection,
      [this, ok = std::move(ok)](const std::string& text) {
        OnReadFirestoreSuccess(text);
        ok();
      },
      [fail = std::move(fail)](const std::string&) { fail(); });
}

void MailList::ReadToChange(const DocumentCallback& ok, const Callback& fail) {
  const auto check = [=, this, writes = writes_](const std::string& text) {
    // If another change has written the list in the meantime, the response may be from before that.
    if (writes != writes_) return ReadToChange(ok, fail);
    ok(OnReadFirestoreSuccess(text));
  };
  FirebaseSystem::Instance().ReadToReplaceAsync(place_.collection, check,
                                                [fail](const std::string&) { fail(); });
}

MailList::Document MailList::OnReadFirestoreSuccess(const std::string& text) {
  Document document;
  try {
    const Json json = text.empty() ? Json() : Json::Parse(text);
    document.exists = !json.IsNull() && !json.Members().empty();
    const Json& list = json[place_.field];
    if (!list.ToText().empty())
      document.entries = (list.IsText() ? Json::Parse(list.ToText()) : list).Elements();
  } catch (const JsonError& error) {
    // A copy of the unreadable list is saved, because the next change replaces the list in the cloud.
    // `MailGifts` knows which gifts were given, so the player doesn't get any gift twice.
    SaveUtils::SetString(place_.collection, text);
    SavedRecord::SetAside(place_.collection, " " + error.Message());
    SaveUtils::DeleteKey(place_.collection);
  }
  account_ = FirebaseSystem::Instance().FirebaseID();
  mails_.Clear();
  for (const Json& entry : document.entries) {
    const MailRef mail = ReadMail(entry);
    if (!mail || (mail->IsExpired() && !mail->IsReceived()) || mails_.Has(mail->ID())) continue;
    mail->type = place_.type;
    mails_.Add(mail->ID(), mail);
    added_.Remove(mail->ID());
  }
  for (const auto& [id, mail] : added_) {
    document.hasAdded = true;
    document.entries.push_back(MailDataJsonConverter::WriteJson(*mail));
    mails_.Add(id, mail);
  }
  GrantMissingGifts(MailGifts::Awaited::No);
  return document;
}

void MailList::GrantMissingGifts(MailGifts::Awaited awaited) {
  if (!account_.empty() && account_ == FirebaseSystem::Instance().FirebaseID())
    MailGifts::GrantMissing(account_, place_.collection, mails_, awaited);
}

// --- Writing -----------------------------------------------------------------------------------

void MailList::Write(const std::string& key, const Document& document, Callback ok, Callback fail) {
  ++writes_;
  const DateTime now = CertainTime(document.entries);
  const auto isOver = [&](const MailRef& mail) {
    return mail && mail->EndTime().AddDays(KeptAfterEnd) < now && !MayComeAgain(mail->ID());
  };
  Json list = Json::List();
  for (const Json& entry : document.entries)
    if (!isOver(ReadMail(entry))) list.Append(entry);
  const std::string text = Json(Json::Object{{place_.field, std::move(list)}}).Text();
  // If there is no document yet, the list is written as a new document, because only an existing one can be
  // updated.
  if (!document.exists)
    return FirebaseSystem::Instance().SetFirestoreAsync(place_.collection, text, std::move(ok),
                                                        std::move(fail));
  FirebaseSystem::Instance().UpdateFirestoreAsync(
      place_.collection, key, text,
      [ok = std::move(ok)](const std::string&) {
        if (ok) ok();
      },
      [fail = std::move(fail)](const std::string&) {
        if (fail) fail();
      });
}

void MailList::Add(const std::vector<MailRef>& mails) {
  for (const MailRef& mail : mails) {
    mails_.Set(mail->ID(), mail);
    added_.Set(mail->ID(), mail);
  }
  // If writing the mails to the cloud fails, it is tried once more. If that fails, too, the mails are written
  // together with the next change of the list.
  if (!mails.empty()) WriteAdded([this] { WriteAdded([] {}); });
}

void MailList::WriteAdded(Callback fail) {
  const auto write = [this, fail](const Document& document) {
    if (document.hasAdded) Write("merge", document, nullptr, fail);
  };
  ReadToChange(write, fail);
}

void MailList::SetMailReceived(const MailRef& mail, Callback ok, Callback fail) {
  ReadToChange([=, this](Document document) { Claim(mail, std::move(document), ok, fail); }, fail);
}

void MailList::Claim(const MailRef& mail, Document document, const Callback& ok, const Callback& fail) {
  const auto entry = std::find_if(document.entries.begin(), document.entries.end(), [&mail](const Json& one) {
    const MailRef other = ReadMail(one);
    return other && other->id == mail->id;
  });
  const MailRef* const present = mails_.Find(mail->ID());
  const std::string key = "receive_" + mail->ID();
  const Callback received = [this, mail, key, ok] {
    OnUpdateFirestoreSuccess(key);
    mail->SetReceive();
    ok();
  };
  // If the mail is already marked as claimed, the player has claimed it on another phone. The saved game on
  // this phone still gets the gift.
  if (present && (*present)->IsReceived()) return received();
  // The claim fails if the operators have removed the mail, or if it can't be claimed any more.
  if (entry == document.entries.end() || !present || !(*present)->CanBeClaimed()) return fail();
  entry->Set("is_read", true);
  entry->Set("received", true);
  const Callback failed = [this, mail, received, fail] {
    // If the response was lost, the cloud may have saved the claim nevertheless. So read the list again.
    const Callback check = [this, mail, received, fail] {
      const MailRef* const present = mails_.Find(mail->ID());
      if (present && (*present)->IsReceived())
        received();
      else
        fail();
    };
    RequestMail(check, fail);
  };
  Write(key, document, received, failed);
}

void MailList::OnUpdateFirestoreSuccess(const std::string& key) {
  const std::vector<std::string> parts = Split(key, "_");
  const MailRef* const found = parts.size() == 2 ? mails_.Find(parts[1]) : nullptr;
  if (!found) return;
  const MailRef mail = *found;
  if (parts[0] == "read") mail->SetRead();
  if (parts[0] == "delete") mail->SetDelete();
  if (parts[0] != "receive") return;
  // If the saved game has no record of gifts yet, the first call only records the claimed mails, without
  // giving their gifts. So this mail is marked as claimed after that call, and the second call gives its
  // gift.
  GrantMissingGifts(MailGifts::Awaited::Yes);
  mail->SetReceive();
  GrantMissingGifts(MailGifts::Awaited::Yes);
}

}  // namespace tansy::Osprey::Mail
