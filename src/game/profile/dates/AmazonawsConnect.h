#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Json.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/routines/Routine.h"

namespace tansy {

/// Calls functions on the makers' servers by their names. Unused by this game.
class AmazonawsConnect {
 public:
  /// Gets the text of the whole response.
  using Callback = std::function<void(const std::string& answer)>;

  /// Addresses of the functions, by name.
  static const OrderedMap<std::string, std::string>& LambdaHttpUrls();
  static inline RunState<std::string> encryptionToken;
  static inline RunState<bool> m_initFirestoreSucccess;

  /// Does nothing if the function has no address. While `m_initFirestoreSucccess` is false, it also does
  /// nothing if a function that reads or writes documents gets a `field` without an "id".
  static void CallLambdaFunction(const std::string& func, const std::optional<Json>& field,
                                 Callback callback);
  /// Calls back only if the response has a "result".
  static Routine RequestFromURL(std::string url, std::string json, Callback callback, std::string func);
};

}  // namespace tansy
