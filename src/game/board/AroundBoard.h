#pragma once

#include <functional>
#include <string>

#include "base/DateTime.h"
#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// What the board asks of other features, and events that it raises for them. The board doesn't include these
/// features: GameLoader.Connections.Board.cpp sets the functions. With the defaults, the board works without
/// any other feature.
struct AroundBoard {
  static bool No() { return false; }
  static bool NotThis(const std::string& /*thing*/) { return false; }
  static void Nothing() {}

  // --- The town ------------------------------------------------------------------------------

  /// `canBuild`: whether the player can complete any task of the story now. `canBuildFirst`: whether this is
  /// true of the very first task.
  std::function<bool()> canBuild = No, canBuildFirst = No;
  /// `leaves`: raised when the player leaves the board for the town. `hasLeft`: raised when the board has
  /// closed.
  Multicast<> leaves, hasLeft;

  // --- The shop ------------------------------------------------------------------------------

  std::function<bool(const std::string& thing)> isSold = NotThis;
  /// Whether the offer for new players, which helps when energy runs out, is available.
  std::function<bool()> hasFirstOffer = No;

  // --- The pass of the month, which has places of its own in the bag ---------------------------

  std::function<bool()> hasGoldPass = No, isPassOpen = No;
  std::function<DateTime()> passEnd = [] { return DateTime::Max; };
  std::function<void()> sellGoldPass = Nothing;

  // --- The photo album, whose parcels come out of the reward box -------------------------------

  std::function<bool(const std::string&thing)> isForAlbum = NotThis, isParcel = NotThis;
  /// Whether the album accepts parcels. Until then they stay in the reward box.
  std::function<bool()> isAlbumOpen = No;
  /// Puts an item into the album. Returns false if the album can't take it now. Otherwise returns true and
  /// calls `taken` when the item is in the album, maybe later.
  std::function<bool(const std::string& thing, std::function<void()> taken)> takeIntoAlbum =
      [](const std::string&, const std::function<void()>&) { return false; };

  // --- The event to which portals lead ---------------------------------------------------------

  std::function<bool()> isPortalOpen = No;
  std::function<void()> enterPortal = Nothing;

  // --- Goals and achievements --------------------------------------------------------------------

  /// Creates the card of the daily goals in the strip of orders. Returns null if there are no goals.
  std::function<Ref<SceneObject>(const Ref<Node>& strip)> makeGoalsCard = [](const Ref<Node>&) {
    return Ref<SceneObject>();
  };
  /// Raised after the player has paid to open a bubble, to end a cooldown, or for another slot in the bag.
  Multicast<> bubbleOpened, cooldownEnded, bagGrew;
};

inline RunState<AroundBoard> Around;

}  // namespace tansy
