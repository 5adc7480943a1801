#include "sdk/online/mail/MailGifts.h"

#include <algorithm>

#include "base/Guard.h"
#include "base/Members.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"

namespace tansy::Osprey::Mail {

using SaveData::SavedRecord;
using SaveData::SaveUtils;

namespace {

constexpr const char* RecordKey = "Snap_Mail_Gifts";

struct Record {
  /// The mail lists for which `GrantMissing` was already called, each as "account/collection". Only used for
  /// saved games from older versions of the app.
  std::vector<std::string> lists;
  /// The mails whose gifts this saved game has got, as "collection/id/time".
  std::vector<std::string> gifts;
  /// Whether this record of gifts was created together with the saved game. It then contains all gifts that
  /// the saved game has got.
  bool isWhole = false;
  MEMBERS(Record, lists, gifts, isWhole)
};

Record Load() {
  Record record;
  SavedRecord::Load(RecordKey, record);
  return record;
}

bool Has(const std::vector<std::string>& names, const std::string& name) {
  return std::ranges::find(names, name) != names.end();
}

/// Returns the name under which a mail is recorded. It contains the time, because another mail may have the
/// same id, for example for another player.
std::string NameOf(const std::string& list, const MailData& mail) {
  return list + "/" + mail.ID() + "/" + std::to_string(mail.record_time);
}

}  // namespace

std::vector<MailRef> MailGifts::FindMissing(const std::string& list, const Mails& mails) {
  // Panels may call this function before saved data can be read. There are no mails at that time, so the
  // function returns before it loads the record.
  if (mails.Empty()) return {};
  const std::vector<std::string> had = Load().gifts;
  std::vector<MailRef> lacking;
  for (const auto& [id, mail] : mails)
    if (!Has(had, NameOf(list, *mail))) lacking.push_back(mail);
  return lacking;
}

void MailGifts::BeginTown() {
  if (!SaveUtils::HasKey(RecordKey)) SavedRecord::Save(RecordKey, Record{.isWhole = true});
}

void MailGifts::GrantMissing(const std::string& account, const std::string& list, const Mails& mails,
                             Awaited awaited) {
  Record record = Load();
  const std::string name = account + "/" + list;
  const bool isNew = !record.isWhole && !Has(record.lists, name);
  std::vector<MailRef> received = FindMissing(list, mails);
  std::erase_if(received, [isNew](const MailRef& mail) {
    return !mail->IsReceived() || (mail->isGiftUnreadable && !isNew);
  });
  if (!isNew && (received.empty() || !*Give || (*CanGive && !(*CanGive)(awaited)))) return;
  if (isNew) record.lists.push_back(name);
  Gift gift("mail", "");
  for (const MailRef& mail : received) {
    record.gifts.push_back(NameOf(list, *mail));
    for (const RewardPacks::RewardPack& pack : mail->gift.Rewards()) gift.AddReward(pack);
  }
  SavedRecord::Save(RecordKey, record);
  if (!isNew) RunGuarded("The gift of a mail", [&gift] { (*Give)(gift); });
}

std::string MailGifts::GetSaveDataToFirestore() { return SaveUtils::GetString(RecordKey); }

void MailGifts::SetSaveDataFromFirestore(const std::string& record) {
  if (record.empty())
    SaveUtils::DeleteKey(RecordKey);
  else
    SaveUtils::SetString(RecordKey, record);
}

}  // namespace tansy::Osprey::Mail
