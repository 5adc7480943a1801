#pragma once

#include <map>
#include <string>
#include <vector>

namespace tansy {

/// Notifications that the desktop shows later, even if the game has ended by then. Each notification waits in
/// a timer of the player's systemd session. On a machine without systemd sessions, nothing is shown.
class NativeNotices {
 public:
  /// Schedules a notification, `seconds` from now. Replaces the notification with the same key.
  void Schedule(const std::string& key, int seconds, const std::string& title, const std::string& text);
  void Cancel(const std::string& key);
  /// Passes to systemd all changes that were made since `ApplyChanges` was last called. Returns immediately,
  /// without waiting for a response.
  void ApplyChanges();

 private:
  /// The timers to change at the next `ApplyChanges`, by name. Each value is the command that starts the
  /// timer anew; if it is empty, the timer is only stopped.
  std::map<std::string, std::vector<std::string>> changed_;
};

}  // namespace tansy
