#pragma once

#include <exception>
#include <memory>
#include <string>

#include "sdk/foundation/services/LogUtils.h"

namespace tansy {

struct SO_DebugMap;

/// Settings for developers. Unused by this game.
struct SO_DebugConfig {};

/// Sends errors to the developers. `LogWarning` and `ErrorMessage` do nothing. `CanUseDebugConfig` and
/// `CanUseDebugMap` always return false, because this game has no special settings for developers.
class DebugSetting {
 public:
  static void LogError(const std::string& message) {
    if (!message.empty()) Osprey::LogUtils::LogErrorToSDK(message);
  }
  static void LogError(const std::exception& error, const std::string& message) {
    if (!message.empty()) Osprey::LogUtils::LogErrorToSDK(message, &error);
  }
  static inline bool IsInit = false;
  static void Init() { IsInit = true; }

  static void LogWarning(const std::string& /*message*/) {}
  static void ErrorMessage(const std::string& /*message*/) {}

  static bool CanUseDebugConfig(std::shared_ptr<const SO_DebugConfig>& config) {
    return Init(), config = nullptr, false;
  }
  static bool CanUseDebugMap(std::shared_ptr<const SO_DebugMap>& map) { return Init(), map = nullptr, false; }
};

}  // namespace tansy
