#pragma once

#include <functional>
#include <string>

#include "base/DateTime.h"
#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// What the board asks of the features around it, and tells them. It knows none of them:
/// GameLoader.Connections.Board.cpp has their answers. Alone, it gets along without any.
struct AroundBoard {
  static bool No() { return false; }
  static bool NotThis(const std::string& /*thing*/) { return false; }
  static void Nothing() {}

  // --- The town ------------------------------------------------------------------------------

  /// A task of the story can be done there; the very first one can.
  std::function<bool()> canBuild = No, canBuildFirst = No;
  /// The player leaves for the town, and has come there.
  Multicast<> leaves, hasLeft;

  // --- What is sold --------------------------------------------------------------------------

  std::function<bool(const std::string& thing)> isSold = NotThis;
  /// New players have an offer that helps when energy runs out.
  std::function<bool()> hasFirstOffer = No;

  // --- The pass of the month, which has places of its own in the bag ---------------------------

  std::function<bool()> hasGoldPass = No, isPassOpen = No;
  std::function<DateTime()> passEnd = [] { return DateTime::Max; };
  std::function<void()> sellGoldPass = Nothing;

  // --- The photo album, whose parcels come out of the reward box -------------------------------

  std::function<bool(const std::string&thing)> isForAlbum = NotThis, isParcel = NotThis;
  /// Parcels wait until it is.
  std::function<bool()> isAlbumOpen = No;
  /// False for a thing that nobody can take now. Else `taken` is called, maybe later.
  std::function<bool(const std::string& thing, std::function<void()> taken)> takeIntoAlbum =
      [](const std::string&, const std::function<void()>&) { return false; };

  // --- The event to which portals lead ---------------------------------------------------------

  std::function<bool()> isPortalOpen = No;
  std::function<void()> enterPortal = Nothing;

  // --- Goals and achievements --------------------------------------------------------------------

  /// The card of the day's goals in the strip of orders; none while there are no goals.
  std::function<Ref<SceneObject>(const Ref<Node>& strip)> makeGoalsCard = [](const Ref<Node>&) {
    return Ref<SceneObject>();
  };
  /// The player has paid to open a bubble, to end a cooldown, and for a place in the bag.
  Multicast<> bubbleOpened, cooldownEnded, bagGrew;
};

inline RunState<AroundBoard> Around;

}  // namespace tansy
