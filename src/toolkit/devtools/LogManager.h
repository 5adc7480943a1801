#pragma once

#include <string_view>

#include "base/Format.h"
#include "base/Log.h"

namespace tansy::OspreyCore {

/// The framework's way to the log. This game writes to `Log` itself.
class LogManager {
 public:
  /// Unchanged, braces and all.
  static void Log(std::string_view log) { tansy::Log::Info(log); }
  /// LogManager::Log("{0} of {1}", 3, 5)
  template <class First, class... Rest>
  static void Log(std::string_view format, const First& first, const Rest&... rest) {
    tansy::Log::Info(Format(format, first, rest...));
  }
};

}  // namespace tansy::OspreyCore
