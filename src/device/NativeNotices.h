#pragma once

#include <string>

namespace tansy {

/// Notices that the desktop shows later, whether the game still runs by then or not: for each waits a timer
/// of the player's session. Where a machine has no such session, nothing is shown.
class NativeNotices {
 public:
  /// Takes the place of the one with this key.
  static void Plan(const std::string& key, int seconds, const std::string& title, const std::string& text);
  static void Cancel(const std::string& key);
};

}  // namespace tansy
