#pragma once

#include <functional>
#include <string>

#include "base/Registered.h"

namespace tansy {

/// A panel that may open automatically in town: after the start of the game, and when the player returns to
/// town after a level-up. No pop-up opens before the player has learned to repair things.
struct PopUp {
  enum class Often { EachTime, OnceADay };

  int turn = 0;
  std::function<bool()> isDue;
  std::function<void()> show;
  /// Whether the pop-up excludes others: of the pop-ups with this flag, only the first that is due is shown.
  bool comesAlone = false;
  Often often = Often::EachTime;
  /// Name under which a daily pop-up is recorded as shown today.
  std::string name = {};

  /// Returns a function that adds the panel to the waiting panels. It opens when the screen is free.
  static std::function<void()> Queues(const std::string& panel);
  /// Returns a function that shows the panel immediately during the start of the game, before all waiting
  /// panels. After the start, the panel waits as with `Queues`, because another panel may just be opening,
  /// such as that of a level-up.
  static std::function<void()> Hurries(const std::string& panel);
};
using AddPopUp = Registered<PopUp>;

}  // namespace tansy
