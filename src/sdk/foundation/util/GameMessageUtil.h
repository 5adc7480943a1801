#pragma once

#include <string>

#include "base/RunState.h"

namespace tansy::Osprey {
inline namespace GameMessage {

/// Carries out messages that the developers send to the running game.
class GameMessageUtil {
 public:
  /// Starts to listen for messages from the developers. Later calls do nothing.
  static void Init();

 private:
  static void OnGameMessage(const std::string& message);
  static inline RunState<bool> hasAddListener;
};

}  // namespace GameMessage
}  // namespace tansy::Osprey
