#pragma once

#include <string>

#include "sdk/foundation/services/LogUtils.h"

namespace tansy {

/// Errors worth a report to the makers. The switches for developers are off in every release.
class DebugSetting {
 public:
  static void LogError(const std::string& message) {
    if (!message.empty()) Osprey::LogUtils::LogErrorToSDK(message);
  }
  static void LogError(const std::exception& error, const std::string& message) {
    if (!message.empty()) Osprey::LogUtils::LogErrorToSDK(message, &error);
  }
  static void LogWarning(const std::string& /*message*/) {}
  static void ErrorMessage(const std::string& /*message*/) {}
  static bool CanUseDebugConfig() { return false; }
  static bool CanUseDebugMap() { return false; }
};

}  // namespace tansy
