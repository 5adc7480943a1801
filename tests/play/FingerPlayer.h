#pragma once

#include <string>
#include <string_view>

#include "engine/play/ScriptPlayer.h"
#include "game/orders/SeenBoard.h"

namespace tansy {

/// Somebody who has just installed the game and plays it with one finger: does what the guide shows,
/// answers what opens, serves the customers and mends the town. Only what can be seen is touched.
class FingerPlayer : SeenBoard {
 public:
  /// Begins in the first scene.
  explicit FingerPlayer(ScriptPlayer& hand) : hand_(hand) {}

  /// Until the player has this level, over as many evenings as it takes. Says where it doesn't go on;
  /// empty otherwise.
  std::string PlayToLevel(int32_t level);
  /// One visit, until the time or the energy is over.
  void PlayFor(double seconds);

 private:
  /// One thing, the most urgent one; false when the energy is over and nothing else can be done.
  bool DoSomething();
  // Each is false when there is no occasion for it.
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

  /// Touches it if that is what a finger would meet there.
  bool Tap(std::string_view name, double pause);
  void Tap(const ItemRef& item);
  void Drag(const ItemRef& item, const ItemRef& onto);
  void ComeBackLater();

  ScriptPlayer& hand_;
};

}  // namespace tansy
