#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Json.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/routines/Routine.h"

namespace tansy {

/// Calls functions that run on the makers' servers, by their names. Nothing of the game needs one.
class AmazonawsConnect {
 public:
  /// Gets the whole answer.
  using Callback = std::function<void(const std::string& answer)>;

  /// Where the functions are found.
  static const OrderedMap<std::string, std::string>& LambdaHttpUrls();
  static inline RunState<std::string> encryptionToken;
  static inline RunState<bool> m_initFirestoreSucccess;

  /// Does nothing for a function without an address, or for one that writes a document while nobody
  /// is signed in to write it.
  static void CallLambdaFunction(const std::string& func, const std::optional<Json>& field,
                                 Callback callback);
  /// The callback hears of answers that have a "result".
  static Routine RequestFromURL(std::string url, std::string json, Callback callback, std::string func);
};

}  // namespace tansy
