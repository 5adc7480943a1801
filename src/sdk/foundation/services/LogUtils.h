#pragma once

#include <exception>
#include <functional>
#include <string>

#include "base/RunState.h"

namespace tansy::Osprey {

/// Writes errors to the engine's log, and sends error reports with the player's account id to the developers.
class LogUtils {
 public:
  /// Whether `ErrorMessage` writes to the log. Has no effect on `LogErrorToSDK`, which sends error reports.
  static inline bool print = true;

  static void ErrorMessage(const std::string& message);
  static void ErrorMessage(const std::exception& e, const std::string& message);
  static void LogErrorToSDK(const std::string& message);
  static void LogErrorToSDK(const std::string& message, const std::exception* e);

  /// Returns the id of the signed-in account, or of the last one if no account is signed in. The account
  /// service sets this function when it starts. If there is no id, error reports contain "unknow".
  static inline RunState<std::function<std::string()>> AccountId;
};

}  // namespace tansy::Osprey
