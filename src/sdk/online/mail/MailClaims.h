#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Members.h"
#include "base/RunState.h"
#include "sdk/foundation/core/RewardPack.h"

namespace tansy::Osprey::Mail {

/// Sees that a gift comes exactly when its mail is received. The cloud's list and the player's
/// belongings can't change together, so what is about to be claimed is noted on this device first,
/// under an id that the claim also leaves in the list. Whoever finds the id there, today or at the
/// next start, grants the gift and drops the note in the same frame. A list that doesn't show the
/// claim may be older than it, so the note stays, until many newer ones have come.
class MailClaims {
 public:
  using Gift = RewardPacks::RewardPackContainer;
  /// Gives the player what a mail brings. Set at the start.
  static inline RunState<std::function<void(const Gift& gift)>> GiveGift;

  /// The id stands in a mail's entry under this name.
  static constexpr const char* IdMember = "claim_id";

  /// Notes a claim by the present account, and gives its id.
  static std::string Note(const std::string& collection, const std::string& mail, const Gift& gift);
  /// The cloud has taken the claim.
  static void Complete(const std::string& id);
  /// Completes the claims that the list shows.
  static void Settle(const std::string& collection, const std::vector<Json>& entries);

 private:
  struct Claim {
    std::string account;
    std::string collection;
    std::string mail;
    std::string id;
    Gift gift;
    MEMBERS(Claim, account, collection, mail, id, gift)
  };
  static std::vector<Claim> Load();
  static void Save(const std::vector<Claim>& claims);
};

}  // namespace tansy::Osprey::Mail
