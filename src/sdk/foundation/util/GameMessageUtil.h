#pragma once

#include <string>

#include "base/RunState.h"

namespace tansy::Osprey {
inline namespace GameMessage {

/// Receives messages that the developers send to the running game. A message can open a web page, or an app's
/// page in the app store.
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
