#pragma once

#include <functional>
#include <string>

#include "base/Registered.h"

namespace tansy {

/// What may show itself in town without being asked: after the start, and with each new level. Nothing
/// does before the player has learned to mend things.
struct PopUp {
  enum class Often { EachTime, OnceADay };

  int turn = 0;
  std::function<bool()> isDue;
  std::function<void()> show;
  /// Of these only one comes at a time.
  bool comesAlone = false;
  Often often = Often::EachTime;
  /// What the record of the day calls one that comes once a day.
  std::string name = {};

  /// Shows the panel once the screen is free.
  static std::function<void()> Queues(const std::string& panel);
  /// The same, but at the start before whatever waits there. Later something else may have just begun,
  /// such as the feast of a new level.
  static std::function<void()> Hurries(const std::string& panel);
};
using AddPopUp = Registered<PopUp>;

}  // namespace tansy
