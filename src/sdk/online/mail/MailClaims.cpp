/*
 * Keeps the notes on claimed mails as one saved list, oldest first. `Note` appends a claim, and
 * `Complete`, called directly or through `Settle`, takes it out and hands its gift to `GiveGift`.
 * Each call loads the list afresh, so no copy is kept in memory between calls.
 */
#include "sdk/online/mail/MailClaims.h"

#include <algorithm>

#include "base/Bytes.h"
#include "base/Guard.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/online/accounts/FirebaseSystem.h"

namespace tansy::Osprey::Mail {

namespace {

constexpr const char* ClaimsKey = "Snap_Mail_Claims";
/// Claims that have failed are noted, too, and mails may go from their list while one is open.
constexpr size_t MostClaims = 30;

}  // namespace

std::vector<MailClaims::Claim> MailClaims::Load() {
  std::vector<Claim> claims;
  SaveData::SavedRecord::Load(ClaimsKey, claims);
  return claims;
}

void MailClaims::Save(const std::vector<Claim>& claims) {
  if (claims.empty())
    SaveData::SaveUtils::DeleteKey(ClaimsKey);
  else
    SaveData::SavedRecord::Save(ClaimsKey, claims);
}

std::string MailClaims::Note(const std::string& collection, const std::string& mail, const Gift& gift) {
  std::vector<Claim> claims = Load();
  // With 30 notes saved, the oldest makes room for the new one, and its gift can't be completed
  // any more.
  if (claims.size() >= MostClaims) claims.erase(claims.begin());
  claims.push_back({FirebaseSystem::Instance().FirebaseID(), collection, mail, NewGuid(), gift});
  Save(claims);
  return claims.back().id;
}

void MailClaims::Complete(const std::string& id) {
  std::vector<Claim> claims = Load();
  const auto claim =
      std::find_if(claims.begin(), claims.end(), [&id](const Claim& one) { return one.id == id; });
  // While `GiveGift` isn't set, the note stays, so that a later `Settle` can still complete it.
  if (claim == claims.end() || !*GiveGift) return;
  const Gift gift = claim->gift;
  claims.erase(claim);
  // Saved before the gift is given, so a second call with the same id finds no note and gives
  // nothing.
  Save(claims);
  RunGuarded("The gift of a mail", [&gift] { (*GiveGift)(gift); });
}

void MailClaims::Settle(const std::string& collection, const std::vector<Json>& entries) {
  const std::string account = FirebaseSystem::Instance().FirebaseID();
  // The loop runs over its own copy, because `Complete` changes the saved list.
  for (const Claim& claim : Load())
    if (claim.account == account && claim.collection == collection &&
        std::any_of(entries.begin(), entries.end(),
                    [&claim](const Json& one) { return one[IdMember].ToText() == claim.id; }))
      Complete(claim.id);
}

}  // namespace tansy::Osprey::Mail
