#pragma once

#include <functional>
#include <string>

#include "base/Registered.h"

namespace tansy {

/// A panel that may open automatically in town: after the start of the game, and when the player returns to
/// town after a level-up. Of the panels that are due, only the one with the lowest `turn` opens. Before the
/// player has finished the tutorial of the second story task, no such panel opens.
struct PopUp {
  enum class Often { EachTime, OnceADay };

  int turn = 0;
  std::function<bool()> isDue;
  std::function<void()> show;
  Often often = Often::EachTime;
  /// Name under which a daily pop-up is recorded as shown today.
  std::string name = {};

  /// Returns a function that adds the panel to the queue of `UISystem`. The panel opens when no panel other
  /// than the board is open and it wouldn't interrupt anything, such as a cut scene or a tutorial.
  static std::function<void()> Queues(const std::string& panel);
  /// Returns a function for panels that must open first. During the start of the game, it shows the panel
  /// immediately, before all queued panels. Later, it queues the panel like `Queues`, because another panel
  /// may just be opening, such as that of a level-up.
  static std::function<void()> Hurries(const std::string& panel);
};
using AddPopUp = Registered<PopUp>;

}  // namespace tansy
