#pragma once

#include <string_view>

#include "base/Format.h"
#include "base/Log.h"

namespace tansy::OspreyCore {

/// Writes messages to the log by calling `Log`. The game calls `Log` directly. Unused by this game.
class LogManager {
 public:
  /// Writes a text to the log without formatting it, even if it contains braces.
  static void Log(std::string_view log) { tansy::Log::Info(log); }
  /// Writes a formatted text: LogManager::Log("{0} of {1}", 3, 5)
  template <class First, class... Rest>
  static void Log(std::string_view format, const First& first, const Rest&... rest) {
    tansy::Log::Info(Format(format, first, rest...));
  }
};

}  // namespace tansy::OspreyCore
