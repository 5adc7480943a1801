#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Json.h"
#include "sdk/online/mail/MailGifts.h"

namespace tansy::Osprey::Mail {

/// One of the player's lists of mails in the cloud. The operators and the player's other phone write to the
/// list, too. So it is read again right before each change, and mails that the change doesn't concern are
/// written back as they were. Only mails that expired long ago are removed.
class MailList {
 public:
  using Callback = std::function<void()>;
  /// Where the list is stored in the cloud, and which type its mails have.
  struct Place {
    const char* collection;
    const char* field;
    const char* type;
  };
  explicit MailList(Place place) : place_(place) {}
  virtual ~MailList() = default;

  void RequestMail(Callback ok, Callback fail);
  /// Returns the mails that can be claimed and whose gifts this saved game hasn't got yet.
  std::vector<MailRef> GetShowMails() const;
  /// Marks the mail as claimed in the cloud, and then gives the player its gift.
  void SetMailReceived(const MailRef& mail, Callback ok, Callback fail);
  /// Gives the player the gifts of claimed mails that this saved game hasn't got yet.
  void GrantMissingGifts(MailGifts::Awaited awaited);
  /// Clears the copy of the list on this phone. Called when the account changes.
  void Clear();

 protected:
  /// Adds mails to the list immediately, and then to the list in the cloud. If writing to the cloud fails
  /// twice, they are written there with the next change.
  void Add(const std::vector<MailRef>& mails);
  /// Returns all mails except those that expired before the player claimed them.
  const Mails& All() const { return mails_; }
  /// Returns whether a mail would be added to the list again if it were removed. Such a mail is kept, even if
  /// it is old. This concerns mails that the operators are still sending to all players.
  virtual bool MayComeAgain(const std::string& /*id*/) const { return false; }

 private:
  /// The list of mails as it is stored in the cloud.
  struct Document {
    bool exists = false;
    /// Whether `entries` has mails that are not in the cloud yet.
    bool hasAdded = false;
    std::vector<Json> entries;
  };
  using DocumentCallback = std::function<void(Document document)>;
  /// Reads the list in order to change it. An outdated list must not be written back, because newer mails
  /// would be lost.
  void ReadToChange(const DocumentCallback& ok, const Callback& fail);
  void Write(const std::string& key, const Document& document, Callback ok, Callback fail);
  /// Reads the document from the response. If it can't be read, saves a copy of the text on the phone and
  /// returns an empty list.
  Document OnReadFirestoreSuccess(const std::string& text);
  void WriteAdded(Callback fail);
  void Claim(const MailRef& mail, Document document, const Callback& ok, const Callback& fail);
  /// Called when the cloud has saved a change of a mail. `key` contains the change and the mail's id:
  /// "receive_7" if the mail 7 was claimed, "read_7" if it was read, "delete_7" if it was deleted. This game
  /// only claims mails.
  void OnUpdateFirestoreSuccess(const std::string& key);

  Place place_;
  /// The id of the account that the mails belong to.
  std::string account_;
  Mails mails_;
  Mails added_;
  /// How often the list was written to the cloud.
  int writes_ = 0;
};

}  // namespace tansy::Osprey::Mail
