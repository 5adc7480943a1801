#include "sdk/online/mail/MailClaims.h"

#include <algorithm>

#include "base/Bytes.h"
#include "base/Guard.h"
#include "base/Numbers.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/online/accounts/FirebaseSystem.h"

namespace tansy::Osprey::Mail {

namespace {

constexpr const char* ClaimsKey = "Snap_Mail_Claims";
/// Mails may go from their list while a claim is still open.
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
  if (claims.size() >= MostClaims) claims.erase(claims.begin());
  claims.push_back({FirebaseSystem::Instance().FirebaseID(), collection, mail, NewGuid(), gift});
  Save(claims);
  return claims.back().id;
}

void MailClaims::Complete(const std::string& id) {
  std::vector<Claim> claims = Load();
  const auto claim =
      std::find_if(claims.begin(), claims.end(), [&id](const Claim& one) { return one.id == id; });
  if (claim == claims.end() || !*GiveGift) return;
  const Gift gift = claim->gift;
  completed_->push_back(*claim);
  claims.erase(claim);
  Save(claims);
  RunGuarded("The gift of a mail", [&gift] { (*GiveGift)(gift); });
}

void MailClaims::Settle(const std::string& collection, std::vector<Json>& entries) {
  const auto entryOf = [&, account = FirebaseSystem::Instance().FirebaseID()](const Claim& claim) {
    if (claim.account != account || claim.collection != collection) return entries.end();
    return std::find_if(entries.begin(), entries.end(), [&claim](const Json& one) {
      return one.IsObject() && one["id"].ToText() == claim.mail;
    });
  };
  for (const Claim& claim : *completed_)
    if (const auto entry = entryOf(claim); entry != entries.end()) Mark(*entry, claim.id);
  for (const Claim& claim : Load()) {
    const auto entry = entryOf(claim);
    if (entry == entries.end()) continue;
    if ((*entry)[IdMember].ToText() == claim.id)
      Complete(claim.id);
    else if (bool isReceived = false; TryParseBool((*entry)["received"].ToText(), isReceived) && isReceived)
      Drop(claim.id);
  }
}

void MailClaims::Mark(Json& entry, const std::string& id) {
  entry.Set("is_read", true);
  entry.Set("received", true);
  entry.Set(IdMember, id);
}

void MailClaims::Drop(const std::string& id) {
  std::vector<Claim> claims = Load();
  std::erase_if(claims, [&id](const Claim& one) { return one.id == id; });
  Save(claims);
}

}  // namespace tansy::Osprey::Mail
