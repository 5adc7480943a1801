#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "sdk/online/mail/MailData.h"

namespace tansy::Osprey::Mail {

using MailRef = std::shared_ptr<MailData>;
/// By the ids of the mails, in the order of their list.
using Mails = OrderedMap<std::string, MailRef>;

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

  void RequestMail(Callback ok, Callback fail);
  /// Neither deleted, nor received, nor expired, and with a gift that can be read.
  std::vector<MailRef> GetShowMails() const;
  /// Notes in the cloud that the mail is received; its gift comes with that.
  void SetMailReceived(const MailRef& mail, Callback ok, Callback fail);
  /// Another account has other mails.
  void Clear();

 protected:
  /// They are in the list at once, and in the cloud with the next change there.
  void Add(const std::vector<MailRef>& mails);
  const Mails& All() const { return mails_; }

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
  /// None for a text that can't be read.
  std::optional<Document> OnReadFirestoreSuccess(const std::string& text);
  void WriteAdded(Callback fail);
  void Claim(const MailRef& mail, Document document, const Callback& ok, const Callback& fail);

  Place place_;
  Mails mails_;
  Mails added_;
  /// What was read before the last of them is old.
  int writes_ = 0;
};

}  // namespace tansy::Osprey::Mail
