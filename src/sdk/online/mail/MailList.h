#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Json.h"
#include "sdk/online/mail/MailGifts.h"

namespace tansy::Osprey::Mail {

/// One of the player's own lists of mails in the cloud. Others write into it too: the operators,
/// and the player's other phone. So it is read again right before every change, and what others
/// have written there stays as it stands.
class MailList {
 public:
  using Callback = std::function<void()>;
  /// Where it lies, and the kind of its mails.
  struct Place {
    const char* collection;
    const char* field;
    const char* type;
  };
  explicit MailList(Place place) : place_(place) {}
  virtual ~MailList() = default;

  void RequestMail(Callback ok, Callback fail);
  /// Those that can be claimed, and whose gifts the town hasn't had yet.
  std::vector<MailRef> GetShowMails() const;
  /// Notes in the cloud that the mail is received; its gift comes with that.
  void SetMailReceived(const MailRef& mail, Callback ok, Callback fail);
  /// The gifts of received mails that this town lacks.
  void BringGifts(MailGifts::Awaited awaited);
  /// Another account has other mails.
  void Clear();

 protected:
  /// They are in the list at once, and in the cloud with the next change there.
  void Add(const std::vector<MailRef>& mails);
  /// Without expired ones that nobody has received.
  const Mails& All() const { return mails_; }
  /// Whether a mail that was over long ago would come back if it went from the cloud.
  virtual bool MayComeAgain(const std::string& /*id*/) const { return false; }

 private:
  /// The list as it stands in the cloud.
  struct Document {
    bool exists = false;
    /// Whether there are mails among them that the cloud doesn't have yet.
    bool hasAdded = false;
    std::vector<Json> entries;
    /// By the last change that was begun.
    std::string mark;
  };
  using DocumentCallback = std::function<void(Document document)>;
  void Read(DocumentCallback ok, Callback fail);
  /// The list to write anew. An answer may be an old one, which lacks what has come since: only the
  /// mark that is set here tells that it isn't. `tries` are left after this one.
  void ReadToChange(const DocumentCallback& ok, const Callback& fail, size_t tries = 2);
  void Write(const std::string& key, const Document& document, Callback ok, Callback fail);
  /// A text that can't be read is set aside in the store and counts as an empty list.
  Document OnReadFirestoreSuccess(const std::string& text);
  void WriteAdded(Callback fail);
  void Claim(const MailRef& mail, Document document, const Callback& ok, const Callback& fail);
  void Receive(const MailRef& mail);

  Place place_;
  /// Whose mails these are.
  std::string account_;
  Mails mails_;
  Mails added_;
  /// What was read before the last of them is old.
  int writes_ = 0;
};

}  // namespace tansy::Osprey::Mail
