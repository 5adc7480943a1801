#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Json.h"
#include "sdk/online/mail/MailGifts.h"

namespace tansy::Osprey::Mail {

/// One of the player's own lists of mails in the cloud. The operators and the player's other phone write to
/// it, too. So it is read again right before every change, and entries that others have written stay as they
/// are.
class MailList {
 public:
  using Callback = std::function<void()>;
  /// The list's place in the cloud, and the type of its mails.
  struct Place {
    const char* collection;
    const char* field;
    const char* type;
  };
  explicit MailList(Place place) : place_(place) {}
  virtual ~MailList() = default;

  void RequestMail(Callback ok, Callback fail);
  /// Returns the mails that can be claimed and whose gifts the town hasn't got yet.
  std::vector<MailRef> GetShowMails() const;
  /// Notes in the cloud that the mail was received, and then gives the player its gift.
  void SetMailReceived(const MailRef& mail, Callback ok, Callback fail);
  /// Gives the player the gifts of received mails that this town lacks.
  void BringGifts(MailGifts::Awaited awaited);
  /// Called when the account changes.
  void Clear();

 protected:
  /// Adds the mails to the list at once, and then to the cloud. If that fails twice, the next change adds
  /// them there.
  void Add(const std::vector<MailRef>& mails);
  /// Returns all mails except those that expired before they were received.
  const Mails& All() const { return mails_; }
  /// Returns whether a mail that expired long ago would be added again if it were removed from the cloud.
  virtual bool MayComeAgain(const std::string& /*id*/) const { return false; }

 private:
  /// The list as the cloud has it.
  struct Document {
    bool exists = false;
    /// Whether `entries` has mails that are not in the cloud yet.
    bool hasAdded = false;
    std::vector<Json> entries;
    /// The mark that the last change has set before reading the list.
    std::string mark;
  };
  using DocumentCallback = std::function<void(Document document)>;
  void Read(DocumentCallback ok, Callback fail);
  /// Reads the list in order to change it. A response may be outdated and lack mails that were added since.
  /// So this function sets a new mark first, and only accepts a response that has this mark or
  /// says that there is no document. Otherwise it tries again, up to `tries` times.
  void ReadToChange(const DocumentCallback& ok, const Callback& fail, size_t tries = 2);
  void Write(const std::string& key, const Document& document, Callback ok, Callback fail);
  /// If the text can't be read, copies it to another key of the store and returns an empty list.
  Document OnReadFirestoreSuccess(const std::string& text);
  void WriteAdded(Callback fail);
  void Claim(const MailRef& mail, Document document, const Callback& ok, const Callback& fail);
  void Receive(const MailRef& mail);

  Place place_;
  /// The account that the mails belong to.
  std::string account_;
  Mails mails_;
  Mails added_;
  /// How often the list was written. A response to a read that was sent before the last write is outdated.
  int writes_ = 0;
};

}  // namespace tansy::Osprey::Mail
