#include "sdk/online/mail/MailList.h"

#include <algorithm>
#include <array>

#include "base/Log.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "sdk/online/mail/MailClaims.h"

namespace tansy::Osprey::Mail {

namespace {

/// Stands beside the list.
constexpr const char* MarkMember = "mark";
/// In seconds, by the tries that are left. A mail that comes to the list after an answer has left the cloud
/// is lost with the change, so a quick answer is asked for first. Beyond the last, a change that fails costs
/// less than a mail.
constexpr std::array SlowAnswer = {3.0, 1.0, 0.5};

/// None for an entry that is no mail. It stays in the cloud as it stands.
MailRef ReadMail(const Json& entry) {
  if (!entry.IsObject()) return nullptr;
  const MailRef mail = std::make_shared<MailData>(MailDataJsonConverter::ReadJson(entry));
  return mail->id == 0 ? nullptr : mail;
}

bool IsExpired(const Json& entry) {
  const MailRef mail = ReadMail(entry);
  return mail && mail->IsExpired();
}

}  // namespace

std::vector<MailRef> MailList::GetShowMails() const {
  std::vector<MailRef> shown;
  for (const auto& [id, mail] : mails_)
    if (!mail->IsDelete() && !mail->IsReceived() && !mail->IsExpired() && !mail->isGiftUnreadable)
      shown.push_back(mail);
  return shown;
}

void MailList::Clear() {
  mails_.Clear();
  added_.Clear();
}

// --- Reading -----------------------------------------------------------------------------------

void MailList::RequestMail(Callback ok, Callback fail) {
  Read([ok = std::move(ok)](const Document&) { ok(); }, std::move(fail));
}

void MailList::Read(DocumentCallback ok, Callback fail) {
  FirebaseSystem::Instance().ReadFirestoreAsync(
      place_.collection,
      [this, ok = std::move(ok), fail](const std::string& text) {
        if (std::optional<Document> document = OnReadFirestoreSuccess(text))
          ok(std::move(*document));
        else
          fail();
      },
      [fail](const std::string&) { fail(); });
}

void MailList::ReadToChange(const DocumentCallback& ok, const Callback& fail, size_t tries) {
  const std::string mark = std::to_string(Clock::UtcNow().UtcTicks());
  // Fails where no document is, and then there is nothing to lose.
  FirebaseSystem::Instance().UpdateFirestoreAsync(place_.collection, MarkMember,
                                                  Json(Json::Object{{MarkMember, mark}}).Text());
  const auto check = [=, this, writes = writes_, start = Clock::RealTime()](Document document) {
    const bool isNew = writes == writes_ && (!document.exists || document.mark == mark);
    if (isNew && Clock::RealTime() < start + SlowAnswer[tries]) return ok(std::move(document));
    if (tries == 0) return fail();
    ReadToChange(ok, fail, tries - 1);
  };
  Read(check, fail);
}

std::optional<MailList::Document> MailList::OnReadFirestoreSuccess(const std::string& text) {
  Document document;
  try {
    const Json json = text.empty() ? Json() : Json::Parse(text);
    document.exists = !json.IsNull() && !json.Members().empty();
    document.mark = json[MarkMember].ToText();
    const Json& list = json[place_.field];
    if (!list.ToText().empty())
      document.entries = (list.IsText() ? Json::Parse(list.ToText()) : list).Elements();
  } catch (const JsonError& error) {
    Log::Warning(std::string(place_.collection) + " can't be read: " + error.Message());
    return std::nullopt;
  }
  // Before expired mails are left out: a claim may have been taken just in time.
  MailClaims::Settle(place_.collection, document.entries);
  mails_.Clear();
  for (const Json& entry : document.entries) {
    const MailRef mail = ReadMail(entry);
    if (!mail || mail->IsExpired() || mails_.Has(mail->ID())) continue;
    mail->type = place_.type;
    mails_.Add(mail->ID(), mail);
    added_.Remove(mail->ID());
  }
  for (const auto& [id, mail] : added_) {
    document.hasAdded = true;
    document.entries.push_back(MailDataJsonConverter::WriteJson(*mail));
    mails_.Add(id, mail);
  }
  return document;
}

// --- Writing -----------------------------------------------------------------------------------

void MailList::Write(const std::string& key, const Document& document, Callback ok, Callback fail) {
  ++writes_;
  Json list = Json::List();
  for (const Json& entry : document.entries)
    if (!IsExpired(entry)) list.Append(entry);
  const std::string text = Json(Json::Object{{place_.field, std::move(list)}}).Text();
  // Only a document that is there can be updated.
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
  // One more try, and then it can wait until the player claims something.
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
  // The other phone was quicker, or the operators took it back.
  const MailRef* const present = mails_.Find(mail->ID());
  if (entry == document.entries.end() || !present || (*present)->IsReceived() ||
      (*present)->isGiftUnreadable) {
    if (present && (*present)->IsReceived()) mail->SetReceive();
    return fail();
  }
  const std::string id = MailClaims::Note(place_.collection, mail->ID(), (*present)->gift);
  entry->Set("is_read", true);
  entry->Set("received", true);
  entry->Set(MailClaims::IdMember, id);

  const Callback received = [this, mail, id, ok] {
    mail->SetReceive();
    if (const MailRef* const same = mails_.Find(mail->ID())) (*same)->SetReceive();
    MailClaims::Complete(id);
    ok();
  };
  const Callback failed = [this, fail] {
    fail();
    // The cloud may have taken it all the same.
    RequestMail([] {}, [] {});
  };
  // In the next frame, when the note has been written down.
  After(1, [=, this] { Write("receive_" + mail->ID(), document, received, failed); });
}

}  // namespace tansy::Osprey::Mail
