#pragma once

#include <functional>
#include <string>

#include "base/DateTime.h"
#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// Functions of other features that the board needs, and events that the board raises for other features. The
/// board doesn't include any of these features: GameLoader.Connections.Board.cpp sets the functions. Their
/// defaults let the board work without any other feature.
struct AroundBoard {
  static bool No() { return false; }
  static bool NotThis(const std::string& /*thing*/) { return false; }
  static void Nothing() {}

  // --- The town ------------------------------------------------------------------------------

  /// `canBuild`: whether the player has everything for at least one open task of the story. `canBuildFirst`:
  /// whether they have everything for the very first task, to which new players are led.
  std::function<bool()> canBuild = No, canBuildFirst = No;
  /// `leaves`: raised when the player starts to leave the board for the town. `hasLeft`: raised after that,
  /// when the board's screen has closed.
  Multicast<> leaves, hasLeft;

  // --- The shop ------------------------------------------------------------------------------

  std::function<bool(const std::string& thing)> isSold = NotThis;
  /// Whether the shop has its special offer for new players, which is shown when they run out of energy.
  std::function<bool()> hasFirstOffer = No;

  // --- The monthly pass. Players who buy its gold pass get more slots in the storage bag ---------

  /// `hasGoldPass`: whether the player has bought the gold pass. `isPassOpen`: whether a monthly pass is
  /// running, even if the player has bought nothing.
  std::function<bool()> hasGoldPass = No, isPassOpen = No;
  std::function<DateTime()> passEnd = [] { return DateTime::Max; };
  std::function<void()> sellGoldPass = Nothing;

  // --- The card collection, whose card packs come out of the reward box -------------------------

  /// `isForAlbum`: whether the item is a card or a card pack. `isParcel`: whether it is a card pack.
  std::function<bool(const std::string&thing)> isForAlbum = NotThis, isParcel = NotThis;
  /// Whether the card collection is available. While it isn't, cards and card packs stay hidden in the reward
  /// box.
  std::function<bool()> isAlbumOpen = No;
  /// Adds a card or a card pack from the reward box to the card collection. Returns false if this isn't
  /// possible now. Otherwise returns true and calls `taken` when the item has to be removed from the reward
  /// box, which may be after this function has returned.
  std::function<bool(const std::string& thing, std::function<void()> taken)> takeIntoAlbum =
      [](const std::string&, const std::function<void()>&) { return false; };

  // --- The event to which portals lead ---------------------------------------------------------

  std::function<bool()> isPortalOpen = No;
  std::function<void()> enterPortal = Nothing;

  // --- Goals and achievements --------------------------------------------------------------------

  /// Creates the card of the daily goals in `strip`, the strip of order cards above the board. Returns null
  /// if the daily goals aren't available.
  std::function<Ref<SceneObject>(const Ref<Node>& strip)> makeGoalsCard = [](const Ref<Node>&) {
    return Ref<SceneObject>();
  };
  /// Raised after the player has paid gems: to free an item from a bubble, to end a cooldown, or to buy
  /// another slot in the storage bag.
  Multicast<> bubbleOpened, cooldownEnded, bagGrew;
};

inline RunState<AroundBoard> Around;

}  // namespace tansy
