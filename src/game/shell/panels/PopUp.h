#pragma once

#include <functional>
#include <string>

#include "base/Registered.h"

namespace tansy {

/// A panel that may open by itself in town: after the start, and in the first visit after a new level. At
/// most one opens in each visit, and none before the player has learned to repair things.
struct PopUp {
  enum class Often { EachTime, OnceADay };

  int turn = 0;
  std::function<bool()> isDue;
  std::function<void()> show;
  /// Of the pop-ups with this flag, only the first that is due is shown.
  bool comesAlone = false;
  Often often = Often::EachTime;
  /// Name under which a daily pop-up is recorded as shown today.
  std::string name = {};

  /// Returns a function that shows the panel when the screen is free.
  static std::function<void()> Queues(const std::string& panel);
  /// Like `Queues`, but during the start the panel opens at once, before the panels that
  /// are waiting. After the start it waits, too, since something else may have just
  /// begun, such as the celebration of a new level.
  static std::function<void()> Hurries(const std::string& panel);
};
using AddPopUp = Registered<PopUp>;

}  // namespace tansy
