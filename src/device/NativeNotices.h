#pragma once

#include <map>
#include <string>
#include <vector>

namespace tansy {

/// Notices that the desktop shows later, whether the game still runs by then or not: for each waits a timer
/// of the player's session. Where a machine has no such session, nothing is shown.
class NativeNotices {
 public:
  /// Replaces the notice with this key.
  void Plan(const std::string& key, int seconds, const std::string& title, const std::string& text);
  void Cancel(const std::string& key);
  /// Passes on to the session what was planned and cancelled since the last call. Returns at once, also when
  /// the session doesn't answer.
  void Send();

 private:
  /// By timer: the command that starts it anew; empty if it is only stopped.
  std::map<std::string, std::vector<std::string>> changed_;
};

}  // namespace tansy
