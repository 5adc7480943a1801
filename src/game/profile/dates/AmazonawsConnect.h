#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Json.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/routines/Routine.h"

namespace tansy {

/// Calls functions on a server by their names. Unused by this game.
class AmazonawsConnect {
 public:
  /// Called with the text of the server's whole response.
  using Callback = std::function<void(const std::string& answer)>;

  /// Returns the URLs of the functions on the server, by function name.
  static const OrderedMap<std::string, std::string>& LambdaHttpUrls();
  static inline RunState<std::string> encryptionToken;
  static inline RunState<bool> m_initFirestoreSucccess;

  /// Calls a function on the server. Does nothing if the function has no URL. Until `m_initFirestoreSucccess`
  /// is true, functions for cloud documents are also skipped if `field` lacks an "id".
  static void CallLambdaFunction(const std::string& func, const std::optional<Json>& field,
                                 Callback callback);
  /// Sends a function call to the server. The callback is only called if the response contains a "result".
  static Routine RequestFromURL(std::string url, std::string json, Callback callback, std::string func);
};

}  // namespace tansy
