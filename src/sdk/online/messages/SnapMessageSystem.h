#pragma once

#include <functional>
#include <string>

#include "base/Json.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// Hands the messages that the server writes into the player's document to whoever listens,
/// by their keys.
class SnapMessageSystem {
 public:
  static SnapMessageSystem& Instance() { return *instance_; }

  using Listener = std::function<void(const Json& value)>;
  bool HasListener(const std::string& key) const { return listeners_.Has(key); }
  /// The first listener of a key stays.
  void AddListener(const std::string& key, Listener listener) {
    if (!HasListener(key)) listeners_.Add(key, std::move(listener));
  }
  /// Nobody is signed in, so there is no document to watch.
  void InitSystem() {}

 private:
  OrderedMap<std::string, Listener> listeners_;

  static inline RunState<SnapMessageSystem> instance_;
};

}  // namespace tansy
