#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace tansy {

enum class LogLevel { Info, Warning, Error };

/// The program's log, written to standard error. Tests set a listener that
/// collects the lines, and fail on an unexpected error.
class Log {
 public:
  static void Info(std::string_view text);
  static void Warning(std::string_view text);
  static void Error(std::string_view text);

  /// If false, Info and Warning lines are dropped. Errors are always written.
  static bool Enabled;

  using Listener = std::function<void(LogLevel, std::string_view)>;
  /// Replaces the listener and returns the previous one. While a listener is
  /// set, it receives the lines in place of standard error.
  static Listener SetListener(Listener listener);
};

}  // namespace tansy
