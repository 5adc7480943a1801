#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "sdk/online/mail/MailData.h"

namespace tansy::Osprey::Mail {

using MailRef = std::shared_ptr<MailData>;
/// By the ids of the mails, in the order of their list.
using Mails = OrderedMap<std::string, MailRef>;

/// Sees that the gift of each received mail comes to the player's town exactly once. The cloud knows
/// what was received, but not by which town: another phone may have claimed it, an older town may have
/// been restored since, or the game was killed before the answer came. So the town keeps a record of
/// the gifts that it has had. It changes in the same frame in which a gift comes, and goes to the cloud
/// and back with the town.
class MailGifts {
 public:
  using Gift = RewardPacks::RewardPackContainer;
  /// Whether the player has just claimed a mail and waits for its gift.
  enum class Awaited { No, Yes };

  /// Gives the player what a mail brings, and whether he can have it now. Set at the start.
  static inline RunState<std::function<void(const Gift& gift)>> Give;
  static inline RunState<std::function<bool(Awaited awaited)>> CanGive;

  /// Starts the record of a new town, which lacks every gift that isn't noted in it.
  static void BeginTown();
  /// Gives the player the gifts of received mails that the town lacks, all at once. A town that is older than
  /// its record counts everything received before it first reads a list as had.
  static void Bring(const std::string& account, const std::string& list, const Mails& mails, Awaited awaited);
  /// The mails of the list whose gifts the town hasn't had.
  static std::vector<MailRef> Lacking(const std::string& list, const Mails& mails);

  /// The record as it stands in the store; empty for a town without one.
  static std::string GetSaveDataToFirestore();
  static void SetSaveDataFromFirestore(const std::string& record);
};

}  // namespace tansy::Osprey::Mail
