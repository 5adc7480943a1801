#pragma once

#include <string>
#include <string_view>

#include "engine/play/ScriptPlayer.h"
#include "game/orders/SeenBoard.h"

namespace tansy {

/// Plays a newly installed game with one finger. Follows the tutorials, confirms or closes panels, serves
/// customers, and completes tasks in the town. Touches only what is visible.
class FingerPlayer : SeenBoard {
 public:
  explicit FingerPlayer(ScriptPlayer& hand) : hand_(hand) {}

  /// Plays until the player has reached this level. Takes a break whenever nothing is left to do, for example
  /// because the energy is used up. Returns where the game is stuck, or an empty string.
  std::string PlayToLevel(int32_t level);
  /// Plays one visit: until the time is over, or nothing is left to do.
  void PlayFor(double seconds);

 private:
  /// Does the most urgent thing. Returns false if nothing is left to do.
  bool DoSomething();
  // Each of these functions does one action of its kind, and returns false if there is nothing to do.
  bool ListenToSomebody();
  bool FollowTheGuide();
  bool AnswerAPanel();
  bool MendTheTown();
  bool GoToTheTown();
  bool LookAtTheGoals();
  bool ServeACustomer();
  bool Merge();
  bool OpenTheRewardBox();
  bool UseAHelper();
  bool Double(const ItemRef& joker);
  bool TapAGenerator();
  bool MakeRoom();

  /// Taps an object and waits for `pause` seconds. Returns false if a finger couldn't reach the object.
  bool Tap(std::string_view name, double pause);
  void Tap(const ItemRef& item);
  void Drag(const ItemRef& item, const ItemRef& onto);
  void ComeBackLater();

  ScriptPlayer& hand_;
};

}  // namespace tansy
