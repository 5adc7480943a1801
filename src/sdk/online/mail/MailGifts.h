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
/// Mails by their ids, in the order of their list.
using Mails = OrderedMap<std::string, MailRef>;

/// Makes sure that the player's town gets the gift of each received mail exactly once. The cloud knows which
/// mails were received, but not by which town: another phone may have claimed the gift, an older town may
/// have been restored since, or the game may have been closed before the response arrived. So each town keeps
/// a record of the gifts that it got. The record changes in the same frame in which a gift is given, and is
/// uploaded and restored together with the town.
class MailGifts {
 public:
  using Gift = RewardPacks::RewardPackContainer;
  /// Whether the player has just claimed a mail and is waiting for its gift.
  enum class Awaited { No, Yes };

  /// `Give` gives a gift to the player; `CanGive` returns whether the player can get it now. Set at the
  /// game's start.
  static inline RunState<std::function<void(const Gift& gift)>> Give;
  static inline RunState<std::function<bool(Awaited awaited)>> CanGive;

  /// Starts the record of a new town, so that the town gets every gift that isn't noted there.
  static void BeginTown();
  /// Gives the player the gifts of all received mails that the town lacks. If the town is older than its
  /// record, all mails that were received before the list is first read count as given.
  static void Bring(const std::string& account, const std::string& list, const Mails& mails, Awaited awaited);
  /// Returns the mails of the list whose gifts the town hasn't got.
  static std::vector<MailRef> Lacking(const std::string& list, const Mails& mails);

  /// Returns the saved record, or an empty text for a town without one.
  static std::string GetSaveDataToFirestore();
  static void SetSaveDataFromFirestore(const std::string& record);
};

}  // namespace tansy::Osprey::Mail
