#pragma once

#include <exception>
#include <functional>
#include <string>

#include "base/RunState.h"

namespace tansy::Osprey {

/// Error lines for the engine's log, and error reports for the makers, which
/// carry the player's account id.
class LogUtils {
 public:
  /// Off silences ErrorMessage; reports are always sent.
  static inline bool print = true;

  static void ErrorMessage(const std::string& message);
  static void ErrorMessage(const std::exception& e, const std::string& message);
  static void LogErrorToSDK(const std::string& message);
  static void LogErrorToSDK(const std::string& message, const std::exception* e);

  /// The account's id, signed in or last seen; set by the account service once it
  /// exists. Without one, reports say "unknow".
  static inline RunState<std::function<std::string()>> AccountId;
};

}  // namespace tansy::Osprey
