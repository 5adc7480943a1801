#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace tansy {

enum class LogLevel { Info, Warning, Error };

/// The program's log. Lines go to standard error, and to whoever listens:
/// tests collect them and fail on an error that they did not expect.
class Log {
 public:
  static void Info(std::string_view text);
  static void Warning(std::string_view text);
  static void Error(std::string_view text);

  /// Off drops Info and Warning lines; errors are always written.
  static bool Enabled;

  using Listener = std::function<void(LogLevel, std::string_view)>;
  /// Replaces the listener and returns the one before it. While one is set,
  /// it alone decides whether a line is also written to standard error.
  static Listener Listen(Listener listener);
};

}  // namespace tansy
