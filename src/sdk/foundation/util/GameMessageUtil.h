#pragma once

#include <string>

#include "base/RunState.h"

namespace tansy::Osprey {
inline namespace GameMessage {

/// Obeys the messages by which the makers reach the running game.
class GameMessageUtil {
 public:
  /// Begins to listen, once.
  static void Init();

 private:
  static void OnGameMessage(const std::string& message);
  static inline RunState<bool> hasAddListener;
};

}  // namespace GameMessage
}  // namespace tansy::Osprey
