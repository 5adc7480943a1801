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

/// Makes sure that a saved game gets the gift of each claimed mail exactly once. The cloud knows which mails
/// the player has claimed, but not whether their gifts are part of this saved game: the player may have
/// claimed a mail on another phone, an older saved game may have been restored, or the game may have been
/// closed before the response arrived. So each saved game has a record of its gifts. The record is changed in
/// the same frame in which a gift is given, and is uploaded and restored together with the saved game.
class MailGifts {
 public:
  using Gift = RewardPacks::RewardPackContainer;
  /// Whether the player has just claimed a mail and is waiting for its gift. `No` if the gift arrives
  /// unexpectedly.
  enum class Awaited { No, Yes };

  /// The function that gives a gift to the player. Set at the game's start.
  static inline RunState<std::function<void(const Gift& gift)>> Give;
  /// The function that returns whether the player can get a gift now. Set at the game's start.
  static inline RunState<std::function<bool(Awaited awaited)>> CanGive;

  /// Called when a new saved game is started. Creates an empty record of gifts, so that the saved game gets
  /// the gifts of all claimed mails that are still in the cloud.
  static void BeginTown();
  /// Gives the player the gifts of claimed mails that this saved game hasn't got yet, and records them. Saved
  /// games from older versions of the app have no such record, although the player has got gifts. For them,
  /// the first call for each list gives nothing, and only records the claimed mails.
  static void GrantMissing(const std::string& account, const std::string& list, const Mails& mails,
                           Awaited awaited);
  /// Returns the mails whose gifts this saved game hasn't got yet.
  static std::vector<MailRef> FindMissing(const std::string& list, const Mails& mails);

  /// Returns the saved record of gifts as JSON text, or an empty string if there is none.
  static std::string GetSaveDataToFirestore();
  static void SetSaveDataFromFirestore(const std::string& record);
};

}  // namespace tansy::Osprey::Mail
